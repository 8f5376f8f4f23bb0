/*
 * Checks the SMS composer from the tap on its send button to the recorded request: what stops a
 * message beforehand, what is sent, and when the composer closes. A sample company stands in for
 * the server and can refuse or hold a reply.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { quillavenState } from '../../namespace';
import { openPopups } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { writeSMS } from './write-sms';

/**
 * Shows no text of its own, so it proves that a merge field alone counts as a message.
 */
const chip = '<label class="label" tvl="variable" var="gate"></label>';
let company: TestCompany;

beforeEach(async () => {
  freshDevice();
  // Spying on a method that is already spied on gives back the same mock, so calls of earlier
  // tests have to be cleared.
  vi.spyOn(dialogs, 'alert').mockReset().mockResolvedValue();
  company = await sampleCompany();
});

const send = (): void => document.querySelector<HTMLElement>('.smspopup-go')?.click();

// Each row passes the checks before the one it fails, in the order number, message, connection.
// `trim` removes the no-break space too, which leaves the second message empty.
test.each([
  ['a number without its country', '0412 345 678', 'Hi', false, 'Please ensure country code'],
  ['an emptied message', '+61 412345678', '<div><br></div>&nbsp;', false, 'Please add a message'],
  ['no connection', '+61 412345678', 'Hi', true, 'No network connection'],
])('keeps the text and says what is wrong: %s', async (_, to, text, offlineMode, problem) => {
  const popup = writeSMS({ to, text, contactID: 7 });
  quillavenState.offlineMode = offlineMode;
  send();
  expect(dialogs.alert).toHaveBeenCalledWith(expect.stringContaining(problem), 'Error');
  expect(openPopups()).toContain(popup);
  expect(await company.requests('crm/sms')).toEqual([]);
});

test('sends the text and closes when it has gone, not when it was refused', async () => {
  const popup = writeSMS({ to: ' +61 412345678 ', text: ` ${chip} `, contactID: 7, jobID: 3 });
  await company.reply('crm/sms', 'send', { error: 'No credit left.' });
  send();
  await expect
    .poll(() => vi.mocked(dialogs.alert).mock.calls)
    .toEqual([['No credit left.', 'Error']]);
  expect(openPopups()).toContain(popup);

  // The refusal enabled the button again. The first tap disables it, so the second adds no
  // request.
  send();
  send();
  await popup.closed;
  expect(document.querySelector('.toast')?.textContent).toBe('Sent SMS.');
  const [, sent, ...more] = await company.requests('crm/sms', 'send');
  expect(more).toEqual([]);
  expect(sent?.fields).toMatchObject({
    contactID: '7',
    jobID: '3',
    leadID: '0',
    invoiceID: '0',
    to: '+61 412345678',
    content: chip,
  });
});

test('a message that goes after its composer was left closes no other', async () => {
  await company.reply('crm/sms', 'send', { held: true });
  const left = writeSMS({ to: '+61 412345678', text: 'Hi', contactID: 7 });
  send();
  // The reply is still held here. `send` closes the popup it was given, not whichever is open, so
  // the next composer must survive the release.
  left.close();
  const next = writeSMS({ to: '+61 498765432', text: 'Hello', contactID: 8 });
  document.querySelector('.toast')?.remove();
  await company.release();
  await expect.poll(() => document.querySelector('.toast')?.textContent).toBe('Sent SMS.');
  expect(openPopups()).toEqual([next]);
});
