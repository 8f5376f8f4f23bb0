/*
 * Runs the e-mail composer in a document against a sample company that records requests and can be
 * told how to reply. The tests go from the tap on the send button to the recorded request, the
 * toast or alert, and the popups left open. They also cover the offered templates and the picking
 * of a contact. Spies, the toast and the device are shared, so each test starts by resetting them.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { api } from '../../api';
import { close } from '../../api/db/connection';
import { OUTCOME_UNKNOWN } from '../../api/network/gateway';
import { myNS, quillavenState } from '../../namespace';
import { openPopups } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { allHeard } from '../../testing/all-heard';
import { storeClientTables } from '../../testing/client-tables';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { closeEmailPopup, showEmailPopup } from './email-popup';
import { writeEmail } from './write-email';

let company: TestCompany;

/**
 * Searches inside the e-mail popup only. The cast hides null, which one test below expects for a
 * field that isn't there.
 */
const find = <Type extends HTMLElement = HTMLInputElement>(selector: string): Type =>
  document.querySelector<Type>(`#generic-email-popup ${selector}`) as Type;
const tap = (selector: string): void => document.querySelector<HTMLElement>(selector)?.click();
const toast = (): string | null | undefined => document.querySelector('.toast')?.textContent;

// The order counts: restoring the mocks after spying would undo the new spy on `alert`. A toast
// left by an earlier test would satisfy the next poll for the same text at once.
beforeEach(async () => {
  await close();
  freshDevice();
  vi.restoreAllMocks();
  vi.spyOn(dialogs, 'alert').mockResolvedValue();
  document.querySelector('.toast')?.remove();
  company = await sampleCompany();
});
afterAll(close);

/**
 * The image with a handler is there to show that the message is cleaned before it is shown and
 * sent.
 */
function writeToAmy(copyTo?: string): void {
  const { sendEmail } = api.network.request.crm;
  writeEmail({
    to: 'amy@example.com',
    subject: 'Your <i>job</i>',
    message: '<p>Hi<img src="x" onerror="steal()"></p>',
    copyTo,
    send: ({ to, subject, content, bcc }) => sendEmail.promise(7, 0, to, subject, content, bcc),
  });
}

test('sends what stands in the composer, then closes and tells', async () => {
  writeToAmy('me@example.com');
  // The field now holds two addresses parted by a line break, and a trailing semicolon.
  // `addressesIn` splits at both and drops the empty rest, which gives the `EmailTo` expected
  // below.
  find('#emailpopupTo').value += '\nben@example.com; ';
  find('#emailpopupEmail').click();
  tap('.emailpopup-go');
  // The first tap disabled the button until the sending settles, so this one does nothing and a
  // single request is recorded.
  tap('.emailpopup-go');
  await expect.poll(toast).toBe('Email sent.');
  expect(openPopups()).toEqual([]);
  expect(await company.requests('crm/email', 'send')).toHaveLength(1);
  const [request] = await company.requests('crm/email', 'send');
  expect(request?.fields.send).toMatchObject({
    EmailTo: 'amy@example.com, ben@example.com',
    Subject: 'Your <i>job</i>',
    Content: '<p>Hi<img src="x"></p>',
    BCC: 'true',
  });
});

// The prepared error answers the first tap only. The second succeeds because `sendFrom` enables
// the button again after a failure.
test('keeps an e-mail that was refused, to be sent again, and offers no copy to nobody', async () => {
  await company.reply('crm/email', 'send', { error: 'No such address.' });
  writeToAmy();
  expect(find('#emailpopupEmail')).toBeNull();
  tap('.emailpopup-go');
  await expect.poll(toast).toBe('No such address.');
  expect(find('#emailpopupContent').textContent).toBe('Hi');
  tap('.emailpopup-go');
  await expect.poll(toast).toBe('Email sent.');
});

// A cut connection leaves open whether the e-mail went. That calls for an alert that has to be
// dismissed, where a plain refusal gets a toast.
test('an e-mail that nobody confirmed is not sent again without a word', async () => {
  await company.reply('crm/email', 'send', { cut: true });
  writeToAmy();
  tap('.emailpopup-go');
  await vi.waitFor(() => expect(dialogs.alert).toHaveBeenCalledWith(OUTCOME_UNKNOWN, 'Error'));
  expect(find('#emailpopupContent').textContent).toBe('Hi');
});

