/** Chooses the option of that value; when that leaves nothing chosen, the first one. */
export function selectValueOrFirst(
  select: HTMLSelectElement,
  value: string | number,
): HTMLSelectElement {
  select.value = String(value);
  if (select.value === '' || select.value === '0') select.selectedIndex = 0;
  return select;
}
