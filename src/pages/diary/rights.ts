/*
 * Answers what the worker may change or see in the diary by asking the app's permission flags anew
 * on each call.
 */
import { sameId } from '../../core/values';
import { myNS } from '../../namespace';
import { appFlags } from '../../records/permissions';
import type { EventType } from './protocol';

const mayEditOwn = (): boolean => appFlags(myNS.flags.PHONE_CALENDAR_EDIT_OWN);
const mayEditAll = (): boolean => appFlags(myNS.flags.PHONE_CALENDAR_EDIT_ALL);

export const mayEditAny = (): boolean => mayEditOwn() || mayEditAll();

/** One's own jobs take one right, all others another; a recurring job takes either. */
export function mayEdit(eventType: EventType, assignedTo: unknown): boolean {
  if (eventType !== 'job') return mayEditAny();
  return sameId(assignedTo, myNS.session.userID) ? mayEditOwn() : mayEditAll();
}

/**
 * Whoever may edit all jobs may see them too, so the viewing flag isn't needed beside it.
 */
export const maySeeAll = (): boolean =>
  appFlags(myNS.flags.PHONE_CALENDAR_VIEW_ALL) || mayEditAll();
