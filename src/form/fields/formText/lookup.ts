import { isSetId } from '../../../core/values';
import { quillaven } from '../../../namespace';
import { openForm } from '../../open-form';
import type { TextInput } from './input';

const SEARCH_DELAY = 750;

/** Looks for the typed text in the field's table of the company, once the typing pauses. */
export function searchSoon(input: TextInput): void {
  const { lookupTable } = openForm.formFlat[openForm.getElement(input).id]?.content ?? {};
  if (quillaven.api.searchable && isSetId(lookupTable)) openForm.exec(input, search, SEARCH_DELAY);
}

export function search(input: TextInput): void {
  quillaven.api.searchable?.factory(input).search(input.value);
}

/** Another lookup has written the text: takes the first row that fits it. */
export function firstResult(input: TextInput, event: Event): void {
  const { hash, entry } = (event as CustomEvent<{ hash?: unknown; entry?: unknown }>).detail ?? {};
  quillaven.api.searchable?.factory(input).firstResult(input.value, hash, entry);
}
