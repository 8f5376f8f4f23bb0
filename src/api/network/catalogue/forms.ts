import type { Id } from '../../../core/values';
import { type Asks, emptyOffLine, family, type Row } from './command';

/** One page of the chosen tab of the submitted-forms list. */
interface SubmittedForms {
  data: Row[];
  fields: { type: string; title: string; name: string }[];
  serverTime: number;
}

/** Status labels by code and the list's tabs by id. */
interface SubmittedProfiles {
  status: Record<string, string>;
  tabs: Record<string, { title: string }>;
}

/** A form in progress of which the server keeps a copy. */
export interface UnsubmittedForm {
  id: Id;
  formID: Id;
  formDateCreated: Id;
  contentHash: string;
  description: string;
  jobID: Id;
  latitude: Id;
  longitude: Id;
  location: string;
  dateModified: Id;
  timezone: string;
  fsTitle: string;
  userID: Id;
  version: Id;
}

interface EditLock {
  hasLock: boolean;
  editingToken: string;
  /** Who holds the lock, and for how many seconds more. */
  userName: string;
  expireLeft: number;
  contentHash: string;
  lastSave: Id;
}

/** A report on one submitted form; `url` leads to its PDF. */
interface FormReport {
  title: string;
  url: string;
}

const form = family('form');
const resume = family('form/resume');

const unsubmittedList = form.promise(
  'unsubmittedList',
  (): Asks<{ data: UnsubmittedForm[] }> => ({}),
);

export const forms = {
  getSubmittedForms: form.callback(
    'list',
    (
      page: number,
      searchValue: string,
      pid: Id,
      filter: Row,
      firstGet: boolean,
    ): Asks<SubmittedForms> => ({ pid, page, searchValue, firstGet, filter }),
  ),
  getSubmittedProfiles: form.callback('access', (): Asks<SubmittedProfiles> => ({})),
  /** A server that can't tell counts as one that holds none. */
  getUnsubmittedForms: emptyOffLine((showPreloader?: boolean) =>
    unsubmittedList(showPreloader).catch(() => ({ data: [] })),
  ),
  getSubmittedFormMetaData: emptyOffLine(
    form.quietly.promise('getMetaData', (id: Id): Asks<{ formData: Row }> => ({ id })),
  ),
  getSubmittedFormForJobMetaData: emptyOffLine(
    form.quietly.promise(
      'getMetaDataJob',
      (jobID: Id, formID: Id): Asks<{ formData: Row }> => ({ jobID, formID }),
    ),
  ),
  getFormHashWithLockPromise: emptyOffLine(
    form.promise('requestFormHashWithLock', (id: Id): Asks<EditLock> => ({ id })),
  ),
  requestEditingTokenPromise: emptyOffLine(
    form.quietly.promise('requestEditingToken', (id: Id) => ({ id })),
  ),
  pingEditingTokenSubmittedForm: form.quietly.callback(
    'pingEditingSubmittedForm',
    (id: Id, token: string) => ({ id, token }),
  ),
  editSubmittedStatus: form
    .sent({ title: 'Updating Form Status.' })
    .callback('status', (id: Id, status: Id) => ({ id, status })),
  getReportTitlesSubmittedForm: form
    .sent({ title: 'Fetching Reports' })
    .callback('getReports', (sfid: Id): Asks<{ list: FormReport[] }> => ({ sfid })),
  sendSubmittedReportEmail: form
    .sent({ title: 'Sending Report', once: true })
    .callback(
      'emailReport',
      (
        sfid: Id,
        to: string,
        toExtra: string,
        subject: string,
        content: string,
        bcc: boolean,
        report: string,
      ) => ({ sfid, to, toExtra, subject, content, bcc, report }),
    ),
  saveSubmittedForm: form
    .sent({ title: 'Updating Submitted Form Data.' })
    .callback('edit', (id: Id, data: object, formTitle: string) => ({
      id,
      formTitle,
      payload: JSON.stringify(data),
    })),
  /** What the company has set up for a submission, such as e-mails, happens again. */
  processSubmittedForm: form
    .sent({ title: 'Processing Form.', once: true })
    .callback('process', (id: Id) => ({ id })),
  deleteResumeForm: resume.quietly.callback('delete', (id: Id) => ({ id })),
};
