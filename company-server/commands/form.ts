/*
 * Serves filled-in forms: listing, opening, locking, editing and naming their attachments. Drafts
 * and submitted forms share the list `data.submissions` and differ by `isSubmitted`, while titles,
 * definitions and events come from `data.forms` through `formID`. To edit a submitted form, the
 * app takes the lock and keeps it alive with pings, while `load` fetches the answers and `edit`
 * replaces them. Replies that carry just the row hold a digest of the answers in their place.
 */
import { digestOf } from '../answers-digest.ts';
import { prolongLock, takeLock } from '../edit-lock.ts';
import {
  byId,
  companyTime,
  type Entry,
  find,
  membersOf,
  now,
  sameId,
  save,
  search,
} from '../entries.ts';
import { reportTitles } from '../reports.ts';
import { mediaOf } from '../submission-files.ts';
import type { Command, Family, Fields, SampleCompany } from '../types.ts';
import { workerOf } from '../worker.ts';

/**
 * The keys are the values that a submission's `status` holds; `access` sends the names to the app.
 */
const statuses = { 0: 'Pending', 1: 'Accepted', 2: 'Denied', 3: 'Complete', 4: 'Expired' };

const submitted = (company: SampleCompany): Entry[] =>
  company.data.submissions.filter((form) => form.isSubmitted);

const titleOf = (form: Entry | undefined, { data }: SampleCompany): unknown =>
  find(data.forms, form?.formID)?.title;

/** The saved-form row that the app keeps of such a form. */
function savedForm(form: Entry, company: SampleCompany): Fields {
  // The answers, the submitted mark and the lock are left out of the row. `load` sends the answers
  // separately, and elsewhere `contentHash` stands for them.
  const { storeData, isSubmitted: _, lock: __, ...row } = form;
  const formName = titleOf(form, company);
  return { ...row, syncSFID: form.id, formName, contentHash: digestOf(storeData) };
}

/** No form, no `formData`. */
const metaData = (form: Entry | undefined, company: SampleCompany): object =>
  form ? { formData: savedForm(form, company) } : {};

/**
 * All of these are texts from the filter's form, and each may be missing.
 */
interface Filter {
  status?: string;
  dateFrom?: string;
  dateTo?: string;
}

/**
 * Chosen as the default too, so a missing status filters nothing.
 */
const ANY_STATUS = '-2';

const list: Command = ({ pid, page, searchValue, filter }, company) => {
  const { status = ANY_STATUS, dateFrom = '', dateTo = '' } = (filter ?? {}) as Filter;
  // A profile without `formIDs`, or an unknown one, sets no restriction on the forms shown.
  const { formIDs } = membersOf(company.data.formProfiles, pid);
  // The upper bound is exclusive: a form modified at exactly this moment is left out. Without a
  // usable date the bound is Infinity, just as the lower one falls back to 0.
  const until = companyTime(dateTo, 1);
  // Sorting works on the filtered copy, so the stored order stays. The rows get their form title
  // and worker name before `search`, which therefore receives names instead of ids, and the newest
  // come first before the page is cut.
  const rows = submitted(company)
    .filter(
      (form) =>
        (!formIDs || (formIDs as unknown[]).includes(form.formID)) &&
        (status === ANY_STATUS || sameId(form.status, status)) &&
        Number(form.dateModified) >= (companyTime(dateFrom) ?? 0) &&
        Number(form.dateModified) < (until ?? Infinity),
    )
    .sort((a, b) => Number(b.dateModified) - Number(a.dateModified))
    .map((form) => ({
      id: form.id,
      title: form.title,
      status: form.status,
      form: titleOf(form, company),
      worker: company.data.users.find(({ id }) => sameId(id, form.userID))?.name,
      date: form.dateModified,
    }));
  return {
    data: search(rows, searchValue, page),
    fields: {
      0: { type: 'text', title: 'Form', name: 'form' },
      1: { type: 'text', title: 'By', name: 'worker' },
      2: { type: 'date', title: 'Date', name: 'date' },
    },
    serverTime: now(),
  };
};

/**
 * Shows the worker's own drafts. The creation time is turned into whole seconds: a timestamp of
 * 1700000000123 becomes 1700000000.
 */
const unsubmittedList: Command = (fields, company) => ({
  data: company.data.submissions
    .filter((form) => !form.isSubmitted && sameId(form.userID, workerOf(fields, company).id))
    .map((form) => ({
      ...savedForm(form, company),
      // Devices name their folder by the moment in milliseconds.
      formDateCreated: Math.floor(Number(form.timestamp) / 1000),
      fsTitle: form.title,
    })),
});

