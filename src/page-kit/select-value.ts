/** Chooses the option of that value; when that leaves nothing chosen, the first one. */
export function selectValueOrFirst(
  select: HTMLSelectElement,
  value: string | number,
): HTMLSelectElement {
  select.value = String(value);
  if (select.value === '' || select.value === '0') select.selectedIndex = 0;
  return select;
}

/** Chooses a stored value, which becomes an option if it isn't one: what nobody touches stays as it is. */
export function selectOrAddValue(select: HTMLSelectElement, value: string, text = value): void {
  if (![...select.options].some((option) => option.value === value))
    select.add(new Option(text, value));
  select.value = value;
}
