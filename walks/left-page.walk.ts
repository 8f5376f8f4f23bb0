/*
 * Plays what a browser does when it keeps a page for "back": the page is told that it is hidden
 * and later that it is shown, without really being left. In between, another page of the same
 * browser opens the app, and in two cases the same form. The kept page must not block the other
 * one, must load anew when it is shown, and must then have the newest text.
 */
import type { Page } from 'playwright';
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
  // The wait for the load is set up before the event that causes it, since a quick reload could
  // otherwise be over before anybody listens.
  const anew = page.waitForEvent('load');
  await play('pageshow');
  await anew;
  await greeting(page);
});

/** The one that was begun on this phone. */
async function openToolboxTalk(page: Page): Promise<void> {
  await greeting(page);
  await tap(page, 'Forms');
  await page.locator('#nlSaved').click();
  await page.locator('[data-load-id="1"]', { hasText: 'Toolbox talk' }).click();
}

async function save(page: Page): Promise<void> {
  await tap(page, 'Save');
  await page.getByText('Saved', { exact: true }).waitFor();
}

// The first column only completes the title. The second decides whether the other page writes, and
// the third is the text that has to be there in the end.
test.each([
  ['what they had typed last', 'looked at it', 'Ladders after rain'],
  ['what is new', 'written in it', 'Scaffolds'],
])(
  'whoever leaves a form and comes back finds in it %s, when another page has %s',
  async (_, what, found) => {
    const phone = await phoneWithPage();
    onTestFinished(() => phone.close());
    const { page } = phone;
    await signIn(page, pageAddress);
    await tap(page, 'Forms');
    await tap(page, /^Toolbox talk/);
    await page.getByLabel('Topic').fill('Ladders');
    await save(page);
    // This text is typed after the save, so "Ladders" is saved and "Ladders after rain" is still
    // to be written when the page is hidden.
    await page.getByLabel('Topic').fill('Ladders after rain');
    await page.evaluate(() => {
      // The page is stopped in the middle of writing, and goes on with it when people are back.
      const { prototype } = FileSystemFileHandle;
      const { createWritable } = prototype;
      const back = new Promise((resolve) => window.addEventListener('pageshow', resolve));
      // Every write to a file that starts from now on is held until `pageshow`. It has to be in
      // place before `pagehide` is sent, or the page could finish its writing at once. The real
      // method is called with the same `this`, the handle of the file.
      prototype.createWritable = async function () {
        await back;
        return createWritable.call(this);
      };
      window.dispatchEvent(new PageTransitionEvent('pagehide', { persisted: true }));
      document.dispatchEvent(new Event('pause'));
    });

    const other = await page.context().newPage();
    await other.goto(pageAddress);
    await openToolboxTalk(other);
    await other.getByLabel('Topic').waitFor();
    if (what === 'written in it') {
      await other.getByLabel('Topic').fill(found);
      await save(other);
    }
    await other.close();

    const anew = page.waitForEvent('load');
    // This event also lets the held writes go on, after the other page has saved. In the second
    // case they must not put "Ladders after rain" over "Scaffolds".
    await page.evaluate(() => {
      window.dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true }));
    });
    await anew;
    await openToolboxTalk(page);
    await expect.poll(() => page.getByLabel('Topic').inputValue()).toBe(found);
  },
);