/** One worker at a time edits a form. The lock lapses unless the app keeps it alive. */
const requestFormHashWithLock: Command = (fields, company) => {
  // The digest is made in the same way as in `savedForm`, so the two can be compared to see
  // whether the answers have changed.
  const form = find(company.data.submissions, fields.id);
  if (!form) return { error: 'This form no longer exists.' };
  return {
    ...takeLock(form, workerOf(fields, company).username),
    contentHash: digestOf(form.storeData),
    lastSave: form.dateModified,
  };
};

const keepLock: Command = ({ id, token }, { data }) => {
  // A ping for an unknown form is ignored without an error.
  const form = find(data.submissions, id);
  if (form) prolongLock(form, token);
};

const load: Command = ({ id, resources }, company) => {
  // The answers belong to the submission, but the definition and events are looked up in the form
  // it was made from. If that form is gone, both are undefined and the answers are still sent.
  const form = find(company.data.submissions, id);
  if (!form) return { error: 'This form no longer exists.' };
  return {
    data: savedForm(form, company),
    formData: find(company.data.forms, form.formID)?.definition,
    storeData: form.storeData,
    events: find(company.data.forms, form.formID)?.events,
    options: {},
    inCompliance: false,
    resources: {
      url: `${company.address}file/upload/${form.id}/`,
      files: mediaOf(form, Number(resources)),
    },
  };
};

const edit: Command = ({ id, formTitle, payload }, { data }) => {
  // Parsed before anything is stored, so malformed text throws and leaves the submission as it
  // was. The answers are replaced as a whole.
  const storeData = JSON.parse(String(payload));
  save(data.submissions, id, { title: formTitle, storeData, dateModified: now() });
};

/**
 * Shared by all callers in this process. It begins again at 9000 when the module is loaded anew.
 */
let lastAttachment = 9000;

/** Says where the file goes, and what it will be known as. */
const uploadAttachmentV2: Command = ({ ext, name, desc }, company) => {
  // Raised before use, so the first file with extension 'jpg' is '9001.jpg' and its `resourceID`
  // is 9001. Nothing is added to the company's data here.
  lastAttachment += 1;
  const file = `${lastAttachment}.${ext}`;
  const record = { resourceID: lastAttachment, extension: ext, name, description: desc, file };
  return { ...record, upload_url: company.uploadAddress(file), verb: 'PUT' };
};

/** What the rules of forms may ask, by the service's id. Serial numbers begin with the year. */
const services: Record<string, (params: Fields) => Fields> = {
  warranty: ({ serial }) => {
    // The year must open the serial: '2021-77' gives '31 Dec 2031', while 'A2021' doesn't match
    // and gives 'Unknown'. The empty list stands in for a failed match, which could not be
    // destructured.
    const [year] = /^20\d\d/.exec(String(serial)) ?? [];
    return { until: year ? `31 Dec ${Number(year) + 10}` : 'Unknown' };
  },
};

export const form: Family = {
  askForRule: ({ apiID, params }) => {
    // An id without a service gives undefined instead of throwing, and that becomes the error
    // below.
    const data = services[String(apiID)]?.((params ?? {}) as Fields);
    return data ? { data } : { error: 'The company has no such service.' };
  },
  list,
  access: (_, { data }) => ({ status: statuses, tabs: byId(data.formProfiles) }),
  unsubmittedList,
  getMetaData: ({ id }, company) => metaData(find(company.data.submissions, id), company),
  getMetaDataJob: ({ jobID, formID }, company) => {
    // Drafts count as well as submitted forms, and the first match in stored order is taken.
    const isWanted = (form: Entry): boolean =>
      sameId(form.jobID, jobID) && sameId(form.formID, formID);
    return metaData(company.data.submissions.find(isWanted), company);
  },
  requestFormHashWithLock,
  requestEditingToken: requestFormHashWithLock,
  pingEditingSubmittedForm: keepLock,
  load,
  status: ({ id, status }, { data }) => {
    save(data.submissions, id, { status });
  },
  // The title goes into the query of the address, so spaces and signs such as '&' have to be
  // encoded.
  getReports: ({ sfid }, { address }) => ({
    list: reportTitles.map((title) => ({
      title,
      url: `${address}file/report/${sfid}.pdf?title=${encodeURIComponent(title)}`,
    })),
  }),
  emailReport: () => ({}),
  uploadAttachmentV2,
  edit,
  process: () => ({}),
};
