/*
 * Checks that slider, number box and stored answer end up with the same value. It moves the
 * slider, overfills the box and empties the answer from code, in that order on one form.
 */
import { expect, test } from 'vitest';
import { freshDevice } from '../../../testing/device';
import { element, section, showForm } from '../../../testing/open-form';
import { openForm } from '../../open-form';

freshDevice();

test('the slider and the number beside it store what they agree on', async () => {
  const field = element('formSlider', { slideMin: 5, slideMax: 100, slideStep: 5 });
  // Mentions the field, which shows whether a new answer reaches the rest of the page.
  const label = element('formLabel', { value: `<i class="mention" data-id="${field.id}"></i>` });
  const page = await showForm([section([field, label])]);
  const [box, range] = page.querySelectorAll('input') as unknown as HTMLInputElement[];
  if (!box || !range) throw new Error('No slider');
  const stored = (): unknown => openForm.getValue(field.id, 0);
  expect([box.value, range.value, stored()]).toEqual(['5', '5', 5]);

  range.value = '40';
  range.dispatchEvent(new Event('input', { bubbles: true }));
  // Polled, because the handler runs with a delay. Inputs deliver text, hence "40" and not 40.
  await expect.poll(stored).toBe('40');
  expect(box.value).toBe('40');
  expect(page.querySelector('.mention')?.textContent).toBe('40');

  // Above the maximum of 100, to which both inputs fall back.
  box.value = '300';
  box.dispatchEvent(new Event('change', { bubbles: true }));
  await expect.poll(stored).toBe('100');
  expect([box.value, range.value]).toEqual(['100', '100']);

  openForm.setValue(field.id, 0, '');
  // The 0 is stored at once. The range can't go below 5, so the delayed handler then stores "5".
  expect(stored()).toBe(0);
  await expect.poll(stored).toBe('5');
  expect(box.value).toBe('5');
});
