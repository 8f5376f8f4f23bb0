/*
 * Opens the note composer for the document on screen and puts the saved note at the top of its
 * history.
 */
import { noteCommands } from '../../../api/network/catalogue/notes';
import { find } from '../../../page-kit';
import type { DialogField } from '../../../shell/popups/dialog-popup';
import { composeNote } from '../../notes/composer';
import { addedNoteRow } from '../../notes/rows';
import { isQuote } from '../documents';
import { screen, viewing } from './viewing';

const told = (title: string, text = ''): DialogField => ({ type: 'label', title, text });

/** Adds a note to the history of the document. */
export function newNote(): void {
  // Document and view are both taken now, since `viewing` may hold another document by the time
  // the note is sent or saved.
  const { id, data } = viewing;
  const { billingname, addressto, invoicenumber, clientid = 0, leadid = 0, type = '' } = data;
  const view = screen();
  composeNote({
    placeholder: 'Content',
    height: 300,
    before: [
      told('Company', billingname),
      ...(addressto ? [told('Address', addressto)] : []),
      told(isQuote({ type }) ? 'Quote Number' : 'Invoice Number', invoicenumber),
    ],
    // A missing client or lead is sent as 0.
    send: (text) => noteCommands.addNote.promise(clientid, text, leadid, { invoiceID: id }),
    onSaved(_text, saved) {
      // The note is saved even if the view has gone; there is just no history to add it to.
      if (!view?.isConnected) return;
      const history = find(view, '.invoice-view-history');
      history.insertAdjacentHTML('afterbegin', addedNoteRow(saved));
    },
  });
}
