import { expect, onTestFinished, test } from 'vitest';
import { pageAddress, phoneWithPage } from './own-page';
import { greeting, signIn, tap } from './phone';

test('a page that the browser keeps for "back" is in nobody\'s way, and starts anew', async () => {
  const phone = await phoneWithPage();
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
  const phone = await phoneWithPage();
  onTestFinished(() => phone.close());
  const { page } = phone;
  await signIn(page, pageAddress);
  await tap(page, 'Forms');
  await tap(page, /^Toolbox talk/);
  await page.getByLabel('Topic').fill('Ladders after rain');
  const anew = page.waitForEvent('load');
  await page.evaluate(() => {
    // The page is stopped in the middle of writing, and goes on with it when people are back.
    const { prototype } = FileSystemFileHandle;
    const { createWritable } = prototype;
    prototype.createWritable = async function () {
      await new Promise((resolve) => setTimeout(resolve, 1000));
      return createWritable.call(this);
    };
    window.dispatchEvent(new PageTransitionEvent('pagehide', { persisted: true }));
    document.dispatchEvent(new Event('pause'));
    window.dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true }));
  });
  await anew;
  await greeting(page);
  await tap(page, 'Forms');
  await page.locator('#nlSaved').click();
  // The other one is of an earlier day.
  const form = { hasText: 'Toolbox talk', hasNotText: 'Ladders' };
  await page.locator('.loadForm-click', form).click();
  await expect.poll(() => page.getByLabel('Topic').inputValue()).toBe('Ladders after rain');
});
