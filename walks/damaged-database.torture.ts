import type { Page } from 'playwright';
import { expect, inject, onTestFinished, test } from 'vitest';
import { FORM, openForm } from './answering';
import { damageAnywhere } from './damage';
import { greeting, newPhone, signIn } from './phone';

const TIMES = Math.ceil(Number(process.env.TIMES ?? 200) / 5);

/** In the page: answers the open form and saves it. */
const answer = (text: string): Promise<void> =>
  new Promise((resolve) => {
    const input = document.querySelector<HTMLInputElement>('.formText-input[type="text"]');
    if (input) input.value = text;
    input?.dispatchEvent(new KeyboardEvent('keyup', { key: '1', bubbles: true }));
    window.quillaven?.api.form.save?.(() => resolve());
  });

/** In the page: the rows of the saved forms. */
const savedForms = async (): Promise<number[]> =>
  Object.values((await window.quillaven?.api.db.form.saved.list.promise()) ?? {})
    .map(({ id }) => Number(id))
    .sort((one, other) => one - other);

/** Wherever the damage is, the worker gets in, and all that they have begun is there with its answers. */
test(`forms outlive a database that is damaged ${TIMES} times`, async () => {
  const phone = await newPhone();
  onTestFinished(() => phone.close());
  const address = inject('pageAddress');
  const prepare = (page: Page): Promise<void> =>
    page.addLocatorHandler(page.getByText('has been repaired'), () =>
      page.getByRole('button', { name: 'OK' }).click(),
    );
  await prepare(phone.page);
  await signIn(phone.page, address);
  const answers = new Map<number, number>();
  for (let time = 1; time <= TIMES; time += 1) {
    const { savedFormID } = await openForm(phone.page, FORM);
    await phone.page.evaluate(answer, String(time));
    answers.set(savedFormID, time);
    await phone.page.waitForTimeout(1000);
    let how = '';
    await phone.restart((profile) => {
      how = damageAnywhere(profile);
    });

    await prepare(phone.page);
    await phone.page.goto(address);
    await greeting(phone.page);
    // It comes behind the main menu.
    await phone.page.waitForFunction(() => Boolean(window.quillaven?.api.formloader));
    expect(await phone.page.evaluate(savedForms), how).toEqual([...answers.keys()]);
    const [id, kept] = [...answers][Math.floor(Math.random() * answers.size)] ?? [0, 0];
    expect((await openForm(phone.page, FORM, id)).answer, how).toBe(kept);
  }
});
