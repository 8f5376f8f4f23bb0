/*
 * Checks the app flag for quotes, then hands the id to `invoiceviewPage` with the word 'quote';
 * without the flag people get an alert and nothing opens.
 */
import type { Id } from '../../../core/values';
import { myNS } from '../../../namespace';
import { dialogs } from '../../../platform/dialogs';
import { appFlags } from '../../../records/permissions';

/** Shows a quote in the view of all documents. */
export const quoteviewPage = {
  open(id: Id = 0, backpage = ''): void {
    if (appFlags(myNS.flags.PHONE_ACCOUNTS_QUOTES)) {
      void window.invoiceviewPage?.open(id, 'quote', backpage);
    } else {
      void dialogs.alert('You do not have the required permission to view Quotes.', 'Error');
    }
  },
};
