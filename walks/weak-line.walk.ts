/*
 * Cuts off the .wasm files at a new phone's first start, gives them back while the notice is
 * shown, and then signs in by hand.
 */
import { onTestFinished, test } from 'vitest';
import { serverAddress } from './own-page';
import { greeting, newPhone, tap } from './phone';

test('a new phone goes on by itself after its line has died before the database had come', async () => {
  const phone = await newPhone();
  onTestFinished(() => phone.close());
  const { page } = phone;
  await page.route(/\.wasm$/, (route) => route.abort());
  await page.goto(serverAddress);
  const notice = page.getByText("A part of the app couldn't be loaded");
  await notice.waitFor();
  await page.unroute(/\.wasm$/);
  // Nothing reloads the page here, so the notice can go only if the app recovers by itself.
  await notice.waitFor({ state: 'detached' });
  await tap(page, 'Skip');
  await page.getByLabel('Company').fill('copperline');
  await page.getByLabel('Username').fill('sam');
  await page.getByRole('textbox', { name: 'Password' }).fill('spanner');
  await tap(page, 'Login');
  await greeting(page);
});
