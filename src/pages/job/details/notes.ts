/*
 * Binds the three note buttons of the job page, each opening one popup with the notes and
 * documents of its subject. Only the job's own notes pass a callback, through which a new note
 * becomes the job's description, both stored and on screen.
 */
import { log_error } from '../../../api/base/log-error';
import { updateEx } from '../../../api/db/job/write-jobs';
import { getTemplate } from '../../../core/templates';
import { type Id, isSetId } from '../../../core/values';
import { find, on, openPopup, type Page, pageToShow } from '../../../page-kit';
import { visit } from '../visit';
import { showDetails } from './fields';
import tPopupClientNotes from './tPopupClientNotes.hbs';

/** Whose notes and documents a popup shows. */
type Subject = { jobID: Id } | { locationID: Id } | { clientID: Id };

/** The notes of the job, of its place and of its client, as far as it has them. */
export function bindNotes(page: Page): void {
  const { element } = page;
  const { job, jobID } = visit;
  const { crmlocationid: locationID = 0, crmid: clientID = 0 } = job ?? {};
  find(element, '#btnJobLocationViewNotes').hidden = !isSetId(locationID);
  find(element, '#btnJobClientViewNotes').hidden = !isSetId(clientID);

  on(element, 'click', '#btnJobViewNotes', () =>
    openNotes('Job Notes', { jobID }, (text) => takeNote(page, jobID, text)),
  );
  on(element, 'click', '#btnJobLocationViewNotes', () =>
    openNotes('Location Notes', { locationID }),
  );
  on(element, 'click', '#btnJobClientViewNotes', () => openNotes('Client Notes', { clientID }));
}

async function openNotes(
  title: string,
  subject: Subject,
  onNewNote?: (text: string) => void,
): Promise<void> {
  // Both pages are awaited before the popup opens, so if either fails to load, no popup appears.
  const [notes, documents] = await Promise.all([
    pageToShow('notelistPage'),
    pageToShow('resourcelistPage'),
  ]);
  const html = getTemplate('tClientViewNotes')();
  openPopup(tPopupClientNotes({ title, html }));
  notes.open(subject, onNewNote);
  // The documents page takes a client under another key: { clientID: 7 } becomes { crmID: 7 }. A
  // job or location passes unchanged.
  const owner = 'clientID' in subject ? { crmID: subject.clientID } : subject;
  documents.openInCRMContainer('#documentlistOpen_newContent', null, owner);
}

/** The latest note is what the job says of itself. */
function takeNote(page: Page, jobID: Id, description: string): void {
  // Stored under the id from when the buttons were bound, so the note reaches its job even if
  // another is open now; only the redraw below depends on the current visit.
  updateEx(jobID, { description }).catch(log_error);
  if (!visit.job || visit.jobID !== jobID) return;
  visit.job.description = description;
  showDetails(page);
}
