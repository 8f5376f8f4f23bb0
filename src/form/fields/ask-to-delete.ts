import { dialogs } from '../../platform/dialogs';
import { sameOpening } from '../opening';

/** Whether the worker wants an entry to go. Nothing goes from a form that has been left meanwhile. */
export async function isToGo(): Promise<boolean> {
  const isStillOpen = sameOpening();
  const answer = await dialogs.confirm('Are you sure you wish to delete this entry?');
  return answer === 1 && isStillOpen();
}
