import { dialogs } from '../../platform/dialogs';
import { isCompleting, submit } from './completion/complete';
import { isFilledIn } from './completion/plan';
import { isOnScreen, visit } from './visit';

const YES = 1;

/** Leaves the job for where it was opened. One that is all filled in may be completed on the way. */
export async function exit(): Promise<void> {
  const { job, jobID, savedList, from } = visit;
  visit.stopGeoCoords = true;
  if (job && !isCompleting(jobID) && isFilledIn(job, Object.values(savedList))) {
    if (await wantsToComplete()) completeAndLeave();
    else toList();
  } else if (from === 'calendar') void window.calendarPage?.open();
  else toList();
}

const toList = (): void => void window.joblistPage?.open();

const wantsToComplete = async (): Promise<boolean> =>
  (await dialogs.confirm(
    'Forms all Submitted, ready to Complete job?',
    'Submit Job?',
    'Yes,No',
  )) === YES;

/** A job that stays open stays on the screen, unless the worker has left it meanwhile. */
function completeAndLeave(): void {
  const { jobID } = visit;
  submit().then(
    () => {
      if (isOnScreen(jobID)) toList();
    },
    () => {},
  );
}
