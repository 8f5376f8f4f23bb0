/*
 * Walks through the diary as a worker would, from the month's view to a job, its invoice and back
 * to the menu. The first job already has an invoice, which is only looked at; the second gets a
 * new one. The calendar lives in a frame, while the dialogs that it opens belong to the page
 * around it, so the two are searched separately.
 */
import { expect, onTestFinished, test } from 'vitest';
import { pageAddress, phoneWithPage } from './own-page';
import { signIn } from './phone';

test("a worker looks through the month, invoices a day's job and goes back to the menu", async () => {
  const phone = await phoneWithPage();
  onTestFinished(() => phone.close());
  const { page } = phone;
  await signIn(page, pageAddress);
  await page.getByText('Diary', { exact: true }).first().click();
  await page.getByRole('button', { name: 'Views and days' }).click();
  await page.getByRole('button', { name: 'Month', exact: true }).click();
  await page.locator('.panel-overlay').click({ position: { x: 400, y: 400 } });
  const calendar = page.frameLocator('#iframe-cal');
  await calendar.getByText('Leaking hot water unit').click();
  // A locator looks anew at each use, so this one and `invoice` serve for the second job too.
  const job = page.getByRole('dialog', { name: 'Job Details' });
  await job.getByText('You - Sam Okafor ( sam )').waitFor();
  await job.getByRole('button', { name: /^Job report/ }).waitFor();
  await job.getByRole('button', { name: 'Invoice' }).click();
  const invoice = page.getByRole('dialog', { name: 'Invoice' });
  await invoice.getByText('INV-00031').waitFor();
  await invoice.getByRole('button', { name: 'Back' }).click();
  await job.getByRole('button', { name: 'Close' }).click();

  await calendar.getByText('Find a leak under the car park').first().click();
  await job.getByRole('button', { name: 'Invoice' }).click();
  // The company's accounts may still be on their way to the phone.
  const account = invoice.getByLabel('Account', { exact: true });
  await expect.poll(() => account.inputValue()).toBe('200');
  await invoice.getByRole('button', { name: 'Save' }).click();
  // The job comes back with the number of what has been written for it.
  await job.getByText(/^INV-\d+$/).waitFor();
  await job.getByRole('button', { name: 'Close' }).click();

  // After a step to the next month, going back once must still lead to the menu, not to the month
  // before.
  await calendar.getByRole('button', { name: 'Next' }).click();
  await page.goBack();
  await page.getByRole('heading', { name: 'Hello, Sam' }).waitFor();
  expect(phone.problems).toEqual([]);
});
