import { companyTime, find, fromJSON, now, sameId, save, search } from '../entries.ts';
import { company } from '../sample/company.ts';
import { jobStatus } from '../sample/jobs.ts';
import type { Command, Family, Fields, SampleCompany } from '../types.ts';

const assigneeName = (assignedTo: unknown, { data }: SampleCompany): string =>
  data.users.find(({ id }) => sameId(id, assignedTo))?.name ?? '';

/** Changes a job that is there, or refuses. */
const changing =
  (changes: (payload: Fields) => Fields): Command =>
  ({ id, payload }, { data }) => {
    if (!find(data.jobs, id)) return { error: 'This job no longer exists.' };
    save(data.jobs, id, { ...changes((payload ?? {}) as Fields), dateModified: now() });
  };

const fetched: Command = ({ id }, company) => {
  const job = find(company.data.jobs, id);
  if (!job) return { error: 'This job no longer exists.' };
  return { job: { ...job, assignedToUserName: assigneeName(job.assignedTo, company) } };
};

const inWords = (seconds: unknown): string =>
  Number(seconds)
    ? new Date(Number(seconds) * 1000).toLocaleDateString('en-AU', { dateStyle: 'medium' })
    : '';

/** Whether a day of a job lies where the filter's form asks for it. */
const isWithin = (seconds: unknown, from: unknown, to: unknown): boolean =>
  Number(seconds) >= (companyTime(String(from ?? '')) ?? 0) &&
  Number(seconds) < (companyTime(String(to ?? ''), 1) ?? Number.POSITIVE_INFINITY);

const completed: Command = ({ page, searchValue, searchOptions }, company) => {
  const { assignedTo, filterData } = (searchOptions ?? {}) as Record<string, Fields | undefined>;
  const users = Object.values(assignedTo ?? {}).map(String);
  const { clientID, dueDateFrom, dueDateTo, finishedDateFrom, finishedDateTo } = filterData ?? {};
  const found = company.data.jobs
    .filter((job) => Number(job.status) === jobStatus.completed)
    .filter((job) => users.length === 0 || users.includes(String(job.assignedTo)))
    .filter((job) => !Number(clientID) || sameId(job.crmid, clientID))
    .filter((job) => isWithin(job.dueDate, dueDateFrom, dueDateTo))
    .filter((job) => isWithin(job.dateModified, finishedDateFrom, finishedDateTo))
    .map((job) => ({
      ...job,
      userName: assigneeName(job.assignedTo, company),
      dueDateFormat: inWords(job.dueDate),
      dateFinishedFormat: inWords(job.dateModified),
    }));
  return { data: search(found, searchValue, page), serverTime: now() };
};

const unixTime = (date: unknown, time: unknown): number =>
  companyTime(`${date} ${time ?? ''}`) ?? now();

/** Takes the job editor's form. Its dates are display texts. */
const edit: Command = ({ id, payload }, { data }) => {
  const { jobForm, safetyForm, webForm, formData, dueDate, dueTime, ...form } = fromJSON(payload);
  const job = save(data.jobs, id, {
    ...form,
    jobType: find(data.jobTypes, form.jobType)?.name ?? '',
    jobtypeID: form.jobType,
    invoiceID: Number(form.invoiceID) || 0,
    dueDate: unixTime(dueDate, dueTime),
    forms: JSON.stringify(jobForm ?? {}),
    safetyForms: JSON.stringify(safetyForm ?? {}),
    webForms: JSON.stringify(webForm ?? {}),
    formData: JSON.stringify(formData ?? {}),
    status: Number(form.assignedTo) > 0 ? jobStatus.assigned : jobStatus.created,
    dateModified: now(),
    deleted: '0',
  });
  job.jobNumber ||= `J-${job.id}`;
  const madeOf = find(data.leads, form.leadID);
  if (madeOf) madeOf.relatedto = { ...(madeOf.relatedto as object), job: { [job.id]: job.id } };
  return { id: job.id, data: job, invoiceID: job.invoiceID ?? 0, serverTime: now() };
};

const editRecurring: Command = ({ id, payload }, { data }) => {
  const job = save(data.maintenance, id, fromJSON(payload));
  return { id: job.id, data: job };
};

