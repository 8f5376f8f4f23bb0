import { saved } from '../../api/db/form/saved';
import type { Id } from '../../core/values';
import { openForm } from '../open-form';

/** The server's id of the open form; 0 while the server doesn't know it. */
export async function getSubmittedFormID(): Promise<Id> {
  if (openForm.submittedMode) return openForm.syncSFID;
  const row = await saved.get.promise(openForm.formSaveID).catch(() => undefined);
  return row?.syncSFID || 0;
}