// Follows the order of checks in the composer: first the addresses, then the connection, then
// `onSend`. The callback is therefore reached once in three taps, and its false keeps the composer
// open.
test('keeps the text while it can not be sent', () => {
  const onCancel = vi.fn();
  const onSend = vi.fn(() => false);
  showEmailPopup('Hello', '', onSend, onCancel);
  tap('.emailpopup-go');
  expect(dialogs.alert).toHaveBeenLastCalledWith('No email address has been specified.', 'Warning');

  find('#emailpopupTo').value = 'amy@example.com';
  quillavenState.offlineMode = '1';
  tap('.emailpopup-go');
  expect(dialogs.alert).toHaveBeenLastCalledWith(
    'No network connection could be established.',
    'Error',
  );
  expect(onSend).not.toHaveBeenCalled();

  quillavenState.offlineMode = false;
  tap('.emailpopup-go');
  expect(onSend).toHaveBeenCalledOnce();
  expect(find('#emailpopupContent').textContent).toBe('Hello');

  // Cancelling closes the composer and then tells the caller.
  closeEmailPopup();
  expect(onCancel).toHaveBeenCalledOnce();
  expect(openPopups()).toEqual([]);
});

test("offers the company's e-mail texts, or none when they can't be had", async () => {
  showEmailPopup('Hello', 'Before');
  const choice = find<HTMLSelectElement>('#emailpopupTemplate');
  expect([choice.disabled, choice.textContent]).toEqual([true, 'Loading']);
  await expect.poll(() => choice.disabled).toBe(false);
  expect([...choice.options].map(({ text }) => text)).toEqual(['Select', 'On our way']);

  // Setting the index from code fires no `change` event, so the test sends one itself.
  choice.selectedIndex = 1;
  choice.dispatchEvent(new Event('change'));
  // The no-break space is the blank that `sendConvertToHTML` puts at the end.
  expect(find('#emailpopupSubject').textContent).toBe('Your appointment Job Number\u00a0');
  expect(find('#emailpopupContent').querySelectorAll('[tvl]')).toHaveLength(3);

  await company.reply('crm', 'templates', { error: 'Not today.' });
  showEmailPopup();
  expect(openPopups()).toHaveLength(1);
  // One request came from each of the two composers. A failed one leaves the choice as the
  // template made it, disabled.
  await vi.waitFor(async () => expect(await company.requests('crm')).toHaveLength(2));
  expect(find<HTMLSelectElement>('#emailpopupTemplate').disabled).toBe(true);
});

test("adds a client's contact to the recipients and remembers whose address it is", async () => {
  myNS.session.companyID = 4120;
  const email = (value: string | null) => ({ type: 'Work', datatype: 'Email', value });
  const cacheData = (...details: object[]): string => JSON.stringify(details);
  await storeClientTables({
    client: [{ id: 1, companyName: 'Acme', primaryContact: 11 }],
    contact: [
      { id: 11, clientID: 1, name: 'Ana', cacheData: cacheData(email(' ana@acme.example ')) },
      { id: 12, clientID: 1, name: 'Bo', cacheData: cacheData(email(null)) },
    ],
  });
  showEmailPopup();
  const to = find('#emailpopupTo');
  const contactIDs = (): object => JSON.parse(find('#emailpopupToExtraID').value);
  // The list closes as the last step of `emailExtraCallback`, so a single open popup means that
  // the fields have been written.
  const add = async (name: string): Promise<void> => {
    tap('#emailAdd');
    const rows = (): HTMLElement[] => [
      ...document.querySelectorAll<HTMLElement>('.vlist-client-select'),
    ];
    await expect.poll(() => rows().length).toBe(2);
    rows()
      .find(({ textContent }) => textContent?.includes(name))
      ?.click();
    await expect.poll(() => openPopups().length).toBe(1);
  };

  to.value = 'one@example.com; two@example.com:;';
  await add('Ana');
  expect(to.value).toBe('one@example.com, two@example.com, ana@acme.example');
  expect(contactIDs()).toEqual({ 'ana@acme.example': '11' });

  // Takes out Ana's address by hand. Bo has none to add, yet the list loses its comma and Ana's id
  // is forgotten.
  to.value = 'one@example.com,';
  await add('Bo');
  expect(dialogs.alert).toHaveBeenCalledWith('Selected contact has no emails associated with it.');
  expect([to.value, contactIDs()]).toEqual(['one@example.com', {}]);

  // The next e-mail is somebody else's: it gets nobody who was picked for this one.
  tap('#emailAdd');
  await vi.waitFor(() => expect(document.querySelector('.vlist-client-select')).toBeTruthy());
  tap('.vlist-client-select');
  // Closes the list and the composer while the client may still be loading. The fields are found
  // by the popup's id, so an answer that came through late would land in the new composer.
  for (const popup of openPopups()) popup.close();
  showEmailPopup();
  await allHeard();
  expect(find('#emailpopupTo').value).toBe('');
});
