/*
 * Tells devices what has changed in the company's data since they last asked. Two methods serve
 * this: `changes` goes by a time and also reports entries kept as removed, while `differences`
 * compares the versions that a device holds with the entries meant for it. Jobs and forms use the
 * second, most other lists the first. Table rows are counted and then fetched in pages, so
 * counting and paging must agree on what a change is. Several replies carry a `syncTime`.
 */
import { companyTables, rowOf } from '../company-tables.ts';
import { byId, type Entry, find, fromJSON, now, removedFrom, sameId } from '../entries.ts';
import type { SampleData } from '../sample/index.ts';
import { jobStatus, QUEUED } from '../sample/jobs.ts';
import type { LookupTable } from '../sample/lookup-tables.ts';
import type { Command, Family, Fields } from '../types.ts';
import { withAddress } from '../with-address.ts';
import { workerOf } from '../worker.ts';
import { zoneEntry } from '../zone-entry.ts';

/** Rows go out in groups that the device writes at one go. */
const ROWS_IN_GROUP = 500;

/** Entries without a date never change. */
const changedSince = (entries: Entry[], time: unknown): Entry[] =>
  entries.filter(({ dateModified }) => Number(dateModified ?? 0) >= Number(time));

/** What a device that last asked at `time` has to hear of: all of it, or `count` entries from `start` on. */
function changes(entries: Entry[], time: unknown, start = 0, count = Infinity): Entry[] {
  // The comparison includes the asked time itself, so an entry changed in that very second may be
  // sent twice but isn't missed.
  const kept = changedSince(entries, time);
  const removed = changedSince(removedFrom(entries), time);
  // Kept and removed entries are paged as one list, kept ones first. With 5 kept and 4 removed, a
  // start of 4 and a count of 3 give an end of 7: one kept entry, then removed ones from 0 to 2.
  // The lower bound of 0 matters, since a negative index would make `slice` count from the back.
  const end = start + count;
  // A kept entry may bring its own `deleted`, which overrides the "0"; for removed ones the "1"
  // comes last and wins.
  return [
    ...kept.slice(start, end).map((entry) => ({ deleted: '0', ...entry })),
    ...removed
      .slice(Math.max(start - kept.length, 0), Math.max(end - kept.length, 0))
      .map((entry) => ({ ...entry, deleted: '1' })),
  ];
}

/**
 * Must follow the same rule as `changes`, or a device would ask for too few or too many pages.
 */
const countChanges = (entries: Entry[], time: unknown): number =>
  changedSince(entries, time).length + changedSince(removedFrom(entries), time).length;

/**
 * What a device lacks or has in another version, by the versions that it holds. What it holds and
 * shouldn't have any more is named as deleted.
 */
function differences(entries: Entry[], onDevice: unknown): Entry[] {
  const versions = fromJSON(onDevice);
  const known = new Set(entries.map(({ id }) => String(id)));
  // An id counts as gone if it isn't among the given entries, whatever the reason. The caller's
  // filter therefore decides what disappears from a device.
  const gone = Object.keys(versions).filter((id) => !known.has(id));
  // With versions `{ 5: 100, 6: 100 }` and entries 5 (dated 100) and 7, entry 7 goes out whole and
  // 6 as deleted. Entry 5 is left out.
  return [
    ...entries.filter(({ id, dateModified }) => !sameId(versions[id], dateModified)),
    ...gone.map((id) => ({ id: Number(id), dateModified: now(), deleted: '1' })),
  ];
}

const check: Command = (fields, company) => {
  const { accountsSettings, registers, leads } = company.data;
  const { Invoice, Quote, Expense } = accountsSettings;
  const { id: userID } = workerOf(fields, company);
  // Registers are cut down to what is listed here; their other columns stay on the server.
  const shown = registers.map(({ id, title, icon }) => ({ id, title, icon, userID, deleted: '0' }));
  return {
    crm: {
      defaultSalesDueDate: Invoice?.defaultSalesDueDate,
      defaultQuoteExpiry: Quote?.defaultQuoteExpiry,
      quoteTitle: Quote?.quoteTitle,
      quoteSummary: Quote?.quoteSummary,
      quoteTC: Quote?.quoteTC,
      purchaseTerms: Expense?.purchaseTerms,
      settings: { invoiceTaxType: 2, invoiceDefaultCurrency: 'AUD', invoicePayAccount: 543 },
      variables: company.data.customVariables,
      lastModified: now(),
    },
    compliance: byId(shown),
    complianceLastModified: now(),
    leadCount: leads.length,
  };
};

const forms: Command = ({ ids }, { data }) => {
  const companyID = data.company.id;
  // The definition is left out of what is told about a form.
  const told = data.forms.map(({ definition: _, ...form }) => ({
    deleted: '0',
    companyID,
    ...form,
  }));
  return {
    forms: byId(differences(told, ids)),
    groups: Object.fromEntries(data.forms.map(({ id }) => [id, 1])),
    listData: data.zones.map((zone) => zoneEntry(zone, companyID)),
    syncTime: now(),
  };
};

