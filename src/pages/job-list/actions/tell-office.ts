import { transactionError } from '../../../api/db/error-report';
import { GLOBAL_TOAST, type Popup } from '../../../page-kit';
import { type Dialog, type DialogField, showDialogPopup } from '../../../shell/popups/dialog-popup';
import { refresh } from '../refresh';

const NO_REASON = 'No reason provided.';

export interface Answers {
  reason: string;
  /** Of a dialog that asks for a moment, as the fields write them. */
  date?: string;
  time?: string;
}

interface Steps {
  /** Sends the answers. A refusal is shown, and the dialog stays open with what was written. */
  send(answers: Answers): Promise<unknown>;
  /** What follows on the device once the office knows. */
  follow(answers: Answers): Promise<unknown>;
  done: string;
}

/** Asks the worker what the office is to know of a job, and brings the list up to date. */
export function tellOffice(dialog: Dialog, { send, follow, done }: Steps): Popup {
  const popup = showDialogPopup(dialog, async (fields) => {
    const answers = { ...fields, reason: String(fields.reason).trim() || NO_REASON };
    await send(answers);
    popup.close();
    GLOBAL_TOAST.show(done);
    await follow(answers).catch(transactionError);
    void refresh();
  });
  return popup;
}

export const reasonField = (title: string, placeholder = '', height = 120): DialogField => ({
  type: 'textarea',
  name: 'reason',
  title,
  placeholder,
  height,
});
