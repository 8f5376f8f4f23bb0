/** Rules that fill elements with what is known elsewhere. */
import { lookupTables } from '../../../api/lookup-tables';
import { formCommands } from '../../../api/network/catalogue/forms';
import { failureText } from '../../../api/network/catalogue/notices';
import { isOn } from '../../../core/values';
import { quillavenState } from '../../../namespace';
import type { Parameter, Row } from '../../../platform/database/types';
import { dialogs } from '../../../platform/dialogs';
import { listed } from '../../types';
import type { Change } from '../changes';
import { answersOf, applies, type Cause, elementsOf, type Outcome, typeOf } from './methods';
import type { Rule } from './rules-file';

/** From the rows of a lookup table: choices offer them all, other elements take the last. */
export async function fromTable(rule: Rule, cause: Cause): Promise<Outcome> {
  // One condition per field of `where`. Even a field whose references find no element keeps its
  // place in the query, with an empty list as its value.
  const where = Object.entries(rule.where ?? {}).map(
    ([field, { type = '', value: references }]) => {
      // The last reference that finds an element wins: of `['code', 'nobody']`, `code` is asked,
      // as `nobody` finds nothing.
      const asked = listed(references).findLast((reference) => cause.find(reference) !== false);
      const value = asked === undefined ? [] : answersOf(asked, cause);
      return { type, field, value: value as Parameter[] };
    },
  );
  // Column names are lowered here and again when rows are read, so `Meaning` in the rules matches
  // `meaning` in a row.
  const columns = Object.entries(rule.select ?? {}).map(([name, references]) => ({
    name: name.toLowerCase(),
    elements: elementsOf(listed(references), cause),
  }));
  const query = {
    select: columns.map(({ name }) => name),
    where,
    group: rule.group,
    order: rule.order,
  };
  let rows: Row[];
  try {
    rows = await lookupTables.fetch(rule.table ?? '', query);
  } catch (failure) {
    // Without a failure the worker knows already that the table can't be had.
    if (failure) void dialogs.alert(failureText(failure));
    // Ends the list, so rules that build on the looked-up values don't run.
    return false;
  }

  // Each element starts with an empty list, so one for which no row is found is still emptied
  // below. An element named under two columns collects the cells of both in one list.
  const found = new Map(
    columns.flatMap(({ elements }) => elements).map((id) => [id, [] as unknown[]]),
  );
  for (const row of rows) {
    const cells = new Map(Object.entries(row).map(([name, cell]) => [name.toLowerCase(), cell]));
    for (const { name, elements } of columns) {
      for (const id of elements) found.get(id)?.push(cells.get(name) ?? '');
    }
  }
  // As long as nothing is asked for, any row would do; that answers nobody.
  const isAsked = where.length === 0 || where.some(({ value }) => value.length > 0);
  // A choice is emptied before it gets its new options. For the rows "No ignition" and "Flame
  // lost" it offers both, while a text gets "Flame lost".
  return [...found].flatMap(([id, values]): Change[] =>
    typeOf(id)?.offer
      ? [
          { id, at: cause.at, value: '' },
          { id, at: cause.at, options: values },
        ]
      : [{ id, at: cause.at, value: isAsked ? (values.at(-1) ?? '') : '' }],
  );
}

/** From a service that the company's server may ask. */
export async function fromService(rule: Rule, cause: Cause): Promise<Outcome> {
  // An empty list of changes, unlike `false`, lets the next rules run.
  if (isOn(quillavenState.offlineMode)) {
    void dialogs.alert('You are required to log in online mode to fulfil this request.');
    return [];
  }
  // Other than with `set_value`, a rule that doesn't apply ends the list here.
  if (!applies(rule, cause)) return false;
  // Only the first answer of each element is sent; a reference that finds nothing gives undefined.
  const params = Object.fromEntries(
    Object.entries(rule.params ?? {}).map(([name, asked]) => [name, answersOf(asked, cause)[0]]),
  );
  try {
    const { data } = await formCommands.askForRule.promise(rule.apiID, rule.url, params);
    // Members of the reply that `fields` doesn't name are looked up as an empty reference, and
    // `elementsOf` drops what finds no element.
    return Object.entries(data ?? {}).flatMap(([name, value]) =>
      elementsOf([rule.fields?.[name] ?? ''], cause).map((id) => ({ id, at: cause.at, value })),
    );
  } catch (failure) {
    void dialogs.alert(failureText(failure));
    return [];
  }
}
