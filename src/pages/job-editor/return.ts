/*
 * Leads people out of the job editor. `editor.backpage` picks the way back from `ways`, and the
 * job list takes over when there is no such way or `isReachable` turns it down. After a save,
 * `redirectPage` either takes that way or, for an editor opened as a modal, closes the popup and
 * hands the job to the opener's callback.
 */
import type { Id } from '../../core/values';
import { closePopup, pageObject } from '../../page-kit';
import { isReachable } from '../accounts/way-back';
import { editor, type Row } from './editor';

export const POPUP = 'newjobModal';

/** Where the editor was opened, and how one gets back there. */
const ways: Record<string, () => Promise<unknown>> = {
  calendar: async () => (await pageObject('diarydashboardPage')).backFromView(),
  clientlist: async () => (await pageObject('clientlistPage')).open(),
  quotelist: async () => (await pageObject('quotelistPage')).open(),
  clientview: async () => (await pageObject('clientviewPage')).returnFromOtherView(),
  async leadlist() {
    const leads = await pageObject('leadlistPage');
    leads.open();
    leads.fetchLeads();
    closePopup(POPUP);
  },
};

/**
 * `Object.hasOwn` keeps a name like "toString" from finding what every object inherits.
 */
export const leave = async (): Promise<unknown> =>
  Object.hasOwn(ways, editor.backpage) && isReachable(editor.backpage)
    ? ways[editor.backpage]?.()
    : (await pageObject('joblistPage')).open();

/** Goes on from a job that has been saved. */
export async function redirectPage(jobID: Id, job: Row): Promise<void> {
  if (editor.backpage !== 'modal') {
    await leave();
    return;
  }
  closePopup(POPUP);
  // Called after the popup has closed; an opener that set no callback is simply left as it is.
  editor.modalSaveCallback?.(jobID, job);
}
