/*
 * Follows a quote that is attached to a job, and checks that the diary, the job editor, the copy
 * on the device and the server agree on it after it is saved or converted. Each test begins with a
 * new company, where the quote is attached to the job on the server before the job is stored on
 * the device. Tests then tap through the popups as people would, reading whichever is on top, and
 * compare the outcome with what the server has.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { close } from '../../api/db/connection';
import { job as jobs } from '../../api/db/job';
import { storeJob } from '../../api/job/store-job';
import { accountsLists } from '../../api/network/catalogue/accounts';
import { jobCommands } from '../../api/network/catalogue/jobs';
import { schedulerCommands } from '../../api/network/catalogue/scheduler';
import { myNS, quillaven } from '../../namespace';
import { openPopups, pages } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import '../../shell/collapsible-sections';
import type { TestCompany } from '../../testing/company';
import { invoiceForm, tapInEditor } from '../../testing/invoice-form';
import { storePriceList } from '../../testing/price-list';
import { deviceWithForms, newCompany } from '../../testing/saved-forms';
import { calendarPage } from '../diary/calendarPage';
import { jobeditPage } from '../job/jobeditPage';
import { jobnewPage } from '../job-editor/jobnewPage';
import { invoiceEditPage } from './editor/invoiceEditPage';
import { invoiceviewPage } from './view/invoiceviewPage';

const JOB = 2101;
const QUOTE = 33;

let company: TestCompany;
const confirm = vi.spyOn(dialogs, 'confirm');

beforeAll(async () => {
  await deviceWithForms({});
  await storePriceList();
  quillaven.downloader = { isJobFormInQueue: () => true } as never;
  // Pages reach one another through window, as documentList does with invoiceEditPage, so those
  // that the taps lead to have to be there.
  Object.assign(window, {
    calendarPage,
    jobeditPage,
    jobnewPage,
    invoiceEditPage,
    invoiceviewPage,
    joblistPage: { open() {} },
  });
});
beforeEach(async () => {
  // A popup left open by the test before would be taken for the top one.
  for (const popup of openPopups()) popup.close();
  pages.open('home', '<div class="page"></div>');
  company = await newCompany();
  Object.assign(myNS.session, { flags: 1 });
  // The quote is attached first and the job fetched afterwards, so the stored job already carries
  // the quote when a test begins.
  await jobCommands.editJobAttachInvoice.promise(JOB, QUOTE);
  await storeJob((await jobCommands.fetchJob.promise(JOB)).job);
  // Calls made while setting up are forgotten here, so a test that expects no question counts its
  // own steps only.
  vi.clearAllMocks();
  confirm.mockResolvedValue(1);
});
afterAll(close);

/**
 * The popup opened last, or the whole document if there is none. Closing a popup therefore makes
 * title and tap look at what lay under it.
 */
const top = (): HTMLElement => openPopups().at(-1)?.element ?? document.body;
const title = (): string | undefined => top().querySelector('.title')?.textContent;
const titled = (name: string): Promise<void> => vi.waitFor(() => expect(title()).toBe(name));
/**
 * Does nothing if the element is missing; that shows only in the wait that follows.
 */
const tap = (selector: string): void => top().querySelector<HTMLElement>(selector)?.click();
const told = (): string =>
  document.querySelector('.job-invoiceNumber-li')?.textContent.trim() ?? '';

/** What the office has now: the job's document, and all that stand for the client of the quote. */
async function atOffice(): Promise<{ ofJob: unknown; numbers: string[] }> {
  // Asks the server and not the device, so a change that was merely shown or stored locally isn't
  // mistaken for a saved one.
  const { data } = await schedulerCommands.getJobDetails.promise('job', JOB);
  const [quotes, invoices] = await Promise.all([
    accountsLists.fetchQuotes.promise(0, 0, '', 'all'),
    accountsLists.fetchInvoices.promise(0, 0, '', 'all'),
  ]);
  const all = [...quotes.data, ...invoices.data].map(({ invoicenumber }) => invoicenumber);
  // Duplicates are dropped and the numbers sorted, so two snapshots are equal whatever the order
  // of the lists, while a document with a number of its own still shows.
  return { ofJob: data.invoiceNumber, numbers: [...new Set(all)].sort() };
}

