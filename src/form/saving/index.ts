import type { SavingMembers } from '../members';
import { getSerializedFormData, storeDataFix } from './answers-text';
import { dump } from './autosave';
import { writeMeta } from './media-list';
import { performSubmit, submitCancel } from './perform-submit';
import { save, updateContentHash, writeDataJSON } from './save';
import { saveForm, startSaveFormTimer, stopSaveFormTimer } from './save-timer';
import { performSubmittedRoutine } from './send-again';
import { complete, submit } from './submit';

/** Keeps the answers of the open form on the device, and hands them in. */
export const saving: SavingMembers = {
  save,
  saveForm,
  startSaveFormTimer,
  stopSaveFormTimer,
  dump,
  writeDataJSON,
  writeMeta,
  getSerializedFormData,
  updateContentHash,
  storeDataFix,
  submit,
  performSubmit,
  performSubmittedRoutine,
  complete,
  submitCancel,
};
