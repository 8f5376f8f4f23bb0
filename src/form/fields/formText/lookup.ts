import { type Id, isSetId, sameId } from '../../../core/values';
import { Searchable } from '../../lookups/searchable';
import type { LookupSettings } from '../../lookups/settings';
import { openForm } from '../../open-form';
import { type AnswerRecord, listed } from '../../types';
import { textOf } from '../text-field';
import type { TextInput } from './input';
import { settingsOf } from './shown';
import { storeTyped } from './store';

const SEARCH_DELAY = 750;
/** As long as a timer can wait. */
const WITH_THE_NEXT_SAVE = 2 ** 31 - 1;

/** Looks for the typed text in the field's table of the company, once the typing pauses. */
export function searchSoon(input: TextInput, { key }: Partial<KeyboardEvent> = {}): void {
  // They have just taken a row, or put the list away.
  if (key === 'Enter' || key === 'Escape') return;
  const { lookupTable } = settingsOf(openForm.getElement(input).id);
  if (!isSetId(lookupTable) || input.disabled) return;
  const place = placeOf(input);
  // A touch that moves the form starts no search, nor does one in a field that has been left.
  const search = (): void => {
    const focused = document.activeElement;
    const isAtRest = focused === document.body && placeOf(input) === place;
    if (focused === input || isAtRest) searchFor(input);
  };
  openForm.exec(input, search, SEARCH_DELAY);
  // The text is an answer once the field is left. A save doesn't wait for that.
  openForm.exec(input, storeTyped, WITH_THE_NEXT_SAVE, 'typed');
}

const placeOf = (input: TextInput): string => {
  const { x, y } = input.getBoundingClientRect();
  return `${x}/${y}`;
};

export function searchFor(input: TextInput): void {
  void Searchable.factory(input).search(input.value);
}

/** Nobody can type in a locked field, but a lookup may fill it. */
export function missingIfLocked({ id, value }: AnswerRecord): string | false {
  const lacks = textOf(value) === '' && isFilledByLookup(id);
  return lacks && 'Please select an item from the lookup.';
}

const isFilledByLookup = (id: Id): boolean =>
  Object.values(openForm.formFlat).some(({ content }) => {
    const { lookupTable, lookupSettings } = (content ?? {}) as LookupSettings;
    return (
      isSetId(lookupTable) && listed(lookupSettings).some((target) => sameId(target?.objectid, id))
    );
  });

/** Something else has written the text: takes the first row that fits it. */
export function firstResult(input: TextInput, event: Event): void {
  const { hash, entry } = (event as CustomEvent<{ hash?: unknown; entry?: unknown }>).detail ?? {};
  void Searchable.factory(input).firstResult(input.value, hash, entry);
}
