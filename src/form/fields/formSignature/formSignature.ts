/*
 * Describes a signature field whose answer holds either strokes or a picture. It begins unsigned,
 * is put on the page by mount and changes through the handlers for drawing and for signing again.
 * Its questions about a missing answer look at both forms, and a report shows whichever there is.
 */
import { mendValue } from '../../answers/mend';
import { isEmpty } from '../../answers/missing';
import type { AnswerRecord } from '../../types';
import { fieldType, silent } from '../field-type';
import { showSignature } from './in-report';
import { mount, resign, resignWithStamp, type SignatureValue, setData } from './sign';
import './signature-field.css';
import formObject_formSignature from './formObject_formSignature.hbs';
import formObjectElem_formSignature from './formObjectElem_formSignature.hbs';

/**
 * A function, so that no two answers share one list of strokes.
 */
const unsigned = (): Partial<AnswerRecord> => ({ value: { json: [] } });

export const formSignature = fieldType({
  type: 'formSignature',
  ...silent,
  row: formObject_formSignature,
  cell: formObjectElem_formSignature,
  empty: { opened: unsigned, prefilled: unsigned, touched: unsigned },
  repair: (answer): void => mendValue(answer, { json: [] }),
  // A stamped answer has no strokes, so a picture or its flag is enough to count as signed.
  missing(answer): string | false {
    const { json, base64 } = (answer.value ?? {}) as SignatureValue;
    return isEmpty(json) && !answer.hasBase64 && !base64 && 'Please draw signature';
  },
  /** Nobody has signed the new form yet. */
  copied(answer): void {
    // The whole value is replaced, which drops a picture too. The flag stands outside the value
    // and has to be deleted by itself.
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
