import { get } from '../../api/db/form/catalogue';
import { type SavedForm, SUBMITTED, saved } from '../../api/db/form/saved';
import { dataFiles } from '../../api/file-tree/data-files';
import { storeIDOf } from '../../api/file-tree/store-folder';
import { formCommands } from '../../api/network/catalogue/forms';
import { unixTime } from '../../core/unix-time';
import { type Id, isSetId, type Switch, sameId } from '../../core/values';
import type { AnswerData } from '../../form/types';
import { filePath } from '../../platform/files/path';
import type { Session } from '../../records/session';
import type { Details } from './begin-opening';
import { unlessStopped } from './patience';
import { answersFromServer, NO_SERVER } from './recovery';

/** What is known of a form that is being opened. Callers may hand any of it over. */
export interface Opening extends Details {
  formID: Id;
  jobID: Id;
  /** Its row; 0 as long as it has none. */
  loadID: Id;
  /** The server's id of its copy. */
  syncSFID: Id;
  /** Names its store folder, once it has a row. */
  timestamp: Id;
  contentHash: string;
  offlineSave: number;
  saveDate: number;
  /** As in its row: whether the worker is done with it. */
  status?: number;
  toSubmit?: number;
  kiosk: Switch;
  /** Nobody has begun it on this device. */
  firstRun: boolean;
  /** The server no longer holds it as one in progress, and the device has nothing to add. */
  isHandedInElsewhere?: boolean;
  editingToken: string;
  /** Answers to begin with. Without them those of its folder are read, or the form's own first ones. */
  storeData?: AnswerData;
  inPopup?: boolean;
}

export type OpeningOptions = Partial<Opening>;

const newOpening = (): Opening => ({
  formID: 0,
  jobID: 0,
  loadID: 0,
  syncSFID: 0,
  title: '',
  description: '',
  version: 1,
  timestamp: unixTime(),
  dateCreated: unixTime(),
  timeCreated: unixTime(),
  latitude: 0,
  longitude: 0,
  location: '',
  contentHash: '',
  offlineSave: 0,
  saveDate: 0,
  kiosk: false,
  firstRun: false,
  editingToken: '',
});

const NOT_FOUND = "Form doesn't exist in database.";

/** What callers name of a form; 0 stands for what they don't know. */
export interface Wanted {
  savedFormID: Id;
  formID: Id;
  jobID: Id;
  syncSFID: Id;
}

/** Finds out which form is meant: a new one, one of the device's or one that only the server holds. */
export async function whatToOpen(
  session: Session,
  { savedFormID, formID, jobID, syncSFID }: Wanted,
  options: OpeningOptions,
): Promise<Opening> {
  if (isSetId(savedFormID)) return savedForm(savedFormID, options);
  if (isSetId(syncSFID)) return serverCopy(session, syncSFID, options);
  const form = (await get.promise.for(session, formID)) || undefined;
  const kiosk = Number(form?.kiosk) === 1 ? 1 : (options.kiosk ?? false);
  const known = isSetId(jobID) && (await submissionOfJob(session, jobID, formID));
  if (known) return serverCopy(session, known, { ...options, kiosk });
  return {
    ...newOpening(),
    version: form?.version ?? 1,
    ...options,
    title: options.title || form?.title,
    formID,
    jobID,
    kiosk,
    firstRun: true,
  };
}

/** The server's id of the form if somebody has begun it for the job, here or elsewhere. */
async function submissionOfJob(session: Session, jobID: Id, formID: Id): Promise<Id | false> {
  const asked = formCommands.getSubmittedFormForJobMetaData.for(session, jobID, formID);
  const reply = await unlessStopped(asked).catch(() => undefined);
  const serverID = reply?.formData?.syncSFID;
  return isSetId(serverID) && serverID;
}

async function savedForm(id: Id, options: OpeningOptions): Promise<Opening> {
  const row = await saved.get.promise(id).catch(() => Promise.reject(NOT_FOUND));
  return { ...newOpening(), ...row, ...begunAt(storeIDOf(row)), loadID: id, ...options };
}

/** People read the time on the company's clock. A row has that of the phone on which the form was begun. */
const begunAt = (timestamp: string): Pick<Opening, 'timestamp' | 'timeCreated'> => ({
  timestamp,
  timeCreated: Number(timestamp) / 1000,
});

/** What a row keeps of its own, whatever the device on which the form was begun says. */
const ownColumns = new Set(['id', 'userID', 'timestamp', 'offlineSave', 'toSubmit']);

/** Takes a copy that the server holds onto the device, unless it is there already. */
async function serverCopy(
  session: Session,
  syncSFID: Id,
  options: OpeningOptions,
): Promise<Opening> {
  const rows = Object.values(await saved.list.for(session));
  const own = rows.find((row) => sameId(row.syncSFID, syncSFID));
  if (own) return savedForm(own.id, options);

  const asked = formCommands.getSubmittedFormMetaData.for(session, syncSFID);
  const { formData } = (await unlessStopped(asked)) ?? {};
  if (!formData) return Promise.reject(NO_SERVER);
  const begun = formData as unknown as SavedForm;
  const { formID, version, jobID, title, description } = begun;
  const timestamp = await freeFolder(begun);
  const added = await saved.begin
    .for(session, { formID, version, jobID, title, description, timestamp, syncSFID })
    .catch(() => Promise.reject(NOT_FOUND));
  const row: object = await saved.get.promise(added.insertID);
  const columns = Object.entries({ ...formData, syncSFID }).filter(
    ([name]) => name in row && !ownColumns.has(name),
  );
  const record = Object.fromEntries(columns) as Partial<SavedForm>;
  // Whatever the office said to it: as a submitted form, what the worker does now would be lost.
  if (Number(record.status) === SUBMITTED) record.status = 0;
  await saved.update.promise(added.insertID, record).catch(() => {});
  return {
    ...newOpening(),
    ...options,
    ...record,
    loadID: added.insertID,
    ...begunAt(added.timestamp),
    storeData: await answersFromServer(added.timestamp, syncSFID),
    firstRun: true,
  };
}

/**
 * The folder of a form is called alike on all devices, by the millisecond in which it was begun. On a shared one it
 * may hold what another worker has answered: then the form gets the next that is free.
 */
async function freeFolder(form: SavedForm): Promise<string | undefined> {
  if (!Number(form.timestamp)) return undefined;
  let storeID = storeIDOf(form);
  while (await dataFiles.kind(filePath(storeID))) storeID = String(Number(storeID) + 1);
  return storeID;
}
