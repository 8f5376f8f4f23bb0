/*
 * Ties the completion button to `submit`, and brings a newly built page into step with a
 * completion that is already going on.
 */
import { on, type Page } from '../../../page-kit';
import { isOnScreen, visit } from '../visit';
import { isCompleting, setCompleting, submit } from './complete';

export function bindCompletion({ element, signal }: Page, isNew: boolean): void {
  on(element, 'click', '.jobedit-submit', () => {
    const { jobID } = visit;
    submit().then(
      () => {
        // By now the worker may be at another job, whose page must stay open.
        if (isOnScreen(jobID)) void window.dashboardPage?.open();
      },
      () => {},
    );
  });
  if (!isNew) return;
  // The worker may have left this job and come back while its forms were still going up.
  if (isCompleting(visit.jobID)) setCompleting(visit.jobID, true);
  signal.addEventListener('abort', () => {
    visit.completingJob = 0;
  });
}