const finished: unknown[] = [jobStatus.completed, jobStatus.rejected];

/** A worker's own open jobs and those that anybody may take. */
const jobs: Command = (fields, company) => {
  const { id: worker } = workerOf(fields, company);
  // A job that gets finished, deleted or handed to another worker drops out of this list, and
  // `differences` then reports it as deleted to a device that still holds it.
  const own = company.data.jobs.filter(
    ({ assignedTo, status, deleted }) =>
      deleted === '0' &&
      !finished.includes(Number(status)) &&
      (sameId(assignedTo, worker) || sameId(assignedTo, QUEUED)),
  );
  return { data: byId(differences(own, fields.ids)), syncTime: now() };
};

const resources: Command = ({ time }, company) => {
  // Addresses are added after the selection, to the copies made by `changes`, so the stored files
  // stay without them.
  const told = changes(company.data.documentFiles, time).map((file) => withAddress(file, company));
  return { data: byId(told), syncTime: now() };
};

/**
 * Describes a table without its rows. Columns are numbered by their order: `{ name: 0, price: 2 }`
 * becomes header 0 for `name` with type 0 and header 1 for `price` with type 2.
 */
const descriptor = ({ id, name, title, type, columns }: LookupTable) => ({
  id,
  name,
  title,
  type,
  deleted: '0',
  headers: Object.fromEntries(
    Object.entries(columns).map(([column, kind], index) => [index, { name: column, type: kind }]),
  ),
  dateTruncated: 0,
});

/** The device names a table as it stores it: after the company, and without blanks. */
const tableOnDevice = (id: unknown, data: SampleData): LookupTable | undefined =>
  companyTables(data).find(
    ({ name }) => `${data.company.id}_${name.replaceAll(' ', '_')}` === String(id),
  );

/**
 * An unknown table counts as having no changes, in line with the empty content below.
 */
const tableCount: Command = ({ id, time }, { data }) => ({
  count: countChanges(tableOnDevice(id, data)?.rows ?? [], time),
});

const tableContent: Command = ({ id, time, start, end }, { data }) => {
  const table = tableOnDevice(id, data);
  if (!table) return { content: [] };
  // `end` is passed as the count of rows, not as a position. `rowOf` gives only the table's
  // columns, so `deleted` is added again afterwards, as a number here.
  const page = changes(table.rows, time, Number(start), Number(end)).map((row) => ({
    ...rowOf(table, row, data.company.id),
    deleted: Number(row.deleted),
  }));
  // 1200 rows make 3 groups of 500, 500 and 200. An empty page makes none.
  const groups = Math.ceil(page.length / ROWS_IN_GROUP);
  return {
    content: Array.from({ length: groups }, (_, group) =>
      page.slice(group * ROWS_IN_GROUP, (group + 1) * ROWS_IN_GROUP),
    ),
  };
};

/**
 * Works for a list as well as for an object keyed by anything, and gives no ids for missing rows.
 */
const idsOf = (rows: unknown): unknown[] =>
  Object.values((rows ?? {}) as Fields[]).map(({ id }) => id);

/** Takes every row and names it as taken. */
const timeData: Command = ({ payload }) => {
  const { history, geoHistory } = fromJSON(payload);
  // Nothing is stored; the ids are only sent back.
  return { history: idsOf(history), geoHistory: idsOf(geoHistory) };
};

export const sync: Family = {
  checkV2: check,
  formV8: forms,
  jobV9: jobs,
  resourceV4: resources,
  resourceCategory: ({ time }, { data }) => {
    // An entry's own `companyID` would override the one given here.
    const told = (entries: Entry[]): Entry[] =>
      changes(entries, time).map((entry) => ({ companyID: data.company.id, ...entry }));
    return {
      resource: told(data.categories),
      resourceCat: told(data.subCategories),
      syncTime: now(),
    };
  },
  jobType: ({ time }, { data }) => ({
    data: byId(changes(data.jobTypes, time)),
    syncTime: now(),
  }),
  leadStatus: ({ time }, { data }) => ({
    data: byId(changes(data.leadStatuses, time)),
    pipelines: data.pipelines,
    syncTime: now(),
  }),
  tables: (_, { data }) => ({ data: companyTables(data).map(descriptor), syncTime: now() }),
  table: ({ name }, { data }) => {
    // Here the plain name is compared, without the company's number and with its blanks.
    const table = companyTables(data).find((each) => each.name === name);
    return table ? { data: descriptor(table) } : { error: 'The company has no such table.' };
  },
  tableCount,
  tableContentV2: tableContent,
  // Spreading undefined gives an empty object, so an unknown form is answered without icons.
  getFormIcons: ({ formID }, { data }) => ({ ...(find(data.forms, formID)?.icons as object[]) }),
  pushID: () => ({}),
  timeData,
};
