/** Text, a list (`name[]`), or the members of bracketed names (`billing[city]`). */
type FormValue = string | string[] | FormRecord;
export interface FormRecord {
  [name: string]: FormValue;
}

/**
 * The named controls of a form, in document order. Bracketed names become nested records: `detail[3][value]`
 * is the member `value` of the member `3` of `detail`. An unticked box and a radio group without a
 * choice give no member.
 */
export function readForm(form: HTMLElement): FormRecord {
  const record: FormRecord = {};
  for (const control of namedControls(form)) {
    if (isChoice(control) && !control.checked) continue;
    for (const value of valuesOf(control)) put(record, pathOf(control.name), value);
  }
  return record;
}

/**
 * Sets every control whose name is a member of the record. A box is ticked and a radio button
 * chosen when its value equals the member's. No change event is fired.
 */
export function fillForm(form: HTMLElement, record: Record<string, unknown>): void {
  for (const control of namedControls(form)) {
    if (!Object.hasOwn(record, control.name)) continue;
    const value = record[control.name];
    const texts = (Array.isArray(value) ? value : [value ?? '']).map(String);
    if (isChoice(control)) {
      control.checked = texts.includes(control.value);
    } else if (control instanceof HTMLSelectElement) {
      for (const option of control.options) option.selected = texts.includes(option.value);
    } else {
      control.value = texts.join();
    }
  }
}

type Control = HTMLInputElement | HTMLSelectElement | HTMLTextAreaElement;

function namedControls(form: HTMLElement): Control[] {
  const controls = form.querySelectorAll<Control>('input[name], select[name], textarea[name]');
  return [...controls].filter(({ name, type }) => name && type !== 'file');
}

function isChoice(control: Control): control is HTMLInputElement {
  return control.type === 'checkbox' || control.type === 'radio';
}

function valuesOf(control: Control): string[] {
  if (!(control instanceof HTMLSelectElement && control.multiple)) return [control.value];
  return [...control.selectedOptions].map(({ value }) => value);
}

/** `detail[3][value]` gives `detail`, `3`, `value`; an empty last key asks for a list. */
function pathOf(name: string): string[] {
  const bracket = name.indexOf('[');
  if (bracket < 1 || !name.endsWith(']')) return [name];
  return [name.slice(0, bracket), ...name.slice(bracket + 1, -1).split('][')];
}

function put(record: FormRecord, [key = '', ...rest]: string[], value: string): void {
  if (key === '__proto__') return;
  const before = Object.hasOwn(record, key) ? record[key] : undefined;
  if (rest.length === 0) {
    record[key] = value;
  } else if (rest.length === 1 && rest[0] === '') {
    record[key] = Array.isArray(before) ? [...before, value] : [value];
  } else {
    const members = typeof before === 'object' && !Array.isArray(before) ? before : {};
    record[key] = members;
    put(members, rest, value);
  }
}
