import { continiousSyncMethod } from '../../../api/continuous-send-back';
import { jobCommands } from '../../../api/network/catalogue/jobs';
import { isOn } from '../../../core/values';
import { quillavenState } from '../../../namespace';
import { find, on, type Page } from '../../../page-kit';
import { showSection } from '../../../shell/collapsible-sections';
import { showFormSections } from '../forms/sections';
import { isAtWork, visit } from '../visit';
import { endClock } from './kept-clock';
import { onStep, takeStep } from './steps';
import { closeTimer, onRoutePause, showTimer } from './timer';
import { followWorker } from './trail';

/** By then the first position has been added to what goes to the office. */
export const SEND_BACK_AFTER = 6_500;

export function bindClock({ element, signal }: Page, isNew: boolean): void {
  on(element, 'click', '.jobedit-startjob', jobStart);
  on(element, 'click', '.jobedit-onroute', startOnRoute);
  showActivity();
  if (!isNew) return;
  const { signal: visitSignal } = visit;
  signal.addEventListener('abort', () => {
    closeTimer();
    if (!visitSignal.aborted) endClock();
  });
  if (visit.activity !== 'nothing') goOn();
}

/** The app was ended in the middle of it. */
function goOn(): void {
  showTimer();
  followWorker();
}

/** "Start Job" and "Save". */
export function jobStart(): void {
  if (visit.activity !== 'work') startWork();
  else if (takeStep('endWork')) void window.joblistPage?.open();
}

/** Begins the work on the job and shows its forms. */
export function startWork(): void {
  if (!takeStep('startWork') || isOn(quillavenState.offlineMode)) return;
  jobCommands.acceptJob.promise(visit.jobID, false).catch(() => {});
  setTimeout(continiousSyncMethod, SEND_BACK_AFTER);
}

/** "On Route" and "PAUSE JOB". */
export function startOnRoute(): void {
  if (visit.activity === 'work') onRoutePause();
  else takeStep('startDrive');
}

/** The captions tell what the worker does; the forms are there for whoever is at work. */
function showActivity(): void {
  find(document, '.jobedit-startjob').textContent = isAtWork() ? 'Save' : 'Start Job';
  find(document, '.jobedit-onroute').textContent = isAtWork() ? 'PAUSE JOB' : 'On Route';
  showFormSections();
}

/** On site the details have done their service. */
function closeDetails(): void {
  const head = find(document, '#jobeditPage_content .qv-accordion-item');
  showSection(head, false);
}

/**
 * Whoever is at work goes on with a form. What still comes in above the forms doesn't push them out of
 * sight, until people look elsewhere themselves.
 */
function showForms(): void {
  const content = find(document, '#jobeditPage_content');
  const forms = find(content, 'section:not([hidden])');
  const growth = new ResizeObserver(() => forms.scrollIntoView());
  for (const part of content.children) growth.observe(part);
  for (const type of ['pointerdown', 'wheel', 'keydown']) {
    content.addEventListener(type, () => growth.disconnect(), { once: true, passive: true });
  }
}

onStep((step) => {
  showActivity();
  if (step === 'arrive') closeDetails();
  if (step === 'startWork') showForms();
});
