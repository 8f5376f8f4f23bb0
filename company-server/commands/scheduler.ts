/*
 * Serves the calendar with single jobs from `data.jobs` and recurring ones from
 * `data.maintenance`. Where a command can mean either, `jobType` picks the list in which the id is
 * looked up. Plain changes are written onto the entry found, while moving a series or taking one
 * date out of it is left to the series functions.
 */
import { find, fromJSON, inWords, now, sameId } from '../entries.ts';
import { jobsOf, moveRest, moveSeries, takeOut } from '../series.ts';
import type { Command, Family, Fields } from '../types.ts';

/**
 * Ids become text on both sides of the later comparison, since `includes` wouldn't match 7 with
 * "7". Without any users the list is empty and no job is found.
 */
const chosenUsers = ({ userIDs }: Fields): unknown[] => Object.values(userIDs ?? {}).map(String);

const getJobs: Command = (fields, { data }) => {
  const users = chosenUsers(fields);
  // Both ends of the range belong to it: a job due exactly at `fromDate` or `toDate` is included.
  return {
    jobs: data.jobs.filter(
      ({ dueDate, assignedTo, deleted }) =>
        deleted === '0' &&
        users.includes(String(assignedTo)) &&
        Number(dueDate) >= Number(fields.fromDate) &&
        Number(dueDate) <= Number(fields.toDate),
    ),
  };
};

/** As people read it on the company's clock: "2027-01-05 09:30:00". */
const clockText = (moment: unknown): string => inWords(moment, 'sv-SE');

/**
 * Columns that `getJob` passes through `fromJSON`, so that they go out parsed.
 */
const maps = ['forms', 'safetyForms', 'webForms', 'formData'];

const getJob: Command = ({ id, jobType }, { data }) => {
  const job = find(jobType === 'maintenance' ? data.maintenance : data.jobs, id);
  if (!job) return { error: 'This job no longer exists.' };
  // The job's own columns come first because several are replaced below. The dates turn into clock
  // text, with the stored due and delivery dates kept under the names ending in "Original".
  return {
    data: {
      ...job,
      ...Object.fromEntries(maps.map((name) => [name, fromJSON(job[name])])),
      assignedToName: data.users.find((user) => sameId(user.id, job.assignedTo))?.name,
      invoiceType: find(data.documents, job.invoiceID)?.type,
      dueDate: clockText(job.dueDate),
      dueDateOriginal: job.dueDate,
      deliveryDate: clockText(job.deliveryDate),
      deliveryDateOriginal: job.deliveryDate,
      dateFinished: clockText(job.dateFinished),
      canComplete: true,
      submittedForms: data.submissions.filter((form) => form.isSubmitted && sameId(form.jobID, id)),
    },
  };
};

/** A resize gives all that follow a new length, a move shifts them. */
const moveFollowing: Command = ({ maintid, dueDate, isResizeEvent, moveAmount }, { data }) => {
  // `moveAmount` has two meanings: the new duration for a resize, the distance for a move.
  const [from, amount] = [Number(dueDate), Number(moveAmount)];
  if (isResizeEvent !== '1') return moveRest(maintid, from, amount, data);
  const series = find(data.maintenance, maintid);
  // The series entry gets the new duration as well as its jobs. If it isn't found, the jobs are
  // still changed.
  for (const job of [...jobsOf(maintid, from, data), ...(series ? [series] : [])]) {
    Object.assign(job, { duration: amount, dateModified: now() });
  }
};

const singleJob: Command = ({ id, eventDate, dueDate, duration }, { data }) => {
  const series = find(data.maintenance, id);
  if (!series) return { error: 'This recurring job no longer exists.' };
  // The new date and length are meant for the one date named by `eventDate`, so they are passed on
  // and not assigned to the series here.
  const changes = { dueDate: Number(dueDate), duration: Number(duration), dateModified: now() };
  takeOut(series, Number(eventDate), changes, data);
};

/** Of a series come the new length and where one of its dates has been moved to. */
const updateJob: Command = ({ id, jobType, payload }, { data }) => {
  // `startDate` is kept apart because it is an instruction to move the series, not a column to
  // store.
  const { startDate, ...changes } = payload as Fields;
  const job = find(jobType === 'maintenance' ? data.maintenance : data.jobs, id);
  if (!job) return { error: 'This job no longer exists.' };
  // The other changes are on the job before `moveSeries` gets it, so the move works with the new
  // values.
  Object.assign(job, changes, { dateModified: now() });
  if (startDate) moveSeries(job, Number(startDate), data);
};

export const scheduler: Family = {
  getJobs,
  getMaintenanceJobs: (fields, { data }) => {
    const users = chosenUsers(fields);
    const jobs = data.maintenance.filter(({ assignedTo }) => users.includes(String(assignedTo)));
    // Series are keyed by id and limited to the chosen users, whereas the skips go along for all.
    return { jobs: Object.fromEntries(jobs.map((job) => [job.id, job])), skips: data.skips };
  },
  getCompanyInfo: (_, { data }) => ({
    data: Object.fromEntries(
      data.users.map(({ id, name, username }) => [id, { id, name, userName: username }]),
    ),
  }),
  getJob,
  updateJob,
  jobMoveFollowing: moveFollowing,
  createSingleMaintenanceJob: singleJob,
};
