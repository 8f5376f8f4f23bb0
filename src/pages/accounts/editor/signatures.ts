/*
 * Puts signature blocks into the open editor form and keeps their fields in step with what is
 * drawn. Each block comes from a template and gets a pad, whose strokes are written as JSON into
 * the block's data field at every update. Stored signatures come in under their own keys with a
 * read-only pad, while new ones take a free number from a counter that all forms share until it is
 * reset.
 */
import type { AccountsDocument } from '../../../api/network/catalogue/accounts';
import { date } from '../../../core/dates';
import { rewriteTime } from '../../../core/read-time';
import { find, SignaturePad } from '../../../page-kit';
import { signaturesOf } from '../stored-signatures';
import { editForm } from './editing';
import tInvoiceEditSignature from './tInvoiceEditSignature.hbs';

const WIDTH = 400;

const place = (): HTMLElement => find(editForm(), '#invoice-signatures');
const blockID = (index: number | string): string => `invoice-signature-${index}-block`;

/** The signatures of the open document. Those that are stored can be removed, but not changed. */
export const signature = {
  /** The lowest number that the next new one may have. */
  __signatureIndex: 1,

  reset(): void {
    place().replaceChildren();
    signature.__signatureIndex = 1;
  },

  add(
    index: number | string,
    strokes: unknown,
    name: string,
    signed: string,
    drawable: boolean,
  ): void {
    place().insertAdjacentHTML('beforeend', tInvoiceEditSignature({ count: index }));
    const block = place().lastElementChild as HTMLElement;
    // Without the fallback, missing strokes would put the text "undefined" into the field instead
    // of "[]".
    dataOf(block).value = JSON.stringify(strokes || []);
    // Set as a value and not through the template, so "Ann <b>" stays plain text. The selector
    // goes by the end of the field's name, whatever the key before it.
    find<HTMLInputElement>(block, '[name$="[name]"]').value = name;
    find<HTMLInputElement>(block, '[name$="[date]"]').value = rewriteTime('jS M Y', signed);
    const pad = find(block, '.invoice-signature-pad');
    new SignaturePad(pad, {
      width: WIDTH,
      strokes,
      readOnly: !drawable,
      onUpdate: signature.update,
    });
    // The document has the strokes under a name of its own.
    find(pad, '.output').removeAttribute('name');
  },

  // The pad hands over its element, and the block around that leads to the right data field.
  update({ strokes }: Pick<SignaturePad, 'strokes'>, element: HTMLElement): void {
    dataOf(element.closest('.invoice-signature') as HTMLElement).value = JSON.stringify(strokes);
  },
};

const dataOf = (block: HTMLElement): HTMLInputElement => find(block, '[name$="[data]"]');

export function addSignature(): void {
  // With 1 and 3 stored, the first new one takes 2 and the next passes 2 and 3 to take 4. The
  // counter only goes up, so a lower number that a deletion frees isn't given again before a
  // reset.
  while (document.getElementById(blockID(signature.__signatureIndex))) {
    signature.__signatureIndex += 1;
  }
  signature.add(signature.__signatureIndex, [], '', date('d M Y'), true);
  place().lastElementChild?.scrollIntoView({ block: 'center' });
}

export function showSignatures(document: Partial<AccountsDocument>): void {
  for (const { key, strokes, name, date } of signaturesOf(document)) {
    signature.add(key, strokes, name, date, false);
  }
}

export const deleteSignature = (_event: Event, button: HTMLElement): void =>
  button.closest('.invoice-signature')?.remove();
