import { type SavedForm, saved } from '../../../api/db/form/saved';
import { visit } from '../visit';

/** The job's forms as they are on the device now. */
export const getSaveList = (): Promise<Record<string, SavedForm>> =>
  saved.jobLoad.promise(visit.jobID);

/** Whether the safety forms are done. They are once something was begun and none of them is in progress. */
export async function checkDoneSafetyFirst(): Promise<boolean> {
  const begun = Object.values(await getSaveList());
  const safetyForms = new Set(Object.values(visit.job?.safetyForms ?? {}).map(String));
  const isOpen = ({ formID, status }: SavedForm): boolean =>
    Number(status) === 0 && safetyForms.has(String(formID)) && `_${formID}` in visit.forms;
  visit.hasSafetyFirst = safetyForms.size > 0;
  visit.doneSafetyFirst = begun.length > 0 && !begun.some(isOpen);
  return visit.doneSafetyFirst;
}

/** Rules under which the other forms of a job wait for the safety forms. */
const WAITING_RULES = [0, 2];

/** Whether a form outside the safety forms has to wait for them. */
export async function hasToWait(): Promise<boolean> {
  const isDone = await checkDoneSafetyFirst();
  return visit.hasSafetyFirst && !isDone && WAITING_RULES.includes(Number(visit.job?.safetyRule));
}
