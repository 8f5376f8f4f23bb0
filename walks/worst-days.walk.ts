/*
 * Puts phones through a lost answer, a dead battery, a full disk and damaged databases, and checks
 * that the worker can go on. The payment test steers the company server from outside: one address
 * sets the reply to a payment, the other lists the payments that have arrived. Bookings are
 * therefore counted at the server and not by what the app shows. Within a test, what the phone has
 * stored carries over from step to step, also across a restart.
 */
import type { Page } from 'playwright';
import { expect, onTestFinished, test } from 'vitest';
import { damageDatabase } from './damage';
import { pageAddress, phoneWithPage, serverAddress } from './own-page';
import { greeting, logOut, signIn, tap, workOffLine } from './phone';

const company = `${serverAddress}company-server/`;

/**
 * Used both to set a reply and to ask for the arrivals, so the two speak of the same kind of
 * request.
 */
const payment = { type: 'crm/invoice', post: 'addPayment2V3' };
const paymentsArrived = async (): Promise<unknown[]> =>
  (await fetch(`${company}~/requests?${new URLSearchParams(payment)}`)).json();

async function openInvoice(page: Page): Promise<void> {
  await page.getByText('INV-00031').click();
  await page.getByText('Harbour Street Strata').first().waitFor();
}

/** From the main menu. */
async function payInvoice(page: Page): Promise<void> {
  await tap(page, /Accounts$/);
  await page.getByText('Invoices', { exact: true }).click();
  await openInvoice(page);
  await tap(page, /^Pay$/);
  await page.getByLabel('Amount Paid').fill('100');
  await page.getByText('Cash', { exact: true }).click();
  await tap(page, 'Add Payment');
}

test('a payment is booked once when its answer is lost, and when the battery dies under it', async () => {
  const phone = await phoneWithPage();
  onTestFinished(() => phone.close());
  await signIn(phone.page, pageAddress);
  const next = (reply: object): Promise<unknown> =>
    fetch(`${company}~/reply`, { method: 'POST', body: JSON.stringify({ ...payment, reply }) });
  // The reply is set before the payment goes out, or the payment would get the usual one.
  await next({ unheard: true });
  await payInvoice(phone.page);
  await phone.page.getByText('Payment added.').waitFor();
  // One entry with one repeat means that the payment was sent a second time and still counted as
  // the same one.
  expect(await paymentsArrived()).toMatchObject([{ repeats: 1 }]);
  await phone.page.goBack();
  await openInvoice(phone.page);
  await phone.page.getByText('AUD 252.00').waitFor();

  await phone.page.goto(pageAddress);
  await next({ held: true });
  await payInvoice(phone.page);
  // The power goes only after the second payment has reached the server, while its answer is still
  // held back.
  await expect.poll(paymentsArrived).toHaveLength(2);
  await phone.losePower();
  await phone.page.goto(pageAddress);
  await payInvoice(phone.page);
  await phone.page.getByRole('alertdialog', { name: 'Send again?' }).waitFor();
  // Still the first payment and the held one. A third would mean that the app had sent it without
  // asking.
  expect(await paymentsArrived()).toHaveLength(2);
  expect(phone.problems).toEqual([]);
});

test('a full phone lets its worker in, and says that there is no room', async () => {
  const phone = await phoneWithPage();
  onTestFinished(() => phone.close());
  await signIn(phone.page, pageAddress);
  await phone.restart();
  await phone.fill(pageAddress);
  const { page } = phone;
  let heard = 0;
  // The notice may come up during several of the steps below. The handler clears it whenever it
  // stands in the way of one, so the number of times isn't fixed and only has to be above zero.
  await page.addLocatorHandler(
    page.getByText('There is no room left on this device.'),
    async () => {
      heard += 1;
      await tap(page, 'OK');
    },
  );

  await page.goto(pageAddress);
  await greeting(page);
  await logOut(page);
  await page.getByRole('textbox', { name: 'Password' }).fill('spanner');
  await tap(page, 'Login');
  await greeting(page);
  await workOffLine(page);
  expect(heard).toBeGreaterThan(0);
});

test('a worker whose database is damaged goes on with the form they had begun', async () => {
  const phone = await phoneWithPage();
  onTestFinished(() => phone.close());
  // The page is looked up at each call, so this works before the restart and after it.
  const openForms = (): Promise<void> =>
    phone.page.getByText('Forms', { exact: true }).first().click();
  await signIn(phone.page, pageAddress);
  await openForms();
  await phone.page.getByText('Site safety check').first().click();
  await phone.page.getByText('Asbestos', { exact: true }).click();
  await phone.page.getByRole('button', { name: 'Leave the form' }).click();
  await phone.page.getByText('Save & Exit Form').click();
  // The form has to be gone before the restart, which might otherwise cut the saving short.
  await phone.page.getByRole('button', { name: 'Leave the form' }).waitFor({ state: 'hidden' });
  await phone.restart((profile) => {
    damageDatabase(profile, 'data');
    damageDatabase(profile, 'log');
  });

  const { page } = phone;
  await page.goto(pageAddress);
  await page.getByText('has been repaired').waitFor();
  await tap(page, 'OK');
  await greeting(page);
  await page.getByRole('button', { name: /^\d+ Jobs$/ }).waitFor();
  await openForms();
  await page.getByText('Saved', { exact: true }).click();
  await page.getByRole('button', { name: /^Site safety check Site safety/ }).click();
  // The tick was set before the damage, so it shows that the form's content has come through and
  // not just its name.
  await expect.poll(() => page.getByLabel('Asbestos', { exact: true }).isChecked()).toBe(true);
});
