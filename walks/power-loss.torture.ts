import type { Page } from 'playwright';
import { expect, inject, onTestFinished, test } from 'vitest';
import { greeting, newPhone, signIn, withoutWritable } from './phone';

/** Half of them on a phone where only workers write files. */
const TIMES = Number(process.env.TIMES ?? 200) / 2;
/** A form of the sample company whose first question is a text. */
const FORM = 513;
/** What may pass between the first key and the end. */
const LONGEST = 1500;

interface Opened {
  savedFormID: number;
  answer: number;
}

/** Opens the form, a new one or the one with that row, and tells how it stands. */
async function openForm(page: Page, formID: number, savedFormID = 0): Promise<Opened> {
  // It comes behind the main menu.
  await page.waitForFunction(() => Boolean(window.quillaven?.api.formloader));
  return page.evaluate(openIt, [formID, savedFormID]);
}

/** In the page. */
async function openIt([formID = 0, savedFormID = 0]: number[]): Promise<Opened> {
  const { form, formloader } = window.quillaven?.api ?? {};
  await formloader?.show(savedFormID, savedFormID ? 0 : formID);
  const input = document.querySelector<HTMLInputElement>('.formText-input[type="text"]');
  return { savedFormID: Number(form?.formSaveID), answer: Number(input?.value) };
}

/** In the page: counts in a text field, and saves in one way or the other as fast as it can. */
function typeAndSave(from: number): void {
  const { form } = window.quillaven?.api ?? {};
  const { confirmed } = window as unknown as { confirmed(answer: number): void };
  const input = document.querySelector<HTMLInputElement>('.formText-input[type="text"]');
  let typed = from;
  setInterval(() => {
    typed += 1;
    if (input) input.value = String(typed);
    input?.dispatchEvent(new KeyboardEvent('keyup', { key: '1', bubbles: true }));
  }, 7);

  const save = (): void => {
    const answer = typed;
    form?.save?.(() => {
      confirmed(answer);
      setTimeout(Math.random() < 0.5 ? save : autosave, Math.random() * 30);
    });
  };
  const autosave = (): void => {
    const answer = typed;
    const { dump } = form ?? {};
    dump?.clear();
    dump?.exec();
    // The next one is due as soon as this one is written.
    const waiting = setInterval(() => {
      if (!dump?.timer) return;
      clearInterval(waiting);
      confirmed(answer);
      setTimeout(Math.random() < 0.5 ? save : autosave, Math.random() * 30);
    }, 1);
  };
  save();
}

/** What people have found in a form may not be gone the next time either. */
test.each([
  ['write', undefined],
  ['let workers write', withoutWritable],
])(`answers survive ${TIMES} losses of power where pages %s`, async (_how, beforePage) => {
  const phone = await newPhone({}, beforePage);
  onTestFinished(() => phone.close());
  await signIn(phone.page, inject('pageAddress'));
  let form = await openForm(phone.page, FORM);
  let [confirmed, saves] = [0, 0];
  const listen = (page: Page): Promise<unknown> =>
    page.exposeFunction('confirmed', (answer: number) => {
      confirmed = answer;
      saves += 1;
    });

  await listen(phone.page);
  for (let time = 1; time <= TIMES; time += 1) {
    confirmed = Math.max(confirmed, form.answer || 0);
    await phone.page.evaluate(typeAndSave, confirmed);
    await new Promise((resolve) => setTimeout(resolve, Math.random() * LONGEST));
    await phone.losePower();
    const { page } = phone;
    await listen(page);
    await page.goto(inject('pageAddress'));
    await greeting(page);
    form = await openForm(page, FORM, form.savedFormID);
    expect(form.answer, `after ${time} times`).toBeGreaterThanOrEqual(confirmed);
    if (time % 20 === 0) console.log(`${time} times, ${saves} saves, answer ${form.answer}`);
  }
});
