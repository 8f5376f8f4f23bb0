import type { Id } from '../../../core/values';
import { type Asks, emptyOffLine, family, promiseCommand, type Row } from './command';

/** One page of the chosen tab of the submitted-forms list. */
export interface SubmittedForms {
  data: (Row & { id: Id; title: string; status: Id })[];
  /** The columns of the company's choice; each row has their values by `name`. */
  fields?: Record<string, { type: string; title: string; name: string }>;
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

export interface EditLock {
  hasLock: boolean;
  editingToken: string;
  /** Who holds the lock, and for how many seconds more. */
  userName: string;
  expireLeft: number;
  contentHash: string;
  lastSave: Id;
}

/** A report on one submitted form; `url` leads to its PDF. */
export interface FormReport {
  title: string;
  url: string;
}

const form = family('form');
const resume = family('form/resume');

const inProgress = form.repeatable.command(
  'unsubmittedList',
  (): Asks<{ data?: UnsubmittedForm[] | Record<string, UnsubmittedForm> | null }> => ({}),
);

/** Fails when the server can't tell. Some servers have nothing in place of an empty list, or a record. */
export const unsubmittedList = promiseCommand(async (showPreloader?: boolean) => {
  const reply = await inProgress.promise(showPreloader);
  return { ...reply, data: Object.values(reply.data ?? {}) };
});

export const formCommands = {
  getSubmittedForms: form.repeatable.command(
    'list',
    (
      page: number,
      searchValue: string,
      pid: Id,
      filter: Row,
      firstGet: boolean,
    ): Asks<SubmittedForms> => ({ pid, page, searchValue, firstGet, filter }),
  ),
  getSubmittedProfiles: form.repeatable.command('access', (): Asks<SubmittedProfiles> => ({})),
  /** A server that can't tell counts as one that holds none. */
  getUnsubmittedForms: emptyOffLine(
    promiseCommand((showPreloader?: boolean) =>
      unsubmittedList.promise(showPreloader).catch(() => ({ data: [] })),
    ),
  ),
  getSubmittedFormMetaData: emptyOffLine(
    form.repeatable.quietly.command('getMetaData', (id: Id): Asks<{ formData: Row }> => ({ id })),
  ),
  getSubmittedFormForJobMetaData: emptyOffLine(
    form.repeatable.quietly.command(
      'getMetaDataJob',
      (jobID: Id, formID: Id): Asks<{ formData: Row }> => ({ jobID, formID }),
    ),
  ),
  getFormHashWithLockPromise: emptyOffLine(
    form.repeatable.command('requestFormHashWithLock', (id: Id): Asks<EditLock> => ({ id })),
  ),
  requestEditingTokenPromise: emptyOffLine(
    form.repeatable.quietly.command('requestEditingToken', (id: Id) => ({ id })),
  ),
  pingEditingTokenSubmittedForm: form.repeatable.quietly.command(
    'pingEditingSubmittedForm',
    (id: Id, token: string) => ({ id, token }),
  ),
  editSubmittedStatus: form
    .sent({ once: false, title: 'Updating Form Status.' })
    .command('status', (id: Id, status: Id) => ({ id, status })),
  getReportTitlesSubmittedForm: form
    .sent({ once: false, title: 'Fetching Reports' })
    .command('getReports', (sfid: Id): Asks<{ list: FormReport[] }> => ({ sfid })),
  sendSubmittedReportEmail: form
    .sent({ title: 'Sending Report', once: true })
    .command(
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
    .sent({ once: false, title: 'Updating Submitted Form Data.' })
    .command('edit', (id: Id, data: object, formTitle: string) => ({
      id,
      formTitle,
      payload: JSON.stringify(data),
    })),
  /** What the company has set up for a submission, such as e-mails, happens again. */
  processSubmittedForm: form
    .sent({ title: 'Processing Form.', once: true })
    .command('process', (id: Id) => ({ id })),
  /** Lets the server ask a service of the company's for what a form's rule wants to know. */
  askForRule: form.repeatable.quietly.command(
    'askForRule',
    (apiID: unknown, url: unknown, params: Row): Asks<{ data: Row }> => ({ apiID, url, params }),
  ),
  deleteResumeForm: resume.repeatable.quietly.command('delete', (id: Id) => ({ id })),
};
