import { noteCommands } from '../../../api/network/catalogue/notes';
import { composeNote } from '../../notes/composer';
import { type HistoryEntry, historyRows } from '../../notes/history';
import { addedNoteRow } from '../../notes/rows';
import { editor, inEditor } from './state';

/** What has happened to a saved lead. A new one has nothing to tell. */
export function showHistory(): void {
  const { history, clientName } = editor.leadData;
  inEditor('#leadNew_notes').hidden = !history;
  inEditor('#leadNew_notes_ul').innerHTML = historyRows(
    (history || []) as HistoryEntry[],
    clientName,
  );
}

/** Lets people write a note about the lead, which then heads its history. */
export function newNote(): void {
  const list = inEditor('#leadNew_notes_ul');
  const client = inEditor<HTMLInputElement>('#lead_clientID').value;
  const company = inEditor<HTMLInputElement>('#leadContactName').value;
  composeNote({
    placeholder: 'Content',
    height: 300,
    before: [{ type: 'label', title: 'Company', text: company }],
    send: (text) => noteCommands.addNote.promise(client, text, editor.id, {}),
    onSaved: (_text, saved) => list.insertAdjacentHTML('afterbegin', addedNoteRow(saved)),
  });
}
