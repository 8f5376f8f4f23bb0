import { find } from '../page-kit';

/** The invoice editor on top, as a test looks into it. */
export const invoiceForm = (): HTMLFormElement =>
  [...document.querySelectorAll<HTMLFormElement>('#invoice-editPage')].at(-1) as HTMLFormElement;

/** What stands in the fields of these names. */
export const fieldValues = (...names: string[]): string[] =>
  names.map((name) => find<HTMLInputElement>(invoiceForm(), `[name="${name}"]`).value);

/** Writes into a field as people do. */
export function enter(name: string, value: string): void {
  const field = find<HTMLInputElement>(invoiceForm(), `[name="${name}"]`);
  field.value = value;
  field.dispatchEvent(new Event('change', { bubbles: true }));
}

export const isShown = (selector: string): boolean =>
  find(invoiceForm().parentElement as HTMLElement, selector).checkVisibility();

export const tapInEditor = (selector: string): void =>
  find(invoiceForm().parentElement as HTMLElement, selector).click();
