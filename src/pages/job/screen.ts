import { activePage, find, on, type Page, pages } from '../../page-kit';
import { bindClock } from './clock/buttons';
import { bindCompletion } from './completion/button';
import { showContact } from './details/contact';
import { showDocuments } from './details/documents';
import { showDetails } from './details/fields';
import { bindNotes } from './details/notes';
import { exit } from './exit';
import { showForms } from './forms/lists';
import { showInvoice } from './invoice/section';
import './job-page.css';
import { bindMap } from './map/job-map';
import tJobView from './tJobView.hbs';
import { visit } from './visit';

/**
 * A piece of the job screen. It runs when the screen is drawn, `isNew`, and again whenever the server
 * has sent the open job anew: then it shows the job as it is now and leaves alone what the worker has
 * begun or opened.
 */
type ScreenPart = (page: Page, isNew: boolean) => void;

/** In the order in which they stand on the screen. */
const parts: readonly ScreenPart[] = [
  showDetails,
  bindNotes,
  showContact,
  showDocuments,
  showInvoice,
  bindMap,
  bindClock,
  showForms,
  bindCompletion,
];

/** Shows the open job on its page. */
export function init(): void {
  const page = activePage();
  if (page?.name !== 'jobedit' || !visit.job) return;
  const content = find(page.element, '#jobeditPage_content');
  const isNew = content.childElementCount === 0;
  if (isNew) content.innerHTML = tJobView();
  on(page.element, 'click', '.jobedit-exit', exit);
  for (const show of parts) show(page, isNew);
}

pages.onInit('jobedit', init);
