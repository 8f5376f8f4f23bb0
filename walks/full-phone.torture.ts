import type { Page } from 'playwright';
import { expect, inject, onTestFinished, test } from 'vitest';
import { FORM, openForm, typeAndSave } from './answering';
import { greeting, newPhone, signIn } from './phone';

const TIMES = Math.ceil(Number(process.env.TIMES ?? 200) / 10);
/** What may pass before the phone is full, and again before its power goes. */
const LONGEST = 1000;

const aWhile = (): Promise<void> =>
  new Promise((resolve) => setTimeout(resolve, Math.random() * LONGEST));

/** The answers that people were told are saved are there on the full phone, and their worker gets at them. */
test(`a phone that fills up ${TIMES} times while people write loses no answer and shuts nobody out`, async () => {
  const phone = await newPhone();
  onTestFinished(() => phone.close());
  const address = inject('pageAddress');
  await signIn(phone.page, address);
  // A phone without room couldn't keep the page itself.
  await phone.page.evaluate(async () => void (await navigator.serviceWorker.ready));
  let form = await openForm(phone.page, FORM);
  let confirmed = 0;
  const prepare = async (page: Page): Promise<void> => {
    await page.exposeFunction('confirmed', (answer: number) => {
      confirmed = answer;
    });
    const noRoom = page.getByText('There is no room left on this device.');
    await page.addLocatorHandler(noRoom, () => page.getByRole('button', { name: 'OK' }).click());
  };

  await prepare(phone.page);
  for (let time = 1; time <= TIMES; time += 1) {
    confirmed = Math.max(confirmed, form.answer || 0);
    await phone.page.evaluate(typeAndSave, [confirmed, 1]);
    await aWhile();
    await phone.fill(address);
    await aWhile();
    await phone.losePower();
    // Still full at the next start, and only then with room again.
    await phone.fill(address);
    await prepare(phone.page);
    await phone.page.goto(address);
    await greeting(phone.page);
    await phone.restart();
    await prepare(phone.page);
    await phone.page.goto(address);
    await greeting(phone.page);
    form = await openForm(phone.page, FORM, form.savedFormID);
    expect(form.answer, `after ${time} times`).toBeGreaterThanOrEqual(confirmed);
  }
});
