/*
 * Breaks off the sign-in at several points on one phone, and after each compares what the settings
 * offer with the three links that belong to the phone itself. The list is read by offered(), which
 * opens the settings and closes them again, so that the walk goes on from the screen where it
 * stood. The steps build on each other: each needs the sign-in screen to which the one before has
 * led back.
 */
import type { Page } from 'playwright';
import { expect, onTestFinished, test } from 'vitest';
import { pageAddress, phoneWithPage } from './own-page';
import { logOut, signIn, tap } from './phone';

/** What the settings offer to whoever holds the phone. */
async function offered(page: Page): Promise<string[]> {
  await tap(page, 'Settings');
  const tools = page.getByRole('link', { name: 'Troubleshooting' });
  // Reading all the texts does not wait for any link to appear, so this wait makes sure that the
  // list is there.
  await tools.waitFor();
  const names = await page.getByRole('link').allInnerTexts();
  const leave = await page.getByRole('button', { name: 'Logout' }).count();
  await tap(page, 'Back');
  // Without this wait the next step could still meet the settings on their way out.
  await tools.waitFor({ state: 'detached' });
  // Logout is a button and not a link, so it is counted apart and added at the end, where it makes
  // a comparison with OF_THE_PHONE fail.
  return leave ? [...names, 'Logout'] : names;
}

const OF_THE_PHONE = ['General', 'Photos', 'Troubleshooting'];

async function typeIn(page: Page, name: string, password: string): Promise<void> {
  await page.getByLabel('Company').fill('copperline');
  await page.getByLabel('Username').fill(name);
  await page.getByRole('textbox', { name: 'Password' }).fill(password);
  await tap(page, 'Login');
}

test('nothing of the company is left for whoever signs out, or in but halfway', async () => {
  const phone = await phoneWithPage();
  onTestFinished(() => phone.close());
  const { page } = phone;
  await signIn(page, pageAddress);
  expect(await offered(page)).toContain('Invoices');
  await logOut(page);
  expect(await offered(page)).toEqual(OF_THE_PHONE);

  await tap(page, 'Other Sign In Methods');
  await tap(page, 'Sign In With Microsoft');
  await page.getByLabel('Login Code').fill('elsewhere');
  const [refused] = await Promise.all([
    page.waitForEvent('dialog').then(async (dialog) => {
      // An open dialog holds up the page and with it the tap, so it is accepted while the tap is
      // still under way.
      await dialog.accept();
      return dialog.message();
    }),
    tap(page, 'Continue'),
  ]);
  expect(refused).toBe('Unknown login code.');
  await tap(page, 'Cancel');
  expect(await offered(page)).toEqual(OF_THE_PHONE);

  await tap(page, 'Sign In With Microsoft');
  await page.getByLabel('Login Code').fill('copperline');
  const [provider] = await Promise.all([page.waitForEvent('popup'), tap(page, 'Continue')]);
  await tap(provider, 'Ravi Menon');
  await tap(page, 'go back');
  expect(await offered(page)).toEqual(OF_THE_PHONE);

  await typeIn(page, 'sam', 'wrench');
  await page.getByRole('alert').waitFor();
  expect(await offered(page)).toEqual(OF_THE_PHONE);

  // These accounts get past the password but meet a further step, which Escape then closes.
  const steps = [
    ['ravi', 'copper', 'Verification code required'],
    ['lena', 'summer', 'Password expired'],
  ] as const;
  for (const [name, password, step] of steps) {
    await typeIn(page, name, password);
    await page.getByRole('heading', { name: step }).waitFor();
    await page.keyboard.press('Escape');
    await page.getByRole('heading', { name: step }).waitFor({ state: 'detached' });
    expect(await offered(page)).toEqual(OF_THE_PHONE);
  }

  // The way back from the main menu leads to the sign-in too.
  await page.getByLabel('Automatically sign me in').uncheck();
  await typeIn(page, 'sam', 'spanner');
  await page.getByRole('heading', { name: 'Hello, sam' }).waitFor();
  await page.goBack();
  await page.getByLabel('Company').waitFor();
  expect(await offered(page)).toEqual(OF_THE_PHONE);
});
