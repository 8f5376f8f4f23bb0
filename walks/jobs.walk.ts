/*
 * Walks through a job with a worker who leaves a note on getting in, starts, and fills in part of
 * the safety form before anything else. The note has to show both in its dialog and on the job,
 * and the tick has to be there when the form is opened again.
 */
import { expect, onTestFinished, test } from 'vitest';
import { pageAddress, phoneWithPage } from './own-page';
import { signIn } from './phone';

test('a worker notes how to get in and does the safety form first; both are there afterwards', async () => {
  const phone = await phoneWithPage();
  onTestFinished(() => phone.close());
  const { page } = phone;
  await signIn(page, pageAddress);
  await page.getByText('Jobs', { exact: true }).first().click();
  await page.getByRole('button', { name: /^Leaking hot water unit/ }).click();
  await page.getByRole('button', { name: 'JOB', exact: true }).click();
  const notes = page.getByRole('dialog', { name: 'Job Notes' });
  await notes.getByRole('button', { name: 'Add note' }).click();
  await page.getByLabel('Note', { exact: true }).fill('Ring at number 12.');
  await page.getByRole('button', { name: 'Add Note', exact: true }).click();
  await notes.getByText('Ring at number 12.').waitFor();
  await notes.getByRole('button', { name: 'Back' }).click();
  // With the dialog closed this can only be found on the job itself, which has to show the new
  // note without being opened again.
  await page.getByText('Ring at number 12.').waitFor();
  await page.getByRole('button', { name: 'Start Job' }).click();

  await page.getByRole('button', { name: /^Job report/ }).click();
  // Opening the report before the safety check brings up a message, which has to be closed before
  // the check can be tapped.
  await page.getByRole('button', { name: 'OK' }).click();
  await page.getByRole('button', { name: /^Site safety check/ }).click();
  await page.getByText('Asbestos', { exact: true }).click();
  await page.getByRole('button', { name: 'Leave the form' }).click();
  await page.getByText('Save & Exit Form').click();
  // The status is part of the button's name, so this click waits until the job knows that the form
  // was begun.
  await page.getByRole('button', { name: /^Site safety check\s+Status: In-Progress/ }).click();
  await expect.poll(() => page.getByLabel('Asbestos', { exact: true }).isChecked()).toBe(true);
  expect(phone.problems).toEqual([]);
});
