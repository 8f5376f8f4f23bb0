import { settleAutomatic } from '../../answers/flags';
import { fieldType } from '../field-type';
import { capturePosition } from './capture';

const nowhere = { latitude: 0, longitude: 0, altitude: 0 };

export const formGPS = fieldType({
  type: 'formGPS',
  empty: {
    opened: () => ({ value: { ...nowhere } }),
    prefilled: () => ({ value: { ...nowhere } }),
    touched: () => ({ value: { altitude: 0, longitude: 0, latitude: 0 } }),
  },
  repair(answer): void {
    answer.value = { ...nowhere, ...(answer.value as object) };
  },
  prepare(answer, { content }): void {
    if (settleAutomatic(content, 'autocapture')) capturePosition(answer);
  },
});
