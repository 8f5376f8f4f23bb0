import '../page-kit/date-fields';

/**
 * Picks a date (2024-03-05) or a time (14:30) as a finger on the field does; an empty text is the
 * picker's "Clear". Like every browser it tells nothing when the value is the one it had.
 */
export function pick(field: Element | null, value: string): void {
  const input = field?.closest('phone-picker')?.querySelector<HTMLInputElement>('[aria-hidden]');
  if (!input) throw new Error('No picker');
  input.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }));
  if (input.value === value) return;
  input.value = value;
  for (const type of ['input', 'change']) {
    input.dispatchEvent(new Event(type, { bubbles: true, composed: type === 'input' }));
  }
}
