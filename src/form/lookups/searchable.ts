/** Text fields that find rows in the company's tables, and write them into the form. */
import { log_form_error } from '../../api/base/log-error';
import { Latest } from '../../core/latest';
import { type Id, isOn, isSetId } from '../../core/values';
import { on } from '../../page-kit';
import type { Parameter } from '../../platform/database/types';
import { inputOf, type TextInput } from '../fields/formText/input';
import { openForm } from '../open-form';
import { sameAnswer } from '../opening';
import { listed, type RepeatIndex } from '../types';
import { fillFromRow, fillFromRows, type OnWritten } from './fill';
import { type FieldQuery, queryBuilder } from './query';
import { type ListedRow, resultList } from './result-list';
import { type LookupRecord, type LookupSettings, settingsOf, titleColumn } from './settings';
import { dataFetchService, getQueryState, type LookupRow, linesOf, recordOf } from './tables';

/**
 * One choice may lead through several lookups. All of it carries the mark of the choice, and a lookup
 * writes once for each mark: a chain ends where it comes back to.
 */
type Mark = unknown;

let lastMark = 0;

function newMark(): number {
  lastMark = Math.max(Date.now(), lastMark + 1);
  return lastMark;
}

/** Groups stand in the list under "__" and a number from here on, so that none is taken for a row. */
const FIRST_GROUP = 8000;
const GROUP = { groupby: true } as const;

const lookups = new Map<string, Searchable>();

export class Searchable {
  readonly multiRow: boolean;
  /** What the list offers, by list value. */
  entries: Record<string, LookupRecord> = {};
  readonly written = new Set<Mark>();
  readonly #searching = new Latest();
  /** Asks for what is to be written into the form. */
  readonly #filling = new Latest();
  /** The text in the field for which it was asked. */
  #filledFor?: string;

  constructor(
    readonly id: Id,
    readonly repeatedCount: RepeatIndex,
  ) {
    this.multiRow = isOn(this.#content.lookupSettingsMultiRow);
    lookups.set(`${id}/${repeatedCount}`, this);
  }

  /** The lookup of the field around a node. */
  static factory(node: Element): Searchable {
    const { id, repeatedCount } = openForm.getElement(node);
    return lookups.get(`${id}/${repeatedCount}`) ?? new Searchable(id, repeatedCount);
  }

  static cleanup(): void {
    for (const lookup of lookups.values()) lookup.cleanup();
    lookups.clear();
    resultList.reset();
  }

  cleanup(): void {
    this.entries = {};
    this.#searching.end();
    this.#filling.end();
  }

  get #content(): LookupSettings {
    return settingsOf(openForm.formFlat[this.id]);
  }

  open(): void {
    resultList.open(this);
  }

