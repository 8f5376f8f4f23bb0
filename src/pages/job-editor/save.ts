import { log_error } from '../../api/base/log-error';
import { client as clients } from '../../api/db/crm/client';
import type { ContactDetail } from '../../api/db/crm/contact-details';
import { transactionError } from '../../api/db/error-report';
import { keepAnswers } from '../../api/job/form-answers';
import { syncJobs } from '../../api/job/refresh';
import { storeJob } from '../../api/job/store-job';
import { jobCommands } from '../../api/network/catalogue/jobs';
import { tellFailure } from '../../api/network/catalogue/notices';
import { isUnconfirmed } from '../../api/network/gateway';
import { oneAtATime } from '../../core/one-at-a-time';
import { type Id, isOn, isSetId, sameId } from '../../core/values';
import { quillavenState } from '../../namespace';
import { type FormRecord, find, loadedPage, preloader, readForm } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { currentSession, type Session } from '../../records/session';
import { sendOnce, tellIfLeft } from '../../shell/send-once';
import { numbersOf } from './customer/client';
import { readMoment } from './details/dates';
import { control, editor, editorForm, put, type Row } from './editor';
import { linkDocument } from './invoice/choice';
import { aliases, type JobValue } from './prefill/aliases';
import { prepareForms } from './prefill/prepare-forms';
import { type JobForms, writeAnswers } from './prefill/write-answers';
import { redirectPage } from './return';

/** How to reach a contact, as far as the device knows. */
export async function loadClientCacheData(contactID: Id): Promise<ContactDetail[]> {
  if (!isSetId(contactID)) return [];
  const contact = await clients.contact.load.promise(contactID).catch(log_error);
  return contact ? contact.cacheData : [];
}

const alone = oneAtATime();

/** Sends the job, with its forms filled in as far as the job knows the answers. */
export const save = (): Promise<void> =>
  alone(async () => {
    const done = preloader.show('Saving...');
    try {
      editor.clientCache = await loadClientCacheData(editor.crmDetails.contactID);
      await _savePerform();
    } catch (failure) {
      // Without a failure there is nothing to tell, or people have been told.
      tellFailure(failure);
      if (isUnconfirmed(failure)) bringJobs().catch(() => {});
    } finally {
      done();
    }
  });

/** The server may have the job all the same, and people look for it in the list. */
async function bringJobs(): Promise<void> {
  await syncJobs();
  await loadedPage('joblistPage')?.OnJobSyncedCallback();
}

export async function _savePerform(): Promise<void> {
  const session = currentSession();
  const form = editorForm();
  const fields: Row = readForm(form);
  const start = readMoment('due');
  const end = readMoment('endDue');
  // A job without a date lasts as long as before.
  const duration = start !== false && end !== false ? end - start : Number(fields.duration) || 0;
  if (duration < 0) {
    void dialogs.alert('End Date/Time can not be before Start time.');
    return;
  }
  if (isOn(quillavenState.offlineMode)) {
    void dialogs.alert('Offline mode saving is not available yet.');
    return;
  }
  editor.formDataExtract = editor.formData;
  editor.flatData = {};
  const forms = jobForms();
  const begun = Object.keys(forms.answers);
  await prepareForms(attachForms(fields), forms);
  answerForms(forms, form, fields);
  if (isClientKept()) await answerAddedForms(forms, begun);
  Object.assign(fields, { duration, formData: forms.answers });
  if (editor.isMade) leaveOutWhatIsMade(fields);
  if (editor.jobMode === 'maintenance') await saveSeries(session, form, fields);
  else await saveJob(session, form, fields, forms, begun);
}

/** All forms of the job. Beside the job's own ones the others are sent once more. */
function attachForms(fields: Row): Id[] {
  const { jobForm, safetyForm, webForm } = fields as Record<string, FormRecord | undefined>;
  const all = { ...jobForm, ...safetyForm, ...webForm };
  if (jobForm) fields.jobForm = all;
  return Object.keys(all);
}

function jobForms(): JobForms {
  const { crmID, contactID, billingName, contactName } = editor.crmDetails;
  const { location, locationCache } = editor;
  return {
    answers: editor.formDataExtract,
    questions: editor.flatData,
    client: { clientID: crmID, contactID, clientName: billingName, contactName },
    contactDetails: editor.clientCache,
    location: isSetId(location?.id) ? locationCache[location.id] : undefined,
  };
}

/** Answers the questions of all forms that go by one of these names. */
export const setValue = (names: readonly string[], value: unknown): void =>
  writeAnswers(jobForms(), names, value);

/** The numbers of a saved job's client don't come with it: what its forms say of them stays. */
const isClientKept = (): boolean =>
  isSetId(editor.jobData.id) && sameId(editor.jobData.crmid ?? 0, editor.crmDetails.crmID);

