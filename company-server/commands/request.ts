/*
 * Handles requests from devices that hand in forms, take jobs and look up table rows. A form's row
 * is saved before its content: `keepForm` gives it an id, an upload address may be made from that
 * id, and `handshake` later reads the uploaded answers into the same row. Accepting a job and
 * looking up a row work on the company's data directly.
 */
import { takeLock } from '../edit-lock.ts';
import { type Entry, find, now, save } from '../entries.ts';
import { jobStatus, QUEUED } from '../sample/jobs.ts';
import { fileOfSubmission } from '../submission-files.ts';
import type { Command, Family, Fields, SampleCompany } from '../types.ts';
import { workerOf } from '../worker.ts';

/** Keeps the saved-form row that comes with an upload. */
function keepForm(fields: Fields, company: SampleCompany): Entry {
  const row = fields.data as Fields;
  // The id and the flags of the upload itself are dropped, so that only real columns reach the
  // stored row.
  const { id: _, syncSFID, noUpload: __, startResume: ___, ...columns } = row;
  const userID = workerOf(fields, company).id;
  const kept = { storeData: {}, isSubmitted: false, dateModified: now(), userID };
  const known = find(company.data.submissions, syncSFID);
  // The defaults go only into a new row. For a known form they would wipe its answers and reset
  // `isSubmitted`.
  return save(company.data.submissions, syncSFID, known ? columns : { ...kept, ...columns });
}

const uploadV2: Command = (fields, company) => {
  const form = keepForm(fields, company);
  // The reply joins the form's id with the state of the lock, which tells the device whether it
  // may edit.
  return { id: form.id, ...takeLock(form, workerOf(fields, company).username) };
};

const uploadSlot: Command = (fields, company) => {
  const { id } = keepForm(fields, company);
  const upload_url = company.uploadAddress(`${id}.zip`);
  return { id, upload_url, verb: 'PUT', uploadPayload: {} };
};

const PENDING = 0;

/** The form has arrived: its answers are read out of what was uploaded. */
const handshake: Command = async ({ formID }, company) => {
  const answers = await fileOfSubmission(company, formID, 'data.json');
  // Without an uploaded file `storeData` isn't named at all, and the answers already kept stay as
  // they are.
  save(company.data.submissions, formID, {
    isSubmitted: true,
    status: PENDING,
    dateModified: now(),
    ...(answers && { storeData: JSON.parse(new TextDecoder().decode(answers)) }),
  });
};

const acceptJob: Command = (fields, company) => {
  const job = find(company.data.jobs, fields.id);
  if (!job) return { error: 'This job no longer exists.' };
  const worker = workerOf(fields, company);
  // A job passes if it is queued or already this worker's own.
  if (Number(job.assignedTo) !== QUEUED && Number(job.assignedTo) !== worker.id) {
    return { error: 'This job has been taken by somebody else.' };
  }
  // Whoever has it already begins to work on it.
  const isTaken = Number(job.assignedTo) !== QUEUED;
  // `isTaken` must be read before this, because `assignedTo` is overwritten here. Accepting a
  // queued job makes it assigned; accepting it once more puts it in progress.
  Object.assign(job, {
    assignedTo: worker.id,
    status: isTaken ? jobStatus.inProgress : jobStatus.assigned,
    dateModified: now(),
  });
};

/** Looks one row of a company table up and puts its columns into the form's fields. */
const fetchV2: Command = ({ table, key, search, header }, { data }) => {
  // The comparison is strict, so a search for the text "5" doesn't find the number 5. An unknown
  // table ends as failed, like a missing row.
  const row = data.lookupTables[String(table)]?.rows.find((entry) => entry[String(key)] === search);
  if (!row) return { failed: true };
  const targets = Object.entries(header as Record<string, string>);
  // The header leads from column to field: with `{ price: 'f7' }`, a row whose price is 12 gives
  // `{ f7: 12 }`.
  return { success: Object.fromEntries(targets.map(([column, id]) => [id, row[column]])) };
};

export const request: Family = {
  uploadV2,
  'uploadV2-md5': uploadSlot,
  uploadformfileV2: () => ({}),
  handshake,
  'finish-md5': () => ({}),
  logSubmission: (_, company) => ({ url: company.uploadAddress('log.zip'), verb: 'PUT' }),
  submitError: () => ({}),
  job: acceptJob,
  fetchV2,
};

export const upload: Family = {
  request: (_, company) => ({ upload_url: company.uploadAddress('attachment'), verb: 'PUT' }),
};
