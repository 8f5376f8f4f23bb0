/*
 * Registers the position field with its zeros, its repair of stored answers and its two buttons.
 * The buttons and the automatic capture share the functions of `./position`.
 */
import { settleAutomatic } from '../../answers/flags';
import { fieldType } from '../field-type';
import { fetchCoordinates, findPosition, setCoordinates, viewMap } from './position';

const nowhere = { latitude: 0, longitude: 0, altitude: 0 };
const records = 'activeElement';

export const formGPS = fieldType({
  type: 'formGPS',
  empty: {
    opened: () => ({ value: { ...nowhere } }),
    prefilled: () => ({ value: { ...nowhere } }),
    touched: () => ({ value: { altitude: 0, longitude: 0, latitude: 0 } }),
  },
  repair(answer): void {
    // The order matters: zeros come first, so they fill only the gaps that the stored value
    // leaves.
    answer.value = { ...nowhere, ...(answer.value as object) };
  },
  prepare(answer, { content }): void {
    // No button is passed, so nothing on the page shows that the phone is looking.
    if (settleAutomatic(content, 'autocapture')) findPosition(answer);
  },
  actions: [
    {
      action: 'fetchCoordinates',
      on: 'click',
      at: 'formGPS-button-fetch-gps',
      records,
      run: fetchCoordinates,
    },
    { action: 'viewMap', on: 'click', at: 'formGPS-button-view-map', records, run: viewMap },
  ],
  operations: { setCoordinates },
});
