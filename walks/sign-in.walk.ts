/*
 * Signs a worker in on a new phone, cuts the line and then restarts the phone. One phone serves
 * for all of it, so the later stages rely on what the earlier ones have left there.
 */
import { expect, onTestFinished, test } from 'vitest';
import { serverAddress } from './own-page';
import { greeting, newPhone, signIn, workOffLine } from './phone';

test('a worker signs in on a new phone, brings the company onto it, and works on off line', async () => {
  const phone = await newPhone();
  onTestFinished(() => phone.close());
  const { page } = phone;
  const jobs = page.getByRole('button', { name: /^\d+ Jobs$/ });
  const workflow = page.getByText('Incidents');

  await signIn(page, serverAddress);
  await page.getByRole('progressbar', { name: 'Sync Status' }).waitFor();
  await jobs.waitFor();
  await workflow.waitFor();
  const companyLogo = page.locator('header img');
  await companyLogo.waitFor();
  expect(phone.problems).toEqual([]);

  await phone.setOffline(true);
  await workOffLine(page);
  await page.getByText('Offline mode').waitFor();
  await jobs.waitFor();
  await companyLogo.waitFor();
  await expect.poll(() => workflow.count()).toBe(0);

  // The phone remembers who works with it.
  await phone.restart();
  // The page is read from the phone again, because the one taken at the start belongs to the
  // browser before the restart.
  await phone.page.goto(serverAddress);
  await greeting(phone.page);
  await phone.page.getByText('Incidents').waitFor();
});
