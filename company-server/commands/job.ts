/*
 * Answers commands on jobs in `data.jobs` and on recurring series in `data.maintenance`. Short
 * changes such as rejecting or closing are built by `changing`, while the editor's form goes
 * through `edit`, which can also shift a series, start one and link the job to its lead. Deleting
 * merely marks a job, so the list of completed jobs filters by that mark. The mailing times that
 * `emailWebForms` writes on a job are read back by `webForms`.
 */
import { companyTime, dayInWords, find, fromJSON, now, sameId, save, search } from '../entries.ts';
import { documentOf, jobOf, momentIn } from '../job-form.ts';
import { jobStatus } from '../sample/jobs.ts';
import { moveRest, recurrenceOf, startSeries } from '../series.ts';
import type { Command, Family, Fields, SampleCompany } from '../types.ts';
import { ofDocument } from './accounts-edit.ts';

/**
 * Gives an empty text when no user has the id, so callers need no check of their own.
 */
const assigneeName = (assignedTo: unknown, { data }: SampleCompany): string =>
  data.users.find(({ id }) => sameId(id, assignedTo))?.name ?? '';

/** Changes a job that is there, or refuses. */
const changing =
  (changes: (payload: Fields) => Fields): Command =>
  ({ id, payload }, { data }) => {
    // The check comes first so that `save` is reached just for a job that exists. A successful
    // change returns nothing.
    if (!find(data.jobs, id)) return { error: 'This job no longer exists.' };
    save(data.jobs, id, { ...changes((payload ?? {}) as Fields), dateModified: now() });
  };

const fetched: Command = ({ id }, company) => {
  // The name is added to a copy, so the stored job keeps just the id of its worker.
  const job = find(company.data.jobs, id);
  if (!job) return { error: 'This job no longer exists.' };
  return { job: { ...job, assignedToUserName: assigneeName(job.assignedTo, company) } };
};

/** Whether a day of a job lies where the filter's form asks for it. */
const isWithin = (seconds: unknown, from: unknown, to: unknown): boolean =>
  Number(seconds) >= (companyTime(String(from ?? '')) ?? 0) &&
  Number(seconds) < (companyTime(String(to ?? ''), 1) ?? Number.POSITIVE_INFINITY);

const completed: Command = ({ page, searchValue, searchOptions }, company) => {
  const { assignedTo, filterData } = (searchOptions ?? {}) as Record<string, Fields | undefined>;
  // An empty choice of workers means all of them, as the filter below tests for a length of 0.
  const users = Object.values(assignedTo ?? {}).map(String);
  // A missing client, an empty text or '0' all become a falsy number below, which switches the
  // client filter off.
  const { clientID, dueDateFrom, dueDateTo, finishedDateFrom, finishedDateTo } = filterData ?? {};
  // The mark is compared as text, so whatever sets `deleted` has to write '0' or '1' as a text, as
  // the delete command does.
  const found = company.data.jobs
    .filter(({ status, deleted }) => Number(status) === jobStatus.completed && deleted === '0')
    .filter((job) => users.length === 0 || users.includes(String(job.assignedTo)))
    .filter((job) => !Number(clientID) || sameId(job.crmid, clientID))
    .filter((job) => isWithin(job.dueDate, dueDateFrom, dueDateTo))
    .filter((job) => isWithin(job.dateFinished, finishedDateFrom, finishedDateTo))
    .map((job) => ({
      ...job,
      userName: assigneeName(job.assignedTo, company),
      dueDateFormat: dayInWords(job.dueDate),
      dateFinishedFormat: dayInWords(job.dateFinished),
      deliveryDateFormat: dayInWords(job.deliveryDate),
    }));
  return { data: search(found, searchValue, page), serverTime: now() };
};

/**
 * Used for a new job alone; an existing one keeps its own values for these fields.
 */
const fresh = { additionalUsers: [], maintenanceID: 0, doneSafety: 0, displayValueInApp: 1 };

