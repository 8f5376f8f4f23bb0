/*
 * Follows a lead's quote button when the lead still names quote 16 but the quote can't be shown.
 * Each test prepares the server's replies first, opens the lead's page or the list, and taps the
 * button. A deleted quote, a refused one and one that people stop waiting for must end
 * differently, which the calls on the shared confirm spy and the requests that were sent tell
 * apart.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { close } from '../../api/db/connection';
import { TIMED_OUT } from '../../api/network/errors';
import { myNS } from '../../namespace';
import { activePage, enterPages, pages } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { allHeard } from '../../testing/all-heard';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { fieldValues } from '../../testing/invoice-form';
import { storePriceList } from '../../testing/price-list';
import { pageTable } from '../table';

/**
 * The answer is the number of the button, from 1: with 'Yes,No', 1 is yes and 2 is no.
 */
const confirm = vi.spyOn(dialogs, 'confirm').mockResolvedValue(1);

let company: TestCompany;

beforeAll(async () => {
  freshDevice();
  Object.assign(myNS.session, { companyID: 4120, userID: 31, flags: 1 });
  await storePriceList();
});
beforeEach(async () => {
  company = await sampleCompany();
  // None of these pages has been opened yet.
  enterPages(pageTable);
  pages.open('dashboard', '<div class="page"></div>');
  // This forgets the calls but keeps the answer 1 for the next test.
  confirm.mockClear();
});
afterAll(close);

const GONE = 16;
const lead = { id: 1302, title: 'Pumps', clientID: 701, relatedto: { quo: { [GONE]: GONE } } };

async function tap(selector: string): Promise<void> {
  await vi.waitFor(() => expect(document.querySelector(selector)).not.toBeNull());
  document.querySelector<HTMLElement>(selector)?.click();
}

test.each([
  ['on its page', () => window.leadnewPage?.open(lead.id), '.new-lead-quote'],
  ['in the list', () => window.leadlistPage?.open(), '.lead-quote'],
])('a lead whose quote the office has deleted gets a new one %s', async (_where, open, button) => {
  // A row of the list carries `relatedto` as JSON text, while the loaded lead has it as an object.
  const row = { ...lead, relatedto: JSON.stringify(lead.relatedto) };
  await company.reply('lead', 'list', { body: { data: [row] } });
  for (let time = 0; time < 2; time += 1) await company.reply('lead', 'load', { body: lead });
  await open();
  await tap(button);
  await vi.waitFor(() => expect(activePage()?.name).toBe('invoiceedit'));
  // Id 0 is a document that isn't saved yet; 1302 ties it to the lead, so the new quote takes the
  // place of the deleted one.
  expect(fieldValues('id', 'leadID')).toEqual(['0', '1302']);
  expect(confirm.mock.calls).toEqual([
    ['This document no longer exists.', 'Write a new one?', 'Yes,No'],
  ]);
});

test('a lead whose quote this worker may not see gets a second one only when they say so', async () => {
  confirm.mockResolvedValueOnce(2);
  await company.reply('lead', 'load', { body: lead });
  await company.reply('crm/invoice', 'load', { error: 'You may only see your own quotes.' });
  await window.leadnewPage?.open(lead.id);
  await tap('.new-lead-quote');
  await vi.waitFor(() => expect(confirm).toHaveBeenCalledOnce());
  await allHeard();
  expect(activePage()?.name).toBe('leadnew');
  // One request only: the refusal is not answered by asking again.
  expect(await company.requests('crm/invoice', 'load')).toHaveLength(1);
});

test('who stops waiting for the quote of a lead isn’t led to a second one', async () => {
  await company.reply('lead', 'load', { body: lead });
  await company.reply('crm/invoice', 'load', { silence: true });
  const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
  await window.leadnewPage?.open(lead.id);
  // The clock is faked but still runs. `waitFor` inside `tap` also pushes it on at each check, so
  // a cancel button that comes after a delay needn't be waited for in full.
  vi.useFakeTimers({ shouldAdvanceTime: true, advanceTimeDelta: 200 });
  await tap('.new-lead-quote');
  await tap('.preloader-cancel');
  vi.useRealTimers();
  await allHeard();
  // Giving up counts as a timeout, not as a missing quote: one error is shown, and nobody is asked
  // about writing a new one.
  expect([confirm.mock.calls, alert.mock.calls]).toEqual([[], [[TIMED_OUT, 'Error']]]);
});
