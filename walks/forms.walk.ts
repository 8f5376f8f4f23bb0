/*
 * Fills in forms on a phone that loses its power, and checks that the answers come back and reach
 * the company. The power goes only once the app's own copy holds the answers, so the tests show
 * that this copy is enough, without a save by hand. One test runs where files lack
 * `createWritable`, one goes on without a network, and the last taps controls and labels in turn.
 */
import type { Page } from 'playwright';
import { expect, onTestFinished, test } from 'vitest';
import { pageAddress, phoneWithPage } from './own-page';
import {
  greeting,
  type Phone,
  signIn,
  tap,
  touchScreen,
  withoutWritable,
  workOffLine,
} from './phone';

/**
 * The keys are the labels by which the fields are found. They are filled in this order, and the
 * wait for the copy looks for the last one, so a new question belongs before it or that wait must
 * change.
 */
const answers = { Topic: 'Ladders after rain', 'Points raised': 'Dry the rungs first.' };

/** Begins a form, answers it, and loses all power as soon as the phone has made its copy. */
async function fillInUntilPowerGoes(phone: Phone): Promise<void> {
  const { page } = phone;
  await tap(page, 'Forms');
  await tap(page, /^Toolbox talk/);
  for (const [question, text] of Object.entries(answers))
    await page.getByLabel(question).fill(text);
  await expect.poll(() => page.evaluate(copyOfAnswers)).toContain(answers['Points raised']);
  await phone.losePower();
}

/**
 * Runs in the page, so it can use nothing of this module, not even `answers`. It takes the first
 * of the two files that is there, and gives an empty text if neither is, which keeps the poll
 * going.
 */
async function copyOfAnswers(): Promise<string> {
  const { file, form } = window.quillaven?.api ?? {};
  const names = ['dump.json', 'dump2.json'];
  const copies = names.map((name) => file?.exists(`${form?.storeID}/`, name));
  const copy = (await Promise.all(copies)).find(Boolean) as File | undefined;
  return copy?.text() ?? '';
}

/** Finds every answer in the saved form. Another one, of an earlier day, stands below it. */
async function findAgain(page: Page): Promise<void> {
  await greeting(page);
  await tap(page, 'Forms');
  await page.locator('#nlSaved').click();
  await page.locator('.loadForm-click', { hasText: 'Toolbox talk' }).first().click();
  for (const [question, text] of Object.entries(answers)) {
    // The field may show before its answer has been put in, hence the poll.
    await expect.poll(() => page.getByLabel(question).inputValue()).toBe(text);
  }
}

/** Waits until a form has been handed in, and looks at what the company has of it. */
async function expectAtCompany(page: Page): Promise<void> {
  const notice = await page.getByText(/^Successfully submitted #/).textContent();
  // The number goes in as an argument, since the function runs in the page: "Successfully
  // submitted #123" gives '123'.
  const form = await page.evaluate(
    (id) => window.quillaven?.api.network.request.getSubmittedFormPromise(id),
    notice?.match(/\d+/)?.[0] ?? '',
  );
  for (const text of Object.values(answers)) expect(JSON.stringify(form)).toContain(text);
}

async function handInAfterPowerCut(phone: Phone): Promise<void> {
  await signIn(phone.page, pageAddress);
  await fillInUntilPowerGoes(phone);
  await phone.page.goto(pageAddress);
  await findAgain(phone.page);
  await phone.page.locator('#form-submit-button').click();
  await phone.page.locator('.form-submit-confirm').click();
  await expectAtCompany(phone.page);
  expect(phone.problems).toEqual([]);
}

test('a form survives a dead battery on a phone where only workers write files', async () => {
  const phone = await phoneWithPage({}, withoutWritable);
  onTestFinished(() => phone.close());
  await handInAfterPowerCut(phone);
  // Makes sure that the browser really lacked the method; with it, the test would pass without
  // having tried the other way of writing.
  const lacksWritable = (): boolean => !('createWritable' in FileSystemFileHandle.prototype);
  expect(await phone.page.evaluate(lacksWritable)).toBe(true);
});

test('a form survives a dead battery and is handed in, with a signal and without', async () => {
  const phone = await phoneWithPage();
  onTestFinished(() => phone.close());
  await handInAfterPowerCut(phone);

  await phone.setOffline(true);
  await workOffLine(phone.page);
  await fillInUntilPowerGoes(phone);
  // Set again after the power cut, so that the new start has no network either.
  await phone.setOffline(true);
  await phone.page.goto(pageAddress);
  await workOffLine(phone.page);
  await findAgain(phone.page);
  await phone.page.locator('#form-submit-button').click();
  await tap(phone.page, 'Yes, submit when online');
  await phone.page.locator('#nlSaved').click();
  await phone.page.getByText('Pending to submit').waitFor();

  // Nobody submits again: once the page opens with a network, the waiting form must go out by
  // itself.
  await phone.setOffline(false);
  await phone.page.goto(pageAddress);
  await expectAtCompany(phone.page);
});

test('boxes, drop-downs and their labels take taps in any order', async () => {
  const phone = await phoneWithPage(touchScreen);
  onTestFinished(() => phone.close());
  const { page } = phone;
  await signIn(page, pageAddress);
  await tap(page, 'Forms');
  for (const [form, question] of [
    [/^Emergency lighting test/, 'Lights that failed'],
    [/^Fault finding/, 'Maker'],
  ] as const) {
    await tap(page, form);
    const field = page.locator('.field', { hasText: question }).first();
    // `all()` below takes what is there at that moment and doesn't wait, so without this line the
    // loops could run over nothing.
    await field.waitFor();
    // Pairs each control with each label: two controls and three labels make six pairs, twelve
    // taps. What the taps choose isn't checked, only that they go through and leave no problems.
    for (const control of await field.locator('select, [type="checkbox"]').all()) {
      for (const label of await field.locator('label[for], .item-title').all()) {
        await control.tap();
        await label.tap();
      }
    }
    await tap(page, 'Leave the form');
    await tap(page, 'Save & Exit Form');
  }
  expect(phone.problems).toEqual([]);
});
