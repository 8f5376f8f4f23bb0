import { expect, onTestFinished, test } from 'vitest';
import { pageAddress } from './own-page';
import { greeting, newPhone, signIn, tap } from './phone';

test('a page that the browser keeps for "back" is in nobody\'s way, and starts anew', async () => {
  const phone = await newPhone();
  onTestFinished(() => phone.close());
  const { page } = phone;
  const play = (type: string): Promise<boolean> =>
    page.evaluate(
      (type) => window.dispatchEvent(new PageTransitionEvent(type, { persisted: true })),
      type,
    );
  await signIn(page, pageAddress);
  await play('pagehide');
  const next = await page.context().newPage();
  await next.goto(pageAddress);
  await greeting(next);
  await next.close();
  const anew = page.waitForEvent('load');
  await play('pageshow');
  await anew;
  await greeting(page);
});

test('whoever leaves a form for another page and comes back finds in it what they had typed last', async () => {
  // Left to itself Chromium keeps pages for "back" too.
  const phone = await newPhone({ ignoreDefaultArgs: ['--disable-back-forward-cache'] });
  onTestFinished(() => phone.close());
  const { page } = phone;
  await signIn(page, pageAddress);
  await tap(page, 'Forms');
  await tap(page, /^Toolbox talk/);
  await page.getByLabel('Topic').fill('Ladders after rain');
  await page.goto(`${pageAddress}icon.svg`);
  await page.goBack();
  await greeting(page);
  await tap(page, 'Forms');
  await page.locator('#nlSaved').click();
  // The other one is of an earlier day.
  const form = { hasText: 'Toolbox talk', hasNotText: 'Ladders' };
  await page.locator('.loadForm-click', form).click();
  await expect.poll(() => page.getByLabel('Topic').inputValue()).toBe('Ladders after rain');
});
