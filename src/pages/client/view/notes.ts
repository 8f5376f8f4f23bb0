/*
 * Fills the notes tab with either notes or documents, using the list pages that the app already
 * has. The choice lives in `card.notesTab`, so `updateNotesTab` can list it again without being
 * told which.
 */
import { find, on, pageObject, showTab } from '../../../page-kit';
import tClientViewNotes from '../../notes/tClientViewNotes.hbs';
import { card, cardPage } from './card';

/** The client's notes, and the documents that the company keeps for it. */
export function drawNotes(pane: HTMLElement): () => Promise<void> {
  pane.innerHTML = `<div class="tab-column active" id="clientviewPage_notes">${tClientViewNotes()}</div>`;
  on(pane, 'click', '#tClientNotesTabs .tab-link', (_event, link) => void selectNotesTab(link));
  return updateNotesTab;
}

export async function selectNotesTab({ dataset }: HTMLElement): Promise<void> {
  card.notesTab = dataset.crmtab ?? 'note';
  await updateNotesTab();
}

/** Lists what was chosen last. */
export async function updateNotesTab(): Promise<void> {
  // Taken before the wait, so that its signal shows whether this very card has since gone.
  const page = cardPage();
  const [notes, documents] = await Promise.all([
    pageObject('notelistPage'),
    pageObject('resourcelistPage'),
  ]);
  if (!page || page.signal.aborted) return;
  // Read after the wait, so the latest tap decides. Whatever isn't `resource` opens the notes.
  if (card.notesTab === 'resource') {
    showTab(find(page.element, '#clientviewPage_noteDOCS'));
    const list = find(page.element, '#documentlistOpen_newContent');
    await documents.openInCRMContainer(list, null, { crmID: card.id });
  } else {
    notes.open({ clientID: card.id });
  }
}
