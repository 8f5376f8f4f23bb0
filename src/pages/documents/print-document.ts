import { log_error } from '../../api/base/log-error';
import { preloader, waitFor } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { printer } from '../../platform/printer';

/** Prints a PDF, which may still be on its way, or tells people that it can't. */
export async function printDocument(file: File | Promise<File>, name: string): Promise<void> {
  const done = preloader.show('Printing...');
  try {
    await printer.print(await waitFor(Promise.resolve(file), 'Printing...'), name);
  } catch (error) {
    // Who stops waiting knows that nothing is printed.
    if (!error) return;
    log_error(error);
    void dialogs.alert('This resource can not be printed.', 'Error');
  } finally {
    done();
  }
}
