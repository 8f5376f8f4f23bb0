import { type Entry, find, now, sameId, save, search } from '../entries.ts';
import type { Command, Family, Fields, SampleCompany } from '../types.ts';
import { workerOf } from '../worker.ts';

const LOCKED_FOR = 120;

const statuses = { '1': 'New', '2': 'Checked', '3': 'Archived' };

const submitted = (company: SampleCompany): Entry[] =>
  company.data.submissions.filter((form) => form.isSubmitted);

const titleOf = (form: Entry | undefined, { data }: SampleCompany): unknown =>
  find(data.forms, form?.formID)?.title;

/** The saved-form row that the app keeps of such a form. */
function savedForm(form: Entry | undefined, company: SampleCompany): Fields {
  if (!form) return {};
  const { storeData: _, isSubmitted: __, lock: ___, ...row } = form;
  return { ...row, syncSFID: form.id, formName: titleOf(form, company) };
}

const list: Command = ({ page, searchValue }, company) => ({
  data: search(submitted(company), searchValue, page).map((form) => ({
    id: form.id,
    title: form.title,
    status: form.status,
    form: titleOf(form, company),
    date: form.timestamp,
  })),
  fields: [
    { type: '0', title: 'Form', name: 'form' },
    { type: '1', title: 'Date', name: 'date' },
  ],
  serverTime: now(),
});

const unsubmittedList: Command = (fields, company) => ({
  data: company.data.submissions
    .filter((form) => !form.isSubmitted && sameId(form.userID, workerOf(fields, company).id))
    .map((form) => ({
      ...savedForm(form, company),
      formDateCreated: form.timestamp,
      fsTitle: form.title,
    })),
});

interface Lock {
  token: string;
  userName: string;
  until: number;
}

/** One worker at a time edits a submission. The lock lapses unless the app keeps it alive. */
const requestFormHashWithLock: Command = (fields, company) => {
  const form = find(company.data.submissions, fields.id);
  if (!form) return { error: 'This form no longer exists.' };
  const { username } = workerOf(fields, company);
  const held = form.lock as Lock | undefined;
  const isTaken = held && held.until > now() && held.userName !== username;
  const lock = isTaken
    ? held
    : { token: crypto.randomUUID(), userName: username, until: now() + LOCKED_FOR };
  form.lock = lock;
  return {
    hasLock: !isTaken,
    editingToken: isTaken ? '' : lock.token,
    userName: lock.userName,
    expireLeft: lock.until - now(),
    contentHash: form.contentHash,
    lastSave: form.dateModified,
  };
};

const keepLock: Command = ({ id, token }, { data }) => {
  const lock = find(data.submissions, id)?.lock as Lock | undefined;
  if (lock && lock.token === token) lock.until = now() + LOCKED_FOR;
};

const load: Command = ({ id }, company) => {
  const form = find(company.data.submissions, id);
  if (!form) return { error: 'This form no longer exists.' };
  return {
    data: savedForm(form, company),
    formData: find(company.data.forms, form.formID)?.definition,
    storeData: form.storeData,
    events: find(company.data.forms, form.formID)?.events,
    options: {},
    inCompliance: false,
    resources: { url: `${company.address}file/upload/${form.id}/`, files: [] },
  };
};

const edit: Command = ({ id, formTitle, payload }, { data }) => {
  const storeData = JSON.parse(String(payload));
  save(data.submissions, id, { title: formTitle, storeData, dateModified: now() });
};

let lastAttachment = 9000;

/** Says where the file goes, and what it will be known as. */
const uploadAttachmentV2: Command = ({ ext, name, desc }, company) => {
  lastAttachment += 1;
  const file = `${lastAttachment}.${ext}`;
  const record = { resourceID: lastAttachment, extension: ext, name, description: desc, file };
  return { ...record, upload_url: company.uploadAddress(file), verb: 'PUT' };
};

export const form: Family = {
  list,
  access: () => ({ status: statuses, tabs: { 0: { title: 'All' } } }),
  unsubmittedList,
  getMetaData: ({ id }, company) => ({
    formData: savedForm(find(company.data.submissions, id), company),
  }),
  getMetaDataJob: ({ jobID, formID }, company) => ({
    formData: savedForm(
      company.data.submissions.find(
        (form) => sameId(form.jobID, jobID) && sameId(form.formID, formID),
      ),
      company,
    ),
  }),
  requestFormHashWithLock,
  requestEditingToken: requestFormHashWithLock,
  pingEditingSubmittedForm: keepLock,
  load,
  status: ({ id, status }, { data }) => {
    save(data.submissions, id, { status });
  },
  getReports: ({ sfid }, { address }) => ({
    list: [{ title: 'Report', url: `${address}file/report/${sfid}.pdf` }],
  }),
  emailReport: () => ({}),
  uploadAttachmentV2,
  edit,
  process: () => ({}),
};

/** The server's copy of a form that is still being filled in. */
export const resumeForm: Family = {
  delete: ({ id }, { data }) => {
    data.submissions = data.submissions.filter((form) => !sameId(form.id, id) || form.isSubmitted);
  },
  uploadResourceV2: () => ({ received: 'OK' }),
  requestUploadResourceSubmittedForm: ({ id, file }, company) => ({
    url: company.uploadAddress(`${id}/${file}`),
    verb: 'PUT',
  }),
};
