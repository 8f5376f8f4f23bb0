/*
 * Drives the job screen as a worker would, through clicks and the composer's fields, and checks
 * what the office receives in the recorded requests. Before each test a fresh company takes the
 * office's part and answers with the replies that the test arranges; openJob() then stores job 40
 * and opens it from the database. One test emails web forms, the other a document of the job. The
 * alert spy and the offline flag outlive a single step, so calls are cleared between tests and the
 * flag is put back before mail is expected to go out.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { close } from '../../api/db/connection';
import { getList } from '../../api/db/form/catalogue';
import { job } from '../../api/db/job';
import { resources } from '../../api/db/resources/resources';
import { quillavenState } from '../../namespace';
import { activePage, openPopups } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { currentSession } from '../../records/session';
import { storeClientTables } from '../../testing/client-tables';
import type { TestCompany } from '../../testing/company';
import { deviceWithForms, newCompany } from '../../testing/saved-forms';
import { resourcelistPage } from '../documents/resourcelistPage';
import { jobeditPage } from './jobeditPage';

const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();

let company: TestCompany;

beforeAll(async () => {
  await deviceWithForms({
    515: { title: 'Survey', isWeb: 1 },
    516: { title: 'Sign-off', isWeb: 1 },
  });
  const client = { id: 3, companyName: 'Acme & <b>Sons', primaryContactEmail: 'ann@acme.example' };
  await storeClientTables({ client: [client] });
  Object.assign(window, { resourcelistPage });
});
beforeEach(async () => {
  // A popup left open by the previous test would be found first by the selectors below and would
  // spoil the counts of open popups.
  for (const popup of openPopups()) popup.close();
  company = await newCompany();
  vi.clearAllMocks();
});
afterAll(close);

async function openJob(fields: object = {}): Promise<void> {
  // Form 601 is on the job but not among the forms given to the device, so it has neither a
  // catalogue title nor a row in the list.
  const webForms = '{"515":515,"516":516,"601":601}';
  await job.update.promise({
    id: 40,
    assignedTo: 31,
    title: 'Gutter <i>clean',
    crmid: 3,
    webForms,
    deleted: 0,
    ...fields,
  });
  await jobeditPage.open((await job.load.promise(40)) || null, await getList.promise());
}

const field = (name: string): HTMLElement =>
  document.querySelector(`#emailpopup${name}`) as HTMLElement;
/**
 * Clicks the first match and does nothing when there is none, so a missing button shows up in a
 * later expectation.
 */
const tap = (selector: string): void => document.querySelector<HTMLElement>(selector)?.click();
const chips = (): (string | null)[] =>
  [...document.querySelectorAll('.composer .chip-label')].map(({ textContent }) => textContent);

test('the client gets the forms on the web that the worker leaves on the list', async () => {
  await openJob({ orderNumber: '7781' });
  jobeditPage.modals.emailWebFormModal();
  expect(field('Subject').textContent).toBe('Job Gutter <i>clean');
  expect(field('Content').textContent?.trim()).toBe(
    'Hi Acme & <b>Sons,Please find the web forms below for Gutter <i>clean #7781 for viewing.',
  );
  expect(chips()).toEqual(['Survey', 'Sign-off', '601']);

  // The labels are read once, before the loop, so three chips give three taps, and each tap
  // removes whichever chip is then first.
  for (const _ of chips()) tap('.chip-delete');
  tap('.emailpopup-go');
  expect(alert).toHaveBeenLastCalledWith('No webforms selected.');
  expect(chips()).toHaveLength(3);

  // Takes off Survey, the first chip, which leaves 516 and 601 to be sent.
  tap('.chip-delete');
  await company.reply('job', 'emailWebForms', { error: 'The post is full.' });
  tap('.emailpopup-go');
  await expect.poll(() => document.querySelector('.toast')?.textContent).toBe('The post is full.');
  await company.reply('job', 'emailWebForms', {
    body: { emailDates: { 516: { formatted: '5 Mar' }, 601: { formatted: '5 Mar' } } },
  });
  tap('.emailpopup-go');
  await expect.poll(openPopups).toEqual([]);
  // The first request is the one that was refused; the second holds what went out on the retry
  // from the same composer.
  const [, request] = await company.requests('job', 'emailWebForms');
  expect(request?.fields).toMatchObject({
    jobID: '40',
    webForms: ['516', '601'],
    email: { to: 'ann@acme.example', subject: 'Job Gutter &lt;i&gt;clean' },
  });
  const rows = [...(activePage()?.element.querySelectorAll('#jobedit_webformlist li') ?? [])];
  // The rows are 515, which was not sent, and 516. The date for 601 has no row to go to and is
  // passed over.
  expect(rows.map((row) => row.textContent?.includes('Last Emailed: 5 Mar'))).toEqual([
    false,
    true,
  ]);
});

test('a document of the job goes to its client; off line nobody begins to write', async () => {
  const plan = { id: 1, jobID: 40, name: 'Plan & view', file: 'r/1.pdf', deleted: 0 };
  await resources.update.all(currentSession(), [plan]);
  await openJob();
  await vi.waitFor(() => expect(document.querySelector('.resource-email')).toBeTruthy());
  quillavenState.offlineMode = true;
  tap('.resource-email');
  jobeditPage.modals.emailWebFormModal();
  // One alert comes from the document's button and one from the web forms, both with the same
  // words.
  expect(alert.mock.calls).toEqual(
    Array(2).fill(['You are in offline mode, you cannot send emails.']),
  );
  quillavenState.offlineMode = false;

  tap('.resource-email');
  await vi.waitFor(() => expect(openPopups()).toHaveLength(1));
  expect(field('Subject').textContent).toBe('Resource - Plan & view');
  tap('.emailpopup-go');
  await expect.poll(openPopups).toEqual([]);
  const [request] = await company.requests('resource', 'email');
  expect(request?.fields).toMatchObject({ id: '1', to: 'ann@acme.example', bcc: 'false' });
});
