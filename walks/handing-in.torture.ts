/*
 * Cuts a phone's power at set moments while it hands a form in or gets an id for one, and checks
 * afterwards that phone and server together hold the right number of copies. Each round notes how
 * often the server has heard of a step, sets the work going, polls until that count grows, waits
 * for the moment and loses the power. The page is then opened again, and `copies` is polled until
 * phone and server agree. One phone and one server serve all moments of a test, so each title
 * carries its moment to keep the forms apart.
 */
import type { Page } from 'playwright';
import { expect, inject, onTestFinished, test } from 'vitest';
import { FORM, openForm } from './answering';
import { greeting, newPhone, type Phone, signIn } from './phone';

/** Each step that hands a form in, in order, as the server hears of it. */
const STEPS = [
  ['request', 'uploadV2-md5'],
  ['request', 'handshake'],
  ['request', 'finish-md5'],
] as const;
/** Milliseconds from when the server has heard of a step until the phone loses its power. */
const MOMENTS = [0, 20, 50, 100, 200];

const company = `${inject('pageAddress')}company-server/`;

/** How often the server has heard of a step. */
async function heard([type, post]: readonly [string, string]): Promise<number> {
  const query = new URLSearchParams({ type, post });
  return (await (await fetch(`${company}~/requests?${query}`)).json()).length;
}

/** In the page: puts a saved form into the queue to be handed in, under a title. */
async function queue({ id, title }: { id: number; title: string }): Promise<void> {
  // The form has to be marked before the event goes out, because the event itself doesn't say
  // which form is meant.
  await window.quillaven?.api.db.form.saved.update.promise(id, { title, toSubmit: 1 });
  document.dispatchEvent(new Event('form:startsync'));
}

/** Fills a form in, leaves it and hands it in. */
async function handIn(page: Page, title: string): Promise<void> {
  const { savedFormID } = await openForm(page, FORM);
  await page.locator('.formText-input[type="text"]').first().fill('7');
  const leave = page.getByRole('button', { name: 'Leave the form' });
  await leave.click();
  await page.getByText('Save & Exit Form').click();
  await leave.waitFor({ state: 'hidden' });
  // Nobody waits for this call, since the power may go while it is still running. The empty catch
  // keeps its rejection from failing the test as an unhandled one.
  void page.evaluate(queue, { id: savedFormID, title }).catch(() => {});
}

interface Copies {
  onDevice: number;
  inProgress: number;
  handedIn: number;
}

/** In the page: how many forms of that title there are. */
async function copies(title: string): Promise<Copies> {
  // Asking for a sync at every poll gives a form that is still queued after the restart another
  // chance to leave the phone.
  document.dispatchEvent(new Event('form:startsync'));
  // As long as the page has no api, all three counts come out as 0. Neither test expects that, so
  // the polls just go on.
  const { db, network } = window.quillaven?.api ?? {};
  const own = Object.values((await db?.form.saved.list.promise()) ?? {});
  const open = await network?.request.getUnsubmittedForms(false);
  const arrived = await network?.request.getSubmittedForms.promise(0, title, 0, {}, false, false);
  return {
    onDevice: own.filter((form) => form.title === title).length,
    inProgress: (open?.data ?? []).filter((form) => form.fsTitle === title).length,
    handedIn: (arrived?.data ?? []).filter((form) => form.title === title).length,
  };
}

async function start({ page }: Phone): Promise<Page> {
  await page.goto(inject('pageAddress'));
  await greeting(page);
  // A greeting on the screen isn't enough: `copies` counts through `window.quillaven.api`, and
  // finds nothing before that is there.
  await page.waitForFunction(() => Boolean(window.quillaven?.api.formloader));
  return page;
}

test.each(STEPS)('a form arrives once when the power goes at the step %s %s', async (...step) => {
  const phone = await newPhone();
  onTestFinished(() => phone.close());
  await signIn(phone.page, inject('pageAddress'));
  for (const moment of MOMENTS) {
    const title = `${step[1]} ${moment}`;
    const before = await heard(step);
    await handIn(phone.page, title);
    // Earlier moments have left requests of the same step behind, so only a growing count tells of
    // this round. Asking every 5 ms keeps the wait below close to its number: with a slow poll, 20
    // and 50 ms would be much the same.
    await expect.poll(() => heard(step), { interval: 5, timeout: 60_000 }).toBeGreaterThan(before);
    await new Promise((resolve) => setTimeout(resolve, moment));
    await phone.losePower();

    const page = await start(phone);
    await expect
      .poll(() => page.evaluate(copies, title), { interval: 1000, timeout: 60_000, message: title })
      .toEqual({ onDevice: 0, inProgress: 0, handedIn: 1 });
  }
});

test('a form has one copy on the server when the power goes as it gets its id there', async () => {
  const phone = await newPhone();
  onTestFinished(() => phone.close());
  await signIn(phone.page, inject('pageAddress'));
  const step = ['request', 'uploadV2'] as const;
  for (const moment of MOMENTS) {
    const title = `Its id ${moment}`;
    const before = await heard(step);
    const { savedFormID } = await openForm(phone.page, FORM);
    await phone.page.getByLabel('Title:').fill(title);
    await phone.page.getByRole('button', { name: 'Save', exact: true }).click();
    await expect.poll(() => heard(step), { interval: 5, timeout: 60_000 }).toBeGreaterThan(before);
    await new Promise((resolve) => setTimeout(resolve, moment));
    await phone.losePower();

    const page = await start(phone);
    // Opening by `savedFormID` brings back the form from before the power went. Saving it once
    // more must end in the one copy the server may already have, so a second upload under a new id
    // would show as `inProgress: 2`.
    await openForm(page, FORM, savedFormID);
    await page.getByRole('button', { name: 'Save', exact: true }).click();
    await expect
      .poll(() => page.evaluate(copies, title), { interval: 1000, timeout: 60_000, message: title })
      .toEqual({ onDevice: 1, inProgress: 1, handedIn: 0 });
  }
});
