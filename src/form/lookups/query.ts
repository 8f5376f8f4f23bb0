/** What a lookup field asks of its table. */
import type { Condition, LookupQuery } from '../../api/lookup-tables/lookup-query';
import type { Id } from '../../core/values';
import type { Parameter } from '../../platform/database/types';
import { answeredIndex } from '../answers/answer-at';
import { fieldTypeOf } from '../fields/field-type';
import { openForm } from '../open-form';
import { listed, type RepeatIndex } from '../types';
import { type Filter, settingsOf } from './settings';

export interface FieldQuery extends LookupQuery {
  select: string[];
  where: Condition[];
  group: string[];
  order: Record<string, string>;
  limit: number[];
}

const MOST_ROWS = 50;

/** The whole record of a row as text. */
const RECORD = '__data';

/**
 * Comparisons that are not listed here go into the query under their own name.
 */
const conditionTypes: Record<string, string> = { '==': 'equals', '%%': 'like', LIKE: 'like' };

export const queryBuilder = {
  /** A new query with what the field's settings ask of every row. */
  build(id: Id, repeatIndex: RepeatIndex, addFilters = true): FieldQuery {
    // The lists are made anew for every query, because computeFilter and addWhere change them in
    // place.
    const query = { select: [], where: [], group: [], order: {}, limit: [MOST_ROWS] };
    if (addFilters) queryBuilder.computeFilter(id, repeatIndex, query);
    return query;
  },

  addWhere(query: FieldQuery, type: string, field: string, value: Parameter[]): void {
    query.where.push({ type, field, value });
  },

  /** Filters of one kind on one column count as one condition with several values. */
  computeFilter(id: Id, repeatIndex: RepeatIndex, query: FieldQuery): void {
    const content = settingsOf(openForm.formFlat[id]);
    const columns = listed(content.lookupSettingsGroupBy).map(({ dbcol }) => dbcol);
    // Columns that the query groups by already are kept, and none is named twice.
    query.group = [...new Set([...query.group, ...columns])];

    const conditions = new Map<string, { type: string; field: string; value: Parameter[] }>();
    for (const filter of listed(content.lookupSettingsFilter)) {
      const field = content.lookupTable === 'xero_item' ? RECORD : filter.entry;
      // The key holds the comparison as written, so %% and LIKE on one column stay two conditions
      // although both become like.
      const key = JSON.stringify([field, filter.equals]);
      const type = conditionTypes[filter.equals] ?? filter.equals;
      const condition = conditions.get(key) ?? { type, field, value: [] };
      condition.value.push(...wantedBy(filter, repeatIndex));
      conditions.set(key, condition);
    }
    // A filter whose field has no answer is dropped and so doesn't narrow the search. An empty
    // text is a value, and its condition stays.
    query.where.push(...[...conditions.values()].filter(({ value }) => value.length > 0));
  },
};

function wantedBy({ objectid, text }: Filter, repeatIndex: RepeatIndex): Parameter[] {
  if (objectid === 'other') return [text ?? ''];
  const answers = openForm.storeData[objectid] ?? {};
  // The index that fits the lookup's own place is tried first, then the others in the order of
  // their keys, so an answer elsewhere in the form still counts.
  const indexes = [answeredIndex(answers, repeatIndex), ...Object.keys(answers)];
  const index = indexes.find((one) => answers[one]);
  if (index === undefined) return [];
  const { lookedFor } = fieldTypeOf(openForm.formFlat[objectid]?.objecttype) ?? {};
  // Without lookedFor the result has to be a list, since computeFilter spreads it: a choice of Gas
  // and Water gives two values in one condition.
  if (!lookedFor) return openForm.objects.formObject.getValue(objectid, index) as Parameter[];
  const wanted = lookedFor(answers[index]?.value ?? {}) as Parameter | undefined;
  // Null and undefined mean that there is nothing to ask for; 0 and an empty text are kept.
  return wanted == null ? [] : [wanted];
}