  /** Lists the rows that hold a text. */
  async search(text: string): Promise<void> {
    if (!isSetId(this.#content.lookupTable)) return;
    this.open();
    // Over a text of several lines the list hides what is being written: it only opens with rows in it.
    const isOverText = inputOf(this.id, this.repeatedCount)?.matches('textarea');
    if (isOverText && text) resultList.hide(this);
    else resultList.wait(this);
    this.entries = {};
    const query = this.#query(text);
    // Without its columns a group couldn't be found again.
    if (query.select.length > 0) query.select = [...new Set([...query.select, ...query.group])];
    const signal = this.#searching.begin();
    // Somebody who types something else wants other rows. A tap into the field changes nothing.
    if (text !== this.#filledFor) this.#filling.end();
    try {
      const rows = await this.#ask(query, signal);
      if (!rows) return;
      const items = query.group.length > 0 ? this.#offerGroups(rows) : this.#offer(rows);
      if (items.length > 0) resultList.show(this, items);
      else if (isOverText) resultList.hide(this);
      else resultList.tell(this, 'No entries found.');
    } catch (error) {
      log_form_error(error);
    }
  }

  /** Takes what stands in the list under a value. */
  click(value: string): void {
    const record = this.entries[value];
    if (!record) return;
    resultList.close(this);
    this.writeValue(record);
  }

  /** Takes the first row that holds a text which something else has written here. */
  async firstResult(text: string, hash?: Mark, entry?: unknown): Promise<void> {
    const mark = hash ?? newMark();
    const content = this.#content;
    if (!isSetId(content.lookupTable) || this.written.has(mark)) return;
    // An empty text is in every row.
    const { where } = queryBuilder.build(this.id, this.repeatedCount);
    if (text === '' && where.length === 0) return;
    if (this.multiRow) {
      const group = { [titleColumn(content)]: text, ...(entry as LookupRecord), __meta: GROUP };
      if (this.#groupQuery(group).where.length > 0) this.writeValue(group, undefined, mark);
      return;
    }
    try {
      const [row] = (await this.#askToFill(this.#query(text), text)) ?? [];
      if (!row) return;
      const record = recordOf(content, row);
      this.entries[String(row.id)] = record;
      this.writeValue(record, undefined, mark);
    } catch (error) {
      log_form_error(error);
    }
  }

  /** Writes a row into the form, or all rows of a group. */
  writeValue(record: LookupRecord, done?: () => void, hash?: Mark): void {
    const mark = hash ?? newMark();
    if (this.written.has(mark)) return;
    if (record.__meta?.groupby) {
      this.#writeGroup(record, mark, done).catch(log_form_error);
      return;
    }
    this.#filling.end();
    this.#write(record, mark, done, (onWritten) => {
      this.#writeTitle(record);
      fillFromRow(this, this.#content, record, onWritten);
    });
  }

  async #writeGroup(group: LookupRecord, mark: Mark, done?: () => void): Promise<void> {
    const content = this.#content;
    if (!isSetId(content.lookupTable)) return;
    this.#writeTitle(group);
    if (!this.multiRow) return;
    this.written.add(mark);
    const shown = inputOf(this.id, this.repeatedCount)?.value ?? '';
    const rows = await this.#askToFill(this.#groupQuery(group), shown);
    const records = rows?.map((row) => recordOf(content, row));
    if (!records) return;
    this.#write(group, mark, done, (onWritten) => fillFromRows(this, content, records, onWritten));
  }

  #writeTitle(record: LookupRecord): void {
    const title = record[titleColumn(this.#content)] ?? '';
    if (title !== '') openForm.setValue(this.id, this.repeatedCount, title);
  }

  /** Fields that look something up themselves then do so for what has been written into them. */
  #write(
    entry: LookupRecord,
    hash: Mark,
    done: (() => void) | undefined,
    fill: (onWritten: OnWritten) => void,
  ): void {
    const inputs: HTMLElement[] = [];
    try {
      fill((input) => inputs.push(input));
    } catch (error) {
      log_form_error(error);
    }
    this.written.add(hash);
    for (const input of inputs) {
      const detail = { hash, entry };
      if (input.isConnected) {
        input.dispatchEvent(new CustomEvent('lookuptrigger', { bubbles: true, detail }));
      } else {
        // Its page of a block has been turned.
        void Searchable.factory(input).firstResult((input as TextInput).value, hash, entry);
      }
    }
    done?.();
  }

  #query(text: string): FieldQuery {
    const query = queryBuilder.build(this.id, this.repeatedCount);
    return getQueryState(this.#content, query, text);
  }

  /** Asks for the rows of a group, by the columns that make it one. */
  #groupQuery(group: LookupRecord): FieldQuery {
    const query = this.#query('');
    for (const column of query.group) {
      const value = group[column] as Parameter;
      if (value != null) queryBuilder.addWhere(query, 'equals', column, [value]);
    }
    query.group = [];
    return query;
  }

  /** Rows to write into the form, unless something else is chosen or typed by the time they come. */
  #askToFill(query: FieldQuery, text: string): Promise<LookupRow[] | undefined> {
    this.#filledFor = text;
    return this.#ask(query, this.#filling.begin());
  }

  /** The rows, unless the field is gone or nobody wants them any more by the time they come. */
  async #ask(query: FieldQuery, signal: AbortSignal): Promise<LookupRow[] | undefined> {
    const isThere = sameAnswer(this);
    const rows = await dataFetchService(String(this.#content.lookupTable), query);
    return isThere() && !signal.aborted ? rows : undefined;
  }

  #offer(rows: LookupRow[]): ListedRow[] {
    const content = this.#content;
    this.entries = Object.fromEntries(rows.map((row) => [row.id, recordOf(content, row)]));
    // Keys that are numbers stand in the order of the numbers.
    return Object.entries(this.entries).map(([value, record]) => ({
      value,
      title: record[titleColumn(content)],
      lines: linesOf(content, record),
    }));
  }

  #offerGroups(rows: LookupRow[]): ListedRow[] {
    const content = this.#content;
    const items = listed(content.lookupDisplay?.items);
    return rows.map((row, place) => {
      const value = `__${FIRST_GROUP + place}`;
      this.entries[value] = { ...row, __meta: GROUP };
      const lines = items.map(({ name, dbcol }) => ({ name, text: row[dbcol] }));
      return { value, title: row[titleColumn(content)], lines };
    });
  }
}

on(document, 'click', '.lookup-li', (_event, row) => {
  const instance = `${row.getAttribute('ele-id')}/${row.getAttribute('ele-rc')}`;
  lookups.get(instance)?.click(row.getAttribute('value') ?? '');
});