/** Takes the job editor's form. The app sends it twice: the second time with the job's numbers in its forms. */
const edit: Command = ({ id, payload }, company) => {
  const { data } = company;
  const form = fromJSON(payload);
  // The old due date is needed to work out the shift, so the series is moved before the job is
  // saved.
  const before = find(data.jobs, id);
  const told = jobOf(form, company);
  if (before && form.updateJobType === '1') {
    // The shift is in seconds and may be negative. If the due date goes from 1000000 to 1086400,
    // the rest of the series moves by 86400, which is one day.
    const seconds = Number(told.dueDate) - Number(before.dueDate);
    moveRest(before.maintenanceID, Number(before.dueDate), seconds, data);
  }
  const isAssigned = Number(form.assignedTo) > 0;
  // Later spreads win: the stored job or the defaults, then the form, then what its document
  // brings. The status is set just when the assignee changes, so saving a job again for the same
  // worker doesn't undo its progress.
  const job = save(data.jobs, id, {
    ...(before ?? fresh),
    ...told,
    ...ofDocument(documentOf(form, company)),
    ...(!sameId(before?.assignedTo, form.assignedTo) && {
      status: isAssigned ? jobStatus.assigned : jobStatus.created,
    }),
  });
  // Both need the id that `save` returns. A parent is filled in just when it is null or undefined,
  // so a 0 stays, while an empty job number is replaced too: job 57 becomes 'J-57'. Values already
  // there survive the second sending.
  job.parentID ??= job.id;
  job.jobNumber ||= `J-${job.id}`;
  if (form.recurringJob) startSeries(job, recurrenceOf(form), data);
  // Other kinds of relation on the lead are kept, but its `job` entry is replaced and holds this
  // job alone: for job 57 it is 57 under the key 57.
  const madeOf = find(data.leads, form.leadID);
  if (madeOf) madeOf.relatedto = { ...(madeOf.relatedto as object), job: { [job.id]: job.id } };
  return { id: job.id, data: job, invoiceID: job.invoiceID, serverTime: now() };
};

const editRecurring: Command = ({ id, payload }, company) => {
  const form = fromJSON(payload);
  // The start also serves as the next date and the due date. All three stand after the fields from
  // `jobOf`, so a due date from there gives way.
  const startDate = momentIn(form, 'start');
  const series = save(company.data.maintenance, id, {
    ...jobOf(form, company),
    ...recurrenceOf(form),
    startDate,
    nextDate: startDate,
    dueDate: startDate,
    invoiceID: form.invoiceID,
  });
  return { id: series.id, data: series };
};

const webForms: Command = ({ id }, { data }) => {
  const job = find(data.jobs, id);
  // Maps a form's id to the time it was last emailed. A form that isn't in it is reported with 0.
  const emailed = (job?.webFormsEmailed ?? {}) as Fields;
  return {
    payload: Object.values(fromJSON(job?.webForms)).map((formID) => ({
      formID,
      title: find(data.forms, formID)?.title,
      isWeb: '1',
      finished: '0',
      id: 0,
      lastEmailUnixTimestamp: emailed[String(formID)] ?? 0,
      lastEmailDateFormat: dayInWords(emailed[String(formID)]),
    })),
  };
};

const emailWebForms: Command = ({ jobID, webForms }, { data }) => {
  // Takes one id or a list, and gives all of them a time in seconds. Merged after the stored
  // times, they renew those of the same forms and leave the others alone.
  const sent = Object.fromEntries([webForms].flat().map((id) => [id, now()]));
  const job = find(data.jobs, jobID);
  if (job) job.webFormsEmailed = { ...(job.webFormsEmailed as Fields), ...sent };
  const formatted = dayInWords(now());
  return { emailDates: Object.fromEntries(Object.keys(sent).map((id) => [id, { formatted }])) };
};

export const job: Family = {
  fetch: fetched,
  listCompleted: completed,
  // The stored value may be one user or a list, and `flat` makes a plain list of either: 5 becomes
  // [5], and [3, 4] stays [3, 4]. An unknown job gives an empty list.
  additionalAssignees: ({ id }, company) => ({
    payload: [find(company.data.jobs, id)?.additionalUsers ?? []]
      .flat()
      .map((user) => ({ name: assigneeName(user, company), userName: '' })),
  }),
  checkWebforms: webForms,
  emailWebForms,
  reject: changing(() => ({ assignedTo: 0, status: jobStatus.rejected })),
  reschedule: changing(({ date, time }) => ({
    dueDate: companyTime(`${date} ${time}`) ?? 0,
    status: jobStatus.rescheduled,
  })),
  delete: changing(() => ({ deleted: '1' })),
  close: changing(() => ({ status: jobStatus.completed, dateFinished: now() })),
  edit,
  editRecurring,
  // Brings the document's fields onto the job through `ofDocument`, the same way as `edit` does,
  // so both routes leave a job with the same set of them.
  attachInvoice: ({ id, invoiceID }, { data }) => {
    save(data.jobs, id, { ...ofDocument(find(data.documents, invoiceID)), dateModified: now() });
  },
};
