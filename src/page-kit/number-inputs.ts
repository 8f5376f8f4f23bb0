/**
 * A number input shows whatever is typed, and gives nothing of it while that is no number, such as
 * "2-3". Whoever leaves it so gets back the number from before, and is told.
 */
import { readAmount, withoutExponent } from '../core/numbers';
import { on } from './events';
import { GLOBAL_TOAST } from './toast';

const INPUTS = 'input[type="number"]';

/** The numbers with which people came to the inputs. */
const before = new WeakMap<Element, string>();

on(document, 'focusin', INPUTS, (_event, input) => {
  before.set(input, (input as HTMLInputElement).value);
});

const NO_NUMBER = 'That isn’t a number.';

/** Browsers leave out whatever no number has, and so make one number of two: "2.5 (10)" becomes 2.510. */
on(document, 'paste', INPUTS, (event) => {
  const text = event.clipboardData?.getData('text') ?? '';
  if (event.defaultPrevented || /^-?\d*\.?\d+$/.test(text)) return;
  event.preventDefault();
  const number = withoutExponent(text);
  const value = number.match(/\d[\d.,'’\s]*/g)?.length === 1 ? readAmount(number) : undefined;
  if (value === undefined) GLOBAL_TOAST.show(NO_NUMBER);
  else document.execCommand('insertText', false, withoutExponent(String(value)));
});

on(document, 'focusout', INPUTS, (_event, node) => {
  const input = node as HTMLInputElement;
  if (!input.validity.badInput) return;
  putBack(input, before.get(input) ?? '');
  const unread = new Event('unread', { bubbles: true, cancelable: true });
  // The fields of forms say so themselves, and cancel the event.
  if (input.dispatchEvent(unread)) GLOBAL_TOAST.show(NO_NUMBER);
});

/** As if it had been typed: the newer screens don't hear of a value that is simply set. */
function putBack(input: HTMLInputElement, number: string): void {
  Reflect.set(HTMLInputElement.prototype, 'value', number, input);
  for (const type of ['input', 'change']) input.dispatchEvent(new Event(type, { bubbles: true }));
}
