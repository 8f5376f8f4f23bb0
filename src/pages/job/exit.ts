import { dialogs } from '../../platform/dialogs';
import { isCompleting, submit } from './completion/complete';
import { isFilledIn } from './completion/plan';
import { visit } from './visit';

const YES = 1;

const toList = (): void => void window.joblistPage?.open();

/** Leaves the job for where it was opened. One that is all filled in may be completed on the way. */
export async function exit(): Promise<void> {
  const { job, jobID, savedList, from } = visit;
  visit.stopGeoCoords = true;
  if (job && !isCompleting(jobID) && isFilledIn(job, Object.values(savedList))) {
    // Whoever is told why it stays open is still on its screen.
    if (await wantsToComplete()) submit().then(toList, () => {});
    else toList();
  } else if (from === 'calendar') void window.calendarPage?.open();
  else toList();
}

const wantsToComplete = async (): Promise<boolean> =>
  (await dialogs.confirm(
    'Forms all Submitted, ready to Complete job?',
    'Submit Job?',
    'Yes,No',
  )) === YES;
