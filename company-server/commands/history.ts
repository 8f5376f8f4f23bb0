import { type Entry, now } from '../entries.ts';
import type { Fields, SampleCompany } from '../types.ts';
import { workerOf } from '../worker.ts';

/** Adds a line to what has happened to a lead or to an accounts document. */
export function tell(
  about: Entry,
  fields: Fields,
  company: SampleCompany,
  history: string,
  idtype = 0,
  extra = {},
): void {
  const { name } = workerOf(fields, company);
  const entry = { idtype, history, extra: JSON.stringify(extra), name, date: now() };
  about.history = [entry, ...(about.history as object[])];
}
