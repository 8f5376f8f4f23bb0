import { init } from '../../api/db/connection';
import { transactionError } from '../../api/db/error-report';
import { DatabaseError, databaseErrorCodes } from '../../platform/database/types';
import { dialogs } from '../../platform/dialogs';

const TITLE = 'Quillaven';
const NOTHING_KEPT =
  'This browser window keeps nothing on the device: your forms and settings are lost when you close it. Open the app in an ordinary window to keep them.';

/**
 * Opens the database and tells whether that went well; if not, the person is told why. While
 * another tab has it open, this page doesn't go on: all it can do is to try again.
 */
export async function openDevice(): Promise<boolean> {
  try {
    const { kept } = await init();
    if (!kept) void dialogs.alert(NOTHING_KEPT, TITLE);
    return true;
  } catch (error) {
    if (isInUse(error)) {
      await dialogs.alert(error.message, TITLE, 'Try again');
      location.reload();
      return new Promise(() => {});
    }
    transactionError(error);
    return false;
  }
}

const isInUse = (error: unknown): error is DatabaseError =>
  error instanceof DatabaseError && error.code === databaseErrorCodes.inUse;
