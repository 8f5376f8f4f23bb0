/*
 * Signs one worker in on two phones and checks that whichever was taken up last goes on, while the
 * other shows a button to continue there. The turn passes by that button and by logging in, and a
 * restart doesn't change whose it is.
 */
import { expect, onTestFinished, test } from 'vitest';
import { pageAddress, phoneWithPage } from './own-page';
import { logOut, type Phone, signIn, tap } from './phone';

const paused = ({ page }: Phone) => page.getByRole('button', { name: 'Continue on this device' });

async function tomsPhone(): Promise<Phone> {
  const phone = await phoneWithPage();
  onTestFinished(() => phone.close());
  await signIn(phone.page, pageAddress, 'tom', 'washer');
  return phone;
}

test('a worker goes on with one device at a time, also after a restart', async () => {
  const first = await tomsPhone();
  const second = await tomsPhone();
  await paused(first).waitFor();

  await tap(first.page, 'Continue on this device');
  await paused(second).waitFor();
  await second.restart();
  await second.page.goto(pageAddress);
  await paused(second).waitFor();
  // A count doesn't wait, so it comes after the other phone is known to be paused.
  expect(await paused(first).count()).toBe(0);

  await logOut(first.page);
  await tap(second.page, 'Continue on this device');
  await tap(first.page, 'Login');
  await paused(second).waitFor();
  expect(await paused(first).count()).toBe(0);
});
