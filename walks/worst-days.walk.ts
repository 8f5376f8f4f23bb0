import { expect, onTestFinished, test } from 'vitest';
import { pageAddress } from './own-page';
import { greeting, logOut, newPhone, signIn, tap, workOffLine } from './phone';

const company = `${pageAddress}company-server/`;

test('a payment whose answer is lost on its way is booked once', async () => {
  const phone = await newPhone();
  onTestFinished(() => phone.close());
  const { page } = phone;
  await signIn(page, pageAddress);
  const openInvoice = async (): Promise<void> => {
    await page.getByText('INV-00031').click();
    await page.getByText('Harbour Street Strata').first().waitFor();
  };
  await tap(page, /Accounts$/);
  await page.getByText('Invoices', { exact: true }).click();
  await openInvoice();
  await tap(page, 'Pay');
  await page.getByLabel('Amount Paid').fill('100');
  await page.getByText('Cash', { exact: true }).click();

  const command = { type: 'crm/invoice', post: 'addPayment2V3' };
  const body = JSON.stringify({ ...command, reply: { unheard: true } });
  await fetch(`${company}~/reply`, { method: 'POST', body });
  await tap(page, 'Add Payment');
  await page.getByText('Payment added.').waitFor();
  const arrived = await fetch(`${company}~/requests?${new URLSearchParams(command)}`);
  expect(await arrived.json()).toMatchObject([{ repeats: 1 }]);

  await page.goBack();
  await openInvoice();
  await page.getByText('AUD 252.00').waitFor();
  expect(phone.problems).toEqual([]);
});

test('a full phone lets its worker in, and says that there is no room', async () => {
  const phone = await newPhone();
  onTestFinished(() => phone.close());
  await signIn(phone.page, pageAddress);
  await phone.restart();
  await phone.fill(pageAddress);
  const { page } = phone;
  let heard = 0;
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