/** Those that a saved job has just got don't say anything of them yet. */
async function answerAddedForms(forms: JobForms, begun: readonly string[]): Promise<void> {
  const added = Object.entries(forms.answers).filter(([formID]) => !begun.includes(formID));
  const { crmID } = editor.crmDetails;
  if (added.length === 0 || !isSetId(crmID)) return;
  const client = await clients.load.simple(crmID).catch(log_error);
  const { Mobile, Email } = numbersOf(client || undefined);
  const addedForms = { ...forms, answers: Object.fromEntries(added) };
  writeAnswers(addedForms, [...aliases.workPhone, ...aliases.mobile], Mobile);
  writeAnswers(addedForms, aliases.email, Email);
}

function answerForms(forms: JobForms, form: HTMLFormElement, fields: Row): void {
  const { WorkPhone, Mobile, Email, contactName, billingName } = editor.crmDetails;
  const type = find<HTMLSelectElement>(form, '[name="jobType"]').selectedOptions[0];
  const { location, deliveryLocation, title, orderNumber, jobNumber, description } = fields;
  const none = isClientKept() ? undefined : '';
  const values: Record<JobValue, unknown> = {
    location,
    deliveryLocation,
    // Of a type that the device lacks the job may not know the name.
    jobType: type?.text || undefined,
    title,
    orderNumber,
    jobNumber,
    description,
    dueDate: fields.dueDate,
    dueTime: fields.dueTime,
    workPhone: WorkPhone || Mobile || none,
    mobile: Mobile || none,
    email: Email || none,
    contactName,
    billingName,
  };
  for (const [name, names] of Object.entries(aliases)) {
    const value = values[name as JobValue];
    if (value !== undefined) writeAnswers(forms, names, value);
  }
}

/** Sent again, these would make a second series, or move one a second time. */
function leaveOutWhatIsMade(fields: Row): void {
  delete fields.recurringJob;
  delete fields.startUnixDueTime;
}

/** From now on a further try changes the job. */
function keepMade({ id, invoiceID, data }: { id: Id; invoiceID: Id; data: Row }): void {
  editor.isMade = true;
  put({ jobID: id });
  find(editorForm(), '#job_recurring_section').hidden = true;
  if (isSetId(invoiceID)) linkDocument(invoiceID, `#${data.invoiceNumber || invoiceID}`);
  else control('invoiceID').value = String(invoiceID ?? 0);
}

/**
 * The server numbers the job, and the forms are to have its numbers: so the job is sent a second time.
 * From the first reply on a further try changes that job.
 */
async function saveJob(
  session: Session,
  form: HTMLFormElement,
  fields: Row,
  forms: JobForms,
  begun: readonly string[],
): Promise<void> {
  const send = () => jobCommands.editJob.for(session, fields.jobID as Id, fields);
  const made = await sendOnce(send, form);
  if (form.isConnected) keepMade(made);
  writeAnswers(forms, aliases.jobNumber, made.data.jobNumber);
  writeAnswers(forms, aliases.orderNumber, made.data.orderNumber);
  Object.assign(fields, { jobID: made.id, invoiceID: made.invoiceID });
  leaveOutWhatIsMade(fields);
  const { id, data } = await jobCommands.editJob.for(session, made.id, fields);
  const isKept = await keepOnDevice(session, data, forms.answers, begun);
  if (!isKept) return;
  if (!tellIfLeft(form, 'jobs')) await redirectPage(id, data);
}

async function saveSeries(session: Session, form: HTMLFormElement, fields: Row): Promise<void> {
  const send = () => jobCommands.editRecurringJob.for(session, fields.jobID as Id, fields);
  const { id, data } = await sendOnce(send, form);
  // Its first jobs may have been made by now.
  syncJobs().catch(() => {});
  if (!form.isConnected) return;
  put({ jobID: id });
  await redirectPage(id, data);
}

/**
 * With the answers that were sent along the job can be done at once, also where there is no signal. For
 * the forms in `begun` they go on from the server's own, and say what the job is called now.
 */
async function keepOnDevice(
  session: Session,
  job: Row,
  answers: JobForms['answers'],
  begun: readonly string[],
): Promise<boolean> {
  try {
    await keepAnswers(job.id as Id, answers, begun);
    await storeJob.for(session, { ...job, downloaded: 1 });
    return true;
  } catch (error) {
    transactionError(error);
    return false;
  }
}

/** Keeps the saved job on the device and goes back to where the editor was opened. */
export async function performSave(jobID: Id, job: Row): Promise<void> {
  const isKept = await keepOnDevice(currentSession(), job, editor.formDataExtract, []);
  if (isKept) await redirectPage(jobID, job);
}
