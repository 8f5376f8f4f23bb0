/*
 * Opens the database and answers whether the app can go on, with a message where the outcome needs
 * one. The alerts aren't awaited, so the caller has its answer while a dialog may still be open.
 */
import { quillaven } from '../namespace';
import { DatabaseError, databaseErrorCodes } from '../platform/database/types';
import { dialogs } from '../platform/dialogs';

const TITLE = 'Quillaven';
const NOTHING_KEPT =
  'This browser window keeps nothing on the device: your forms and settings are lost when you close it. Open the app in an ordinary window to keep them.';

/** Opens the database. Without it the app can't go on, and the person is told why. */
export async function openDevice(): Promise<boolean> {
  try {
    const { kept } = await quillaven.api.db.init();
    if (!kept) void dialogs.alert(NOTHING_KEPT, TITLE);
    return true;
  } catch (error) {
    // Only a database in use offers another try, by loading the page again.
    if (!isInUse(error)) quillaven.api.db.transactionError(error);
    else void dialogs.alert(error.message, TITLE, 'Try again').then(() => location.reload());
    return false;
  }
}

const isInUse = (error: unknown): error is DatabaseError =>
  error instanceof DatabaseError && error.code === databaseErrorCodes.inUse;
