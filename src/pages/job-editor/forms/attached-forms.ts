import type { ListedForm } from '../../../api/db/form/catalogue';
import { type Id, recordIn, sameId } from '../../../core/values';
import { myNS } from '../../../namespace';
import { find, on } from '../../../page-kit';
import { companyFlags } from '../../../records/permissions';
import { addTag } from '../../../shell/templates';
import { addOption, editor, editorForm, type FormList, type Listing } from '../editor';

/** The lists from which forms are attached, by the name under which they go to the server. */
const lists = { jobForm: 'formList', safetyForm: 'safetyList', webForm: 'webFormList' } as const;

type FormKind = keyof typeof lists;

type Lists = Record<(typeof lists)[FormKind], FormList>;

const isWeb = (form: ListedForm): boolean => sameId(form.isWeb, 1);
const ownList = (form: ListedForm): keyof Lists =>
  sameId(form.safetyFirst, 0) ? 'formList' : 'safetyList';

const listings = {
  page: (form) => (isWeb(form) ? ['webFormList'] : [ownList(form)]),
  popup: (form) => (isWeb(form) ? ['webFormList', ownList(form)] : [ownList(form)]),
  client: (form) => [isWeb(form) ? 'webFormList' : ownList(form), 'formList'],
} satisfies Record<Listing, (form: ListedForm) => (keyof Lists)[]>;

export function sortForms(forms: FormList, listing: Listing): Lists {
  const sorted: Lists = { formList: {}, safetyList: {}, webFormList: {} };
  for (const [key, form] of Object.entries(forms)) {
    for (const list of listings[listing](form)) sorted[list][key] = form;
  }
  return sorted;
}

const blockOf = (kind: FormKind): HTMLElement => find(editorForm(), `[data-name="${kind}"]`);

/** Under which names a saved job keeps its forms. */
const keptAs = { jobForm: 'forms', safetyForm: 'safetyForms', webForm: 'webForms' } as const;

/** Offers the forms of the lists, and attaches those of the job. Run again, it takes in what has come since. */
export function listForms(form: HTMLFormElement): void {
  for (const kind of Object.keys(lists) as FormKind[]) {
    const forms = Object.values(editor[lists[kind]]);
    const select = find<HTMLSelectElement>(blockOf(kind), 'select');
    const known = new Set([...select.options].map(({ value }) => value));
    for (const { id, title } of forms) select.append(addOption(select, id, title));
    for (const id of formIDs(editor.jobData[keptAs[kind]])) {
      if (!known.has(String(id))) attach(kind, id);
    }
    const isOffered = kind !== 'webForm' || companyFlags(myNS.companyFlags.FLAG_WEBFORMS);
    if (kind !== 'jobForm') {
      find(form, `.field:has(> [data-name="${kind}"])`).hidden = forms.length === 0 || !isOffered;
    }
  }
}

export function offerForms(form: HTMLFormElement): void {
  listForms(form);
  on(form, 'change', '.job-form-choice select', (_event, select) => attachChosen(kindOf(select)));
  on(form, 'click', '.job-form-add', (_event, button) => attachChosen(kindOf(button)));
  on(form, 'click', '.job-form-choice .chip-delete', (_event, mark) => detach(mark));
}

const kindOf = (inside: HTMLElement): FormKind =>
  inside.closest<HTMLElement>('.job-form-choice')?.dataset.name as FormKind;

export const attachChosen = (kind: FormKind): void =>
  attach(kind, find<HTMLSelectElement>(blockOf(kind), 'select').value);

/** A form that isn't in its list, or is attached already, is passed over. */
export function attach(kind: FormKind, formID: Id): void {
  const block = blockOf(kind);
  const select = find<HTMLSelectElement>(block, 'select');
  const option = [...select.options].find(({ value }) => value !== '' && sameId(value, formID));
  if (!option || option.disabled) return;
  option.disabled = true;
  select.value = '';
  const chip = addTag(formID, option.text, kind);
  find(block, '.job-chips').insertAdjacentHTML('beforeend', chip);
}

/** Takes the form of a chip off the job; it can be chosen again. */
export function detach(inside: HTMLElement): void {
  const chip = inside.closest('.chip');
  const formID = chip?.querySelector('input')?.value;
  const options = inside.closest('.job-form-choice')?.querySelectorAll('option') ?? [];
  for (const option of options) {
    if (option.value === formID) option.disabled = false;
  }
  chip?.remove();
}

export function detachAll(): void {
  for (const mark of editorForm().querySelectorAll<HTMLElement>('.job-chips .chip-delete')) {
    detach(mark);
  }
}

/** Ids of forms, as records and lists of them come from the server. */
export const formIDs = (stored: unknown): Id[] => Object.values(recordIn(stored));
