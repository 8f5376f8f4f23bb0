import { onTestFinished, test } from 'vitest';
import { pageAddress } from './own-page';
import { greeting, newPhone, signIn } from './phone';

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
