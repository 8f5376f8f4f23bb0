import { expect, inject, onTestFinished, test } from 'vitest';
import { newPhone } from './phone';

test('a link of a federated sign-in signs in, and only once', async () => {
  const phone = await newPhone();
  onTestFinished(() => phone.close());
  const links: string[] = [];
  phone.page.on('request', (request) => {
    if (request.postData()?.includes('post=federatedLogin')) links.push(request.url());
  });
  const userID = () => phone.page.evaluate(() => Number(window.myNS?.session?.userID));

  await phone.page.goto(`${inject('pageAddress')}?type=federatedLogin&u=copperline&a=sam`);
  await expect.poll(userID).toBe(31);
  expect(new URL(phone.page.url()).search).toBe('');

  await phone.page.locator('[data-name=dashboard]').waitFor();
  await phone.page.goBack();
  await phone.page.reload();
  // From here on the page signs in by itself, with the remembered account.
  await expect.poll(userID).toBe(31);
  expect(links).toHaveLength(1);
});
