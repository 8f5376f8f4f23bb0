import type { Page } from 'playwright';
import { expect, inject, onTestFinished, test } from 'vitest';
import { FORM, openForm, typeAndSave } from './answering';
import { greeting, newPhone, signIn, withoutWritable } from './phone';

/** Half of them on a phone where only workers write files. */
const TIMES = Number(process.env.TIMES ?? 200) / 2;
/** What may pass between the first key and the end. */
const LONGEST = 1500;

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
    await phone.page.evaluate(typeAndSave, [confirmed]);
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
