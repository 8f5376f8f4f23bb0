import type { ListedJob } from '../../api/db/job/listed-jobs';
import { zoneDate } from '../../core/dates';
import { type Id, isSetId, recordIn } from '../../core/values';
import type { FormMap, OpenJob } from './visit';

/** Turns a row of the device into what the screen shows. Without its forms nobody can do the job. */
export const readJob = (row: ListedJob | OpenJob): OpenJob => ({
  ...row,
  dueDate: inWords(row.dueDate),
  deliveryDate: inWords(row.deliveryDate),
  priority: priorityIn(priorities, row.priority) as Id,
  forms: byID(typeof row.forms === 'string' ? read(row.forms) : row.forms),
  safetyForms: byID(recordIn(row.safetyForms)),
  webForms: byID(recordIn(row.webForms)),
});

function read(list: string): object {
  try {
    return JSON.parse(list || '{}');
  } catch {
    throw new Error("The forms of this job can't be read. Please bring your jobs up to date.");
  }
}

/** The ids come as a list or as the values of a record. */
const byID = (list: object): FormMap =>
  Object.fromEntries(Object.values(list).map((formID) => [formID, formID]));

/** What is in words already stays as it is. */
const inWords = (time: Id): Id =>
  isSetId(time) && Number(time) ? zoneDate('Do MMM YYYY h:mm a', time) : time;

const priorities = ['Low', 'Normal', 'Medium', 'High', 'Urgent'];

/** The office keeps a priority as a number from 0 to 10, people read one of five words. Other values stay. */
export const priorityIn = (words: readonly string[], priority: unknown): unknown =>
  words[Math.round((Number(priority) * 10) / 25)] ?? priority;
