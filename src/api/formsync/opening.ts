import type { Id } from '../../core/values';
import { type SavedForm, saved } from '../db/form/saved';
import { form } from '../form';

/**
 * A form as it was open when work for it began. Take it before the first wait: by then another form
 * may be open.
 */
export interface Opening {
  /** Its row, or the server's id of a form that the server holds. */
  savedFormID: Id;
  storeID: Id;
  guid: string;
  /** Ends when people leave the form. */
  signal: AbortSignal;
  /** The server's id of a form that has no row on the device. */
  submittedID?: Id;
}

export const currentOpening = (): Opening => ({
  savedFormID: form.formSaveID,
  storeID: form.storeID,
  guid: form.formGUID,
  signal: form.signal,
  ...(form.submittedMode && { submittedID: form.syncSFID }),
});

/** What the server is told of the form, as its row stands now. */
export const recordOf = async ({
  savedFormID,
  submittedID,
}: Opening): Promise<Partial<SavedForm>> =>
  submittedID === undefined
    ? { ...(await saved.get.promise(savedFormID)) }
    : { syncSFID: Number(submittedID) };

/** The server's id of the form, 0 as long as it has none. */
export const serverIDOf = async (opening: Opening): Promise<number> =>
  Number((await recordOf(opening).catch(() => undefined))?.syncSFID) || 0;
