import { on, type Page } from '../../../page-kit';
import { visit } from '../visit';
import { isCompleting, submit } from './complete';
import { changeSubmitToAbort } from './progress';

export function bindCompletion({ element, signal }: Page, isNew: boolean): void {
  on(element, 'click', '.jobedit-submit', () => {
    submit().then(
      () => {
        if (!signal.aborted) void window.dashboardPage?.open();
      },
      () => {},
    );
  });
  if (!isNew) return;
  if (isCompleting(visit.jobID)) changeSubmitToAbort(true);
  signal.addEventListener('abort', () => {
    visit.inCompleteJob = 0;
  });
}
