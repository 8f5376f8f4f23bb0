/** The company's settings for invoices, quotes and purchases, which its server keeps. */
import { isOn } from '../../core/values';
import { fillForm, find, on, readForm, selectOrAddValue } from '../../page-kit';

/** Switches by their names on the server; there they may be words, numbers or texts. */
const SWITCHES = ['invoiceJobs', 'invoiceJobCompleted', 'invoiceDrafts', 'invoicePaymentAdvice'];

interface Editing {
  /** Something has changed that isn't saved yet. */
  onChange(): void;
  onSave(record: object): void;
}

/** Shows the server's record in the tab's form; what it lacks keeps its usual value. */
export function editCompanySettings(tab: HTMLElement, stored: object, editing: Editing): void {
  const form = find(tab, 'form');
  const known = Object.entries(stored)
    .filter(([, value]) => value !== null && value !== undefined)
    .map(([name, value]) => [name, SWITCHES.includes(name) ? oneOrZero(value) : value]);
  const record: Record<string, unknown> = Object.fromEntries(known);
  fillForm(form, record);
  for (const select of form.querySelectorAll('select')) {
    if (select.name in record) selectOrAddValue(select, String(record[select.name]));
  }

  on(form, 'input', 'input, textarea, select', editing.onChange);
  on(form, 'submit', 'form', (event) => {
    event.preventDefault();
    const boxes = [...form.querySelectorAll<HTMLInputElement>('[type="checkbox"]')];
    const unticked = Object.fromEntries(boxes.map(({ name }) => [name, '0']));
    editing.onSave({ ...unticked, ...readForm(form) });
  });
}

const oneOrZero = (value: unknown): string => (isOn(value) ? '1' : '0');
