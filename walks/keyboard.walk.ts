/*
 * Goes through jobs, documents and forms with nothing but keys, the way people do who can't tap.
 * `press` moves the focus step by step until the wanted button has it and then hits Enter, so a
 * control that can't be reached fails the walk. Where a page opens, `arriveAt` checks that the
 * focus went to its heading.
 */
import type { Locator } from 'playwright';
import { expect, onTestFinished, test } from 'vitest';
import { pageAddress, phoneWithPage } from './own-page';
import { signIn } from './phone';

test('without a finger people get to reject a job, to a document, and to what a form lacks', async () => {
  const phone = await phoneWithPage();
  onTestFinished(() => phone.close());
  const { page } = phone;
  await signIn(page, pageAddress);

  // A control that vanishes while it is asked counts as not focused, so `reach` goes on instead of
  // failing.
  const isFocused = (control: Locator): Promise<boolean> =>
    control.evaluate((element) => element === document.activeElement).catch(() => false);
  const reach = async (control: Locator, key: string): Promise<void> => {
    await control.waitFor({ state: 'attached' });
    for (let steps = 0; !(await isFocused(control)); steps += 1) {
      // Sixty key presses are the limit. Without one, a control outside the tab order would keep
      // the loop going round the page until the test times out.
      expect(steps, `steps to ${control}`).toBeLessThan(60);
      await page.keyboard.press(key);
    }
  };
  const press = async (name: string | RegExp, key = 'Tab'): Promise<void> => {
    await reach(page.getByRole('button', { name }).first(), key);
    await page.keyboard.press('Enter');
  };
  const arriveAt = (title: string): Promise<void> =>
    expect.poll(() => isFocused(page.getByRole('heading', { name: title, level: 1 }))).toBe(true);

  await press(/Jobs$/);
  await arriveAt('Jobs');
  await press('More');
  await press('Reject');
  await page.getByRole('dialog', { name: 'Reject Job' }).waitFor();
  await page.keyboard.press('Escape');
  await press('Back', 'Shift+Tab');

  await press('Resources');
  await arriveAt('Resources');
  await press('Manuals');
  await press(/^Labels on switchboards/);
  await page.getByRole('alertdialog').waitFor();
  await page.keyboard.press('Escape');
  await press('Back', 'Shift+Tab');

  await press('Forms');
  await press(/^Backflow test/);
  await press('Submit');
  // After a submit that is refused, the focus has to be at what is still lacking, here the field
  // with "Clear".
  await expect.poll(() => isFocused(page.getByText('Clear', { exact: true }))).toBe(true);
  expect(phone.problems).toEqual([]);
});
