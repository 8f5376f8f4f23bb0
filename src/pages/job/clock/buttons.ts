import { find, on, type Page } from '../../../page-kit';
import { visit } from '../visit';
import { addSession } from './sessions';

/** Begins the work on the job and shows its forms. */
export function jobStart(): void {
  find(document, '#safetyFirstForms').hidden = !visit.hasSafetyFirst;
  find(document, '#webFormForms').hidden = !visit.hasWebForms;
  find(document, '#jobedit_formlistparent').hidden = false;
  addSession('job', 'Started');
}

export function bindClock({ element }: Page): void {
  on(element, 'click', '.jobedit-startjob', jobStart);
}
