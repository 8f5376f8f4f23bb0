import { find, on, type Page } from '../../../page-kit';
import { showFormSections } from '../forms/sections';
import { visit } from '../visit';
import { addSession } from './sessions';

/** Begins the work on the job and shows its forms. */
export function jobStart(): void {
  visit.isWorking = true;
  showFormSections();
  find(document, '.job-page section:not([hidden])').scrollIntoView();
  addSession('job', 'Started');
}

export function bindClock({ element }: Page): void {
  on(element, 'click', '.jobedit-startjob', jobStart);
}
