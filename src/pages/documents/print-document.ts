import { log_error } from '../../api/base/log-error';
import { preloader } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { printer } from '../../platform/printer';

/** Prints a PDF, which may still be on its way, or tells people that it can't. */
export async function printDocument(file: File | Promise<File>, name: string): Promise<void> {
  const done = preloader.show('Printing...');
  try {
    await printer.print(await file, name);
  } catch (error) {
    log_error(error);
    void dialogs.alert('This resource can not be printed.', 'Error');
  } finally {
    done();
  }
}
