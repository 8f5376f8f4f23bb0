import { dialogs } from '../../platform/dialogs';
import { openForm } from '../open-form';

/** Whether the worker wants an entry to go. Nothing goes from a form that has been left meanwhile. */
export async function confirmsDeletion(): Promise<boolean> {
  const { signal } = openForm;
  const answer = await dialogs.confirm('Are you sure you wish to delete this entry?');
  return answer === 1 && !signal.aborted;
}