const webForms: Command = ({ id }, { data }) => ({
  payload: Object.values(fromJSON(find(data.jobs, id)?.webForms)).map((formID) => ({
    formID,
    title: find(data.forms, formID)?.title,
    isWeb: '1',
    finished: '0',
    id: 0,
    lastEmailUnixTimestamp: 0,
    lastEmailDateFormat: '',
  })),
});

const emailWebForms: Command = ({ webForms }) => {
  const formatted = new Date().toLocaleDateString('en-AU', { dateStyle: 'medium' });
  return { emailDates: Object.fromEntries([webForms].flat().map((id) => [id, { formatted }])) };
};

export const job: Family = {
  fetch: fetched,
  listCompleted: completed,
  additionalAssignees: ({ id }, company) => ({
    payload: [find(company.data.jobs, id)?.additionalUsers ?? []]
      .flat()
      .map((user) => ({ name: assigneeName(user, company), userName: '' })),
  }),
  checkWebforms: webForms,
  emailWebForms,
  reject: changing(() => ({ assignedTo: 0, status: jobStatus.rejected })),
  reschedule: changing(({ date, time }) => ({
    dueDate: unixTime(date, time),
    status: jobStatus.rescheduled,
  })),
  delete: changing(() => ({ deleted: '1' })),
  close: changing(() => ({ status: jobStatus.completed })),
  edit,
  editRecurring,
  attachInvoice: ({ id, invoiceID }, { data }) => {
    const invoice = find(data.documents, invoiceID);
    save(data.jobs, id, {
      invoiceID,
      invoiceNumber: invoice?.invoicenumber,
      invoiceAmount: invoice?.total,
      invoiceAmountPaid: invoice?.amountpaid,
    });
  },
};

const chosenUsers = ({ userIDs }: Fields): unknown[] => Object.values(userIDs ?? {}).map(String);

const getJobs: Command = (fields, { data }) => {
  const users = chosenUsers(fields);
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

const getJob: Command = ({ id, jobType }, { data }) => {
  const job = find(jobType === 'maintenance' ? data.maintenance : data.jobs, id);
  if (!job) return { error: 'This job no longer exists.' };
  const shown = (seconds: unknown): string =>
    Number(seconds)
      ? new Date(Number(seconds) * 1000).toLocaleString('sv-SE', { timeZone: company.timeZone })
      : '';
  return {
    data: {
      ...job,
      invoiceType: find(data.documents, job.invoiceID)?.type,
      dueDate: shown(job.dueDate),
      dueDateOriginal: job.dueDate,
      deliveryDate: shown(job.deliveryDate),
      deliveryDateOriginal: job.deliveryDate,
      canComplete: true,
      submittedForms: data.submissions.filter((form) => sameId(form.jobID, id)),
    },
  };
};

/** A resize sets a new start and length for all that follow, a move shifts them. */
const moveFollowing: Command = ({ maintid, dueDate, isResizeEvent, moveAmount }, { data }) => {
  const following = data.jobs.filter(
    (job) => sameId(job.maintenanceID, maintid) && Number(job.dueDate) >= Number(dueDate),
  );
  for (const job of following) {
    if (isResizeEvent === '1') job.duration = Number(moveAmount);
    else job.dueDate = Number(job.dueDate) + Number(moveAmount);
  }
};

const singleJob: Command = ({ id, eventDate, dueDate, duration }, { data }) => {
  const series = find(data.maintenance, id);
  if (!series) return { error: 'This recurring job no longer exists.' };
  data.skips.push({ maintenanceID: series.id, skipDate: Number(eventDate) });
  save(data.jobs, 0, { ...series, dueDate: Number(dueDate), duration, maintenanceID: series.id });
};

export const scheduler: Family = {
  getJobs,
  getMaintenanceJobs: (fields, { data }) => {
    const users = chosenUsers(fields);
    const jobs = data.maintenance.filter(({ assignedTo }) => users.includes(String(assignedTo)));
    return { jobs: Object.fromEntries(jobs.map((job) => [job.id, job])), skips: data.skips };
  },
  getCompanyInfo: (_, { data }) => ({
    data: Object.fromEntries(
      data.users.map(({ id, name, username }) => [id, { id, name, userName: username }]),
    ),
  }),
  getJob,
  updateJob: ({ id, jobType, payload }, { data }) => {
    save(jobType === 'maintenance' ? data.maintenance : data.jobs, id, payload as Fields);
  },
  jobMoveFollowing: moveFollowing,
  createSingleMaintenanceJob: singleJob,
};
