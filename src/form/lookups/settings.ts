import type { Id } from '../../core/values';
import type { Flag, FormElement, Listed, Settings } from '../types';

/** How the company lets a text field find rows of one of its tables. */
export interface LookupSettings extends Settings {
  /** The table's name; "0" or none for fields that look nothing up. */
  lookupTable?: string;
  /** What people see of a row: the column of its title, and further columns under names of their own. */
  lookupDisplay?: { main?: string; items?: Listed<DisplayItem> };
  lookupSettingsFilter?: Listed<Filter>;
  lookupSettingsGroupBy?: Listed<{ dbcol: string }>;
  /** What a chosen row writes where. */
  lookupSettings?: Listed<Target>;
  /** A chosen group fills a table or a block with all of its rows. */
  lookupSettingsMultiRow?: Flag;
}

export interface DisplayItem {
  name: string;
  dbcol: string;
}

export interface Filter {
  /** The column. */
  entry: string;
  /** "==", "%%" or "LIKE". */
  equals: string;
  /** The field whose answer counts, or "other" for the text. */
  objectid: Id;
  text?: string;
}

export interface Target {
  /** The field that is written. With `repeat` the table or block that gets an entry for each element. */
  objectid: Id;
  /** Keys inside the row's record, from the outside in, separated by "|". */
  entry: string;
  repeat?: Listed<{ objectid: Id; entry: string }>;
}

/** A row as its table keeps it whole. Rows of a group have only what tells the group from others. */
export interface LookupRecord {
  [key: string]: unknown;
  __meta?: { groupby: true };
}

export const titleColumn = ({ lookupDisplay }: LookupSettings): string =>
  lookupDisplay?.main || 'name';

export const settingsOf = (element?: FormElement): LookupSettings => element?.content ?? {};
