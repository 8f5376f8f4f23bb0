import { mendValue } from '../../answers/mend';
import { isEmpty } from '../../answers/missing';
import type { AnswerRecord } from '../../types';
import { fieldType } from '../field-type';
import { showSignature } from './in-report';
import { mount, resign, resignWithStamp, type SignatureValue, setData } from './sign';
import './signature-field.css';

const unsigned = (): Partial<AnswerRecord> => ({ value: { json: [] } });

export const formSignature = fieldType({
  type: 'formSignature',
  empty: { opened: unsigned, prefilled: unsigned, touched: unsigned },
  repair: (answer): void => mendValue(answer, { json: [] }),
  missing(answer): string | false {
    const { json, base64 } = (answer.value ?? {}) as SignatureValue;
    return isEmpty(json) && !answer.hasBase64 && !base64 && 'Please draw signature';
  },
  /** Nobody has signed the new form yet. */
  copied(answer): void {
    Object.assign(answer, unsigned());
    delete answer.hasBase64;
  },
  mount,
  report: { show: showSignature },
  actions: [
    { action: 'onUpdate', run: setData },
    {
      action: 'onResignWithStamp',
      on: 'click',
      at: 'formSignature-resign-stamp',
      run: resignWithStamp,
    },
    { action: 'onResign', on: 'click', at: 'formSignature-resign', run: resign },
  ],
  operations: { setData },
});
