/** The forms in progress of this device and of the server, each once. */
import type { ListedForm } from '../../api/db/form/catalogue';
import type { SavedForm } from '../../api/db/form/saved';
import type { UnsubmittedForm } from '../../api/network/catalogue/forms';
import { date } from '../../core/dates';
import { type Id, isSetId } from '../../core/values';

/** What the list shows of a form: the device's copy, or the server's where that is newer. */
export interface SavedEntry {
  /** Its row; 0 when only the server holds it. */
  id: Id;
  formID: Id;
  formName: string;
  title: string;
  description: string;
  location: string;
  jobID: Id;
  /** The server's id. */
  syncSFID: Id;
  /** Names its store folder. */
  timestamp: Id;
  dateCreated: string;
  timeCreated: string;
  startTime: Id;
  startTimeString: string;
  contentHash: string;
  offlineSave: number;
  toSubmit: Id;
  /** 1 for the server's copy. */
  remote: 0 | 1;
  latest: 0 | 1;
  [column: string]: unknown;
}

export type Catalogue = Record<string, ListedForm>;

/** Before that, nobody has noted a time. */
const TWO_DAYS = 2 * 86_400;

/** Gives the entries by key, the one that was opened last first. */
export function mergeSaved(
  rows: readonly SavedForm[],
  onServer: readonly UnsubmittedForm[],
  catalogue: Catalogue,
): Record<string, SavedEntry> {
  const own = rows.map((row) => fromDevice(row, catalogue));
  const byServerID = new Map(own.map((entry) => [String(entry.syncSFID), entry]));
  const isOutdated = ({ contentHash, offlineSave }: SavedEntry, form: UnsubmittedForm): boolean =>
    contentHash !== '' && contentHash !== form.contentHash && offlineSave === 0;

  const entries = new Set(own);
  for (const form of onServer) {
    const known = byServerID.get(String(form.id));
    if (known && !isOutdated(known, form)) continue;
    if (known) entries.delete(known);
    entries.add(fromServer(form, catalogue, known));
  }
  const sorted = [...entries].sort((a, b) => Number(b.startTime) - Number(a.startTime));
  return Object.fromEntries(sorted.map((entry) => [keyOf(entry), entry]));
}

const keyOf = ({ id, syncSFID }: SavedEntry): string =>
  isSetId(id) || !isSetId(syncSFID) ? `_${id}` : `__${syncSFID}`;

const fromDevice = (row: SavedForm, catalogue: Catalogue): SavedEntry => ({
  ...row,
  // In the row it is on the phone's clock.
  timeCreated: date('h:i a', Number(row.timestamp) / 1000),
  offlineSave: Number(row.offlineSave) || 0,
  remote: 0,
  latest: 1,
  ...named(row.formID, row.startTime, catalogue),
});

/** `own` is the device's older copy. */
function fromServer(form: UnsubmittedForm, catalogue: Catalogue, own?: SavedEntry): SavedEntry {
  const { id, fsTitle, formDateCreated, dateModified, ...record } = form;
  return {
    ...record,
    id: own?.id ?? 0,
    syncSFID: id,
    timestamp: own?.timestamp ?? formDateCreated,
    contentHash: own ? own.contentHash : form.contentHash,
    title: fsTitle,
    dateCreated: date('dS M Y', formDateCreated),
    timeCreated: date('h:i a', formDateCreated),
    uxDateCreated: formDateCreated,
    startTime: dateModified,
    status: 0,
    synced: 1,
    offlineSave: 0,
    toSubmit: own?.toSubmit ?? 0,
    remote: 1,
    latest: 0,
    ...named(form.formID, dateModified, catalogue),
  };
}

const named = (
  formID: Id,
  startTime: Id,
  catalogue: Catalogue,
): Pick<SavedEntry, 'formName' | 'startTimeString'> => ({
  formName: catalogue[`_${formID}`]?.title ?? '',
  startTimeString: Number(startTime) > TWO_DAYS ? date('dS M Y h:i a', startTime) : '',
});

/** What the list tells below the title. */
export function linesOf(entry: SavedEntry): string[] {
  const { dateCreated, timeCreated, location, description, jobID, syncSFID } = entry;
  const isDated = (dateCreated ?? '').length > 2 && dateCreated !== '01st Jan 1970';
  return [
    `Last Opened ${entry.startTimeString}`,
    isDated && `Created: ${dateCreated} ${timeCreated}`,
    location,
    description !== 'false' && description,
    isSetId(jobID) && `Job ID: ${jobID}`,
    isSetId(syncSFID) && `Form ID: ${syncSFID}`,
  ].filter((line): line is string => Boolean(line));
}
