/*
 * Walks through federated sign-in in three ways: by a link that carries the account, through a
 * window that the provider's page gets for itself, and in the app's own window when no other can
 * be had. The two tests with a provider share enterLoginCode for the way up to Continue and then
 * pick an account by its name. Each test opens a phone of its own and closes it when finished.
 */
import type { Page } from 'playwright';
import { expect, onTestFinished, test } from 'vitest';
import { pageAddress, phoneWithPage } from './own-page';
import { greeting, logOut, passWelcome, tap } from './phone';

/** A new phone, before people go on to the company's sign-in page. */
async function enterLoginCode(page: Page): Promise<void> {
  await passWelcome(page, pageAddress);
  await tap(page, 'Other Sign In Methods');
  await tap(page, 'Sign In With Microsoft');
  await page.getByLabel('Login Code').fill('copperline');
}

test('a link of a federated sign-in signs in, and only once', async () => {
  const phone = await phoneWithPage();
  onTestFinished(() => phone.close());
  const links: string[] = [];
  // The listener is there before the first goto, so the request that the opened link causes is
  // counted too.
  phone.page.on('request', (request) => {
    if (request.postData()?.includes('post=federatedLogin')) links.push(request.url());
  });
  const userID = () => phone.page.evaluate(() => Number(window.myNS?.session?.userID));

  await phone.page.goto(`${pageAddress}?type=federatedLogin&u=copperline&a=sam`);
  await expect.poll(userID).toBe(31);
  expect(new URL(phone.page.url()).search).toBe('');

  await phone.page.locator('[data-name=dashboard]').waitFor();
  expect(await phone.page.getByRole('button', { name: 'Login here' }).count()).toBe(0);
  await phone.page.goBack();
  await phone.page.reload();
  // From here on the page signs in by itself, with the remembered account.
  await expect.poll(userID).toBe(31);
  expect(links).toHaveLength(1);
});

test("the company's sign-in page hands an account over, and only that page", async () => {
  const phone = await phoneWithPage();
  onTestFinished(() => phone.close());
  const { page } = phone;
  await enterLoginCode(page);
  // The wait for the popup starts before the tap, or a window that opens at once would be missed.
  const [provider] = await Promise.all([page.waitForEvent('popup'), tap(page, 'Continue')]);

  // Another page comes up in that window and pretends to be the company's.
  const elsewhere = 'https://provider.example/';
  await provider.route(elsewhere, (route) => route.fulfill({ body: 'Elsewhere' }));
  await provider.waitForURL(/appsignin/);
  await provider.evaluate((address) => location.assign(address), elsewhere);
  await provider.waitForURL(elsewhere);
  // The message names sam while the account picked afterwards is Mia's, so the greeting for mia
  // tells which of the two the app took.
  await provider.evaluate(() =>
    window.opener.postMessage({ action: 'signOn', u: 'copperline', a: 'sam' }, '*'),
  );
  await provider.evaluate(() => history.back());
  await tap(provider, 'Mia Lindqvist');
  await greeting(page, 'mia');

  await logOut(page);
  await expect.poll(() => page.getByLabel('Company').inputValue()).toBe('');
  // Without settings the spread gives an empty object, and the comparison below fails instead of
  // the evaluation.
  const { ssoToken, signOnType } = await page.evaluate(() => ({ ...window.myNS?.settings }));
  expect([ssoToken, signOnType]).toEqual(['', '']);
});

test("where no window can be had, the company's sign-in page takes the app's place and leads back", async () => {
  const phone = await phoneWithPage({}, () => {
    window.open = () => null;
  });
  onTestFinished(() => phone.close());
  const { page } = phone;
  await enterLoginCode(page);
  await tap(page, 'Continue');
  // The account is tapped in the app's own page here, since no popup exists.
  await tap(page, 'Mia Lindqvist');
  await greeting(page, 'mia');
});
