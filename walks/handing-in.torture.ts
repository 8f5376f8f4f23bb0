import type { Page } from 'playwright';
import { expect, inject, onTestFinished, test } from 'vitest';
import { FORM, openForm } from './answering';
import { greeting, newPhone, type Phone, signIn } from './phone';

/** Each step that hands a form in, in order, as the server hears of it. */
const STEPS = [
  ['request', 'uploadV2'],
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

/** In the page: gives the open form a title and an answer, and puts it into the queue to be handed in. */
async function handIn(title: string): Promise<void> {
  const { api } = window.quillaven ?? {};
  const id = api?.form.formSaveID ?? 0;
  const input = document.querySelector<HTMLInputElement>('.formText-input[type="text"]');
  if (input) input.value = '7';
  input?.dispatchEvent(new KeyboardEvent('keyup', { key: '7', bubbles: true }));
  await new Promise<void>((resolve) => api?.form.save?.(() => resolve()));
  await api?.db.form.saved.update.promise(id, { title, toSubmit: 1 });
  window.dashboardPage?.open();
  setTimeout(() => document.dispatchEvent(new Event('form:startsync')), 500);
}

interface Copies {
  onDevice: number;
  inProgress: number;
  handedIn: number;
}

/** In the page: how many forms of that title there are. */
async function copies(title: string): Promise<Copies> {
  document.dispatchEvent(new Event('form:startsync'));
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
  await page.waitForFunction(() => Boolean(window.quillaven?.api.formloader));
  return page;
}

test.each(STEPS)('a form arrives once when the power goes at the step %s %s', async (...step) => {
  const phone = await newPhone();
  onTestFinished(() => phone.close());
  await signIn(phone.page, inject('pageAddress'));
  for (const moment of MOMENTS) {
    const title = `${step[1]} ${moment}`;
    await openForm(phone.page, FORM);
    const before = await heard(step);
    await phone.page.evaluate(handIn, title).catch(() => {});
    await expect.poll(() => heard(step), { interval: 5, timeout: 60_000 }).toBeGreaterThan(before);
    await new Promise((resolve) => setTimeout(resolve, moment));
    await phone.losePower();

    const page = await start(phone);
    await expect
      .poll(() => page.evaluate(copies, title), { interval: 1000, timeout: 60_000, message: title })
      .toEqual({ onDevice: 0, inProgress: 0, handedIn: 1 });
  }
});
