import { dialogs } from '../../platform/dialogs';
import { transactionError } from '../db/error-report';
import { destroy } from '../db/layout/destroy';
import { settingsSave } from '../settings';
import { eventTypes } from '../sync/event-types';
import { cancel, tellEnd } from '../sync/run';

const QUESTION =
  'WARNING: This will wipe out all of the data that has been downloaded and created by Quillaven. However your saved forms and job data will be safe. Are you sure you wish to continue?';

/**
 * Clears what the device has of the company's data, so that the next synchronisation brings all of it
 * anew. Saved forms, jobs and times that the server hasn't got stay. Tells whether it has been cleared.
 */
export async function askAndClear(): Promise<boolean> {
  if ((await dialogs.confirm(QUESTION, 'Reset', 'Yes,No')) !== 1) return false;
  cancel();
  tellEnd(eventTypes.CANCELLED, {});
  localStorage.clear();
  try {
    await destroy.promise();
    // The device's own settings went with the rest, and have to outlast this run of the app.
    await settingsSave.promise();
    return true;
  } catch (failure) {
    transactionError(failure);
    return false;
  }
}