async function openFromDiary(): Promise<void> {
  const { data } = await schedulerCommands.getJobDetails.promise('job', JOB);
  // The diary gets the job without its invoiceType, so the page has to learn in another way that
  // the number belongs to a quote.
  const { invoiceType, ...job } = data;
  await company.reply('scheduler', 'getJob', { body: { data: job } });
  await calendarPage.openCalendarPopup('job', JOB);
  tap('.calendar-job-invoice');
  await titled('Quote');
}

test('a quote stays one in the diary, also when the job doesn’t say what it has', async () => {
  // Taken before anything is opened: saving must leave both the job's number and the set of
  // numbers as they were.
  const before = await atOffice();
  await openFromDiary();
  tap('.invoice-view-edit');
  await vi.waitFor(() => expect(invoiceForm()).toBeTruthy());
  expect([title(), invoiceEditPage.type]).toEqual(['Quote', 'quote']);
  tapInEditor('.invoice-save');
  await vi.waitFor(() => expect(invoiceForm()).toBeUndefined());
  await titled('Quote');
  expect(await atOffice()).toEqual(before);
  expect(confirm).not.toHaveBeenCalled();
});

// In the second case the answer to the conversion is cut off, yet the office must have the invoice
// all the same, and the pages must go on with it.
test.each([
  ['', {}],
  [', also when the answer got lost', { cut: true }],
])('what lies under a converted quote goes on with the invoice%s', async (_when, reply) => {
  await company.reply('crm/invoice', 'quoteToInvoice', reply);
  await openFromDiary();
  tap('.invoice-view-edit');
  await vi.waitFor(() => expect(invoiceForm()).toBeTruthy());
  tapInEditor('.invoice-convert');
  await vi.waitFor(() => expect(invoiceEditPage.type).toBe('invoice'));
  // The new number is read from the server, since it isn't known beforehand; the popups below are
  // then held against it.
  const { ofJob: number } = await atOffice();
  expect(number).toMatch(/^INV/);
  await vi.waitFor(() => expect([title(), invoiceForm()?.isConnected]).toEqual(['Invoice', true]));
  // Closes the editor, then the view under it, which must have changed to the invoice too, and so
  // gets down to the diary popup.
  openPopups().at(-1)?.close();
  await vi.waitFor(() => expect(top().textContent).toContain(number));
  expect(title()).toBe('Invoice');
  openPopups().at(-1)?.close();
  expect(told()).toMatch(new RegExp(`^Invoice\\s*${number}$`));
  expect(await jobs.load.promise(JOB)).toMatchObject({ invoiceNumber: number });
});

test('a job that is saved after its quote was converted keeps the invoice', async () => {
  await calendarPage.openCalendarPopup('job', JOB);
  tap('.calendar-job-edit');
  await vi.waitFor(() => expect(top().querySelector('#form_newjob')).toBeTruthy());
  // The form may stand before its quote does, so the label is awaited before the button is tapped.
  await vi.waitFor(() =>
    expect(top().querySelector('#job_invoice_open')?.textContent).toBe('Open'),
  );
  tap('#job_invoice_open');
  await vi.waitFor(() => expect(invoiceForm()).toBeTruthy());
  tapInEditor('.invoice-convert');
  await vi.waitFor(() => expect(invoiceEditPage.type).toBe('invoice'));
  await vi.waitFor(() => expect(invoiceForm()?.isConnected).toBe(true));
  openPopups().at(-1)?.close();
  const { ofJob: number } = await atOffice();
  // The form under the editor must have chosen the invoice by now, since the save that follows
  // goes by this form and could otherwise put the quote back.
  const chosen = top().querySelector<HTMLOptionElement>('[name="invoiceID"] :checked');
  expect(chosen?.text).toBe(`#${number}`);
  await jobnewPage.save();
  expect(openPopups()).toEqual([]);
  expect((await atOffice()).ofJob).toBe(number);
  expect(await jobs.load.promise(JOB)).toMatchObject({ invoiceNumber: number });
});
