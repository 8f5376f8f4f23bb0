import type { Fields } from '../../host-page';

export type Id = number | string;

/** Sample records can be put back as they were. */
export interface Resettable<Item> {
  reset?(): Item[] | Promise<Item[]>;
}

/** What people type into a search field, by itself or under `search`. */
export type SearchQuery = string | { search?: unknown };

/** A page of a list: its rows, and the counts of all rows. */
export interface ListReply<Row = Fields> {
  data?: Row[];
  recordsTotal?: Id;
  recordsFiltered?: Id;
  [member: string]: unknown;
}

/** The server's answer to a change. A text in `error` is why it was refused. */
export interface ChangeReply {
  success?: unknown;
  error?: unknown;
  [member: string]: unknown;
}
