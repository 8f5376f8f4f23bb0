/** Contact details as rows of a form, for every editor of clients, contacts, places and leads. */
import type { ContactDetail } from '../../../api/db/crm/contact-details';
import type { DetailVariable } from '../../../api/db/crm/settings';
import { ownCallingCode } from '../../../core/dialling-codes';
import { fillForm, find, on, selectOrAddValue } from '../../../page-kit';
import { showAsDate } from './date-value';
import tClientCustomDetail from './tClientCustomDetail.hbs';
import tClientCustomDetailText from './tClientCustomDetailText.hbs';
import './details.css';

/** An editor and the number of its next row. It only rises, so no two rows of a form share one. */
export interface DetailEditor {
  detailNumber: number;
}

/** Kinds that have a calling code. Stored details have some that people aren't offered. */
const phoneKinds = ['Phone', 'Mobile', 'Work Phone', 'Home Phone', 'Contact Phone'];

/** What phone numbers are when nothing is stored about it. */
const usualTypes = new Map([
  ['Home Phone', 'Phone'],
  ['Work Phone', 'Phone'],
  ['Mobile', 'Mobile'],
]);

const DATE = 'Date';

/** Kinds that are chosen from a list; people write any other themselves. */
const listedKinds = [...usualTypes.keys(), 'Email', 'Website', 'Facebook', 'Twitter', 'Linked-In'];

function addRow(
  editor: DetailEditor,
  container: HTMLElement,
  template: typeof tClientCustomDetail,
  { id, ...fields }: Pick<ContactDetail, 'id'> & Record<string, unknown>,
): HTMLElement {
  const number = editor.detailNumber++;
  container.insertAdjacentHTML('beforeend', template({ id, number }));
  const row = container.lastElementChild as HTMLElement;
  const named = Object.entries(fields).map(([name, value]) => [
    `detail[${number}][${name}]`,
    value,
  ]);
  fillForm(row, Object.fromEntries(named));
  return row;
}

/** The row for a detail that people add themselves. */
export function addEmptyDetail(editor: DetailEditor, container: HTMLElement): void {
  addRow(editor, container, tClientCustomDetail, { id: 0 });
}

/** With these a new contact begins. */
export function addDefaultDetails(editor: DetailEditor, container: HTMLElement): void {
  for (const kind of ['Mobile', 'Email']) {
    const fields = { id: 0, choice: kind, datatype: kind };
    askForCode(addRow(editor, container, tClientCustomDetail, fields), kind);
  }
}

export interface EditedDetail extends ContactDetail {
  /** Its kind is written out, even one that people could choose. */
  isNamed?: boolean;
}

/** A row for each detail. */
export function addDetails(
  editor: DetailEditor,
  container: HTMLElement,
  details: readonly EditedDetail[],
): void {
  for (const { id, type, datatype, value, extra, isNamed } of details) {
    const isListed = !isNamed && listedKinds.includes(type);
    const template = isListed ? tClientCustomDetail : tClientCustomDetailText;
    const row = addRow(editor, container, template, { id, choice: type, value, extra });
    const dataType = datatype || usualTypes.get(type);
    if (dataType) selectOrAddValue(find(row, '.data-type'), dataType);
    showAsDate(row, dataType === DATE);
  }
}

/**
 * The details with which an editor begins: those of a contact, then what the company keeps of its
 * clients and the contact lacks. A new contact, without stored details, gets the company's own values.
 */
export function withCompanyDetails(
  variables: readonly DetailVariable[],
  stored?: readonly ContactDetail[],
): ContactDetail[] {
  const known = new Set(stored?.map(({ type }) => type));
  const missing = variables.filter(
    ({ area, name }) => (area ?? 'client') === 'client' && !known.has(name),
  );
  return [
    ...(stored ?? []),
    ...missing.map(({ name, type, value = '', extra = '' }) => ({
      id: 0,
      type: name,
      datatype: type,
      ...(stored ? { value: '', extra: '' } : { value, extra }),
    })),
  ];
}

/** Lets the fields of each row in the container follow its kind, and rows be removed. */
export function followDetails(container: HTMLElement): void {
  on(container, 'change', '.detail-choice', detailsChange);
  on(container, 'change', '.data-type', typeChange);
  on(container, 'click', '.delete-contact-detail', (_event, button) => rowOf(button).remove());
}

const rowOf = (control: HTMLElement): HTMLElement =>
  control.closest('.contact-detail') as HTMLElement;

/** People have chosen the kind of a detail. */
export function detailsChange(_event: Event, choice: HTMLElement): void {
  const row = rowOf(choice);
  const { name, value } = choice as HTMLSelectElement;
  const isOther = value === 'Other';
  find(row, '.custom-datatype').hidden = !isOther;
  if (!isOther) {
    askForCode(row, value);
    return;
  }
  const kind = Object.assign(document.createElement('input'), {
    name,
    ariaLabel: choice.ariaLabel,
  });
  choice.replaceWith(kind);
  kind.focus();
  typeChange(_event, find(row, '.data-type'));
}

/** People have chosen what a detail consists of. */
export function typeChange(_event: Event, choice: HTMLElement): void {
  const { value } = choice as HTMLSelectElement;
  askForCode(rowOf(choice), value);
  showAsDate(rowOf(choice), value === DATE);
}

/** Phone numbers have a calling code, at first the worker's own; nothing else has one. */
function askForCode(row: HTMLElement, kind: string): void {
  const isPhone = phoneKinds.includes(kind);
  const code = find<HTMLInputElement>(row, '.detail-extra');
  find(row, '.custom-detailextra').hidden = !isPhone;
  if (!isPhone) code.value = '';
  else if (!code.value.trim()) code.value = ownCallingCode() || '+';
}
