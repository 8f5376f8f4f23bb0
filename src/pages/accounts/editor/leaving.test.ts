/*
 * Tests what becomes of a document when people save it, leave it, convert it or write it for a
 * job. The real editor runs against a simulated company: `company.reply` sets the next answer,
 * `company.requests` tells what was sent, and a held answer waits for `company.release`. The
 * screens around the editor only note how they are called, in the shared list `calls`. A typical
 * test opens the editor, taps one of its buttons and waits until calls, alerts or requests are as
 * expected. The later tests follow the link between a document and its job, and the note on the
 * device that outlives a failed link.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { close } from '../../../api/db/connection';
import { job as jobs } from '../../../api/db/job';
import { exists, writeFile } from '../../../api/file-tree/data-files';
import { accountingConnection } from '../../../api/network/catalogue/accounting-connection';
import { OUTCOME_UNKNOWN } from '../../../api/network/gateway';
import { myNS, quillavenState } from '../../../namespace';
import { GLOBAL_TOAST, openPopups, pages } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { beginSession } from '../../../records/session';
import { MAY_BE_THERE } from '../../../shell/send-once';
import { allHeard } from '../../../testing/all-heard';
import { sampleCompany, type TestCompany } from '../../../testing/company';
import { freshDevice } from '../../../testing/device';
import { enter, fieldValues, invoiceForm, tapInEditor } from '../../../testing/invoice-form';
import { storePriceList } from '../../../testing/price-list';
import type { BackPage } from '../way-back';
import { invoiceEditPage } from './invoiceEditPage';

const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
const toast = vi.spyOn(GLOBAL_TOAST, 'show');
const connect = vi.spyOn(accountingConnection.auth, 'xero').mockResolvedValue();
// 1 is the first button, so questions are answered with yes unless a test sets another answer.
vi.spyOn(dialogs, 'confirm').mockResolvedValue(1);

/** The screens around the editor. Each call is noted by its name. */
const calls: unknown[][] = [];
/**
 * Gives an object with one method that notes its call. Spread together, several of them make one
 * screen: `selectInvoice(35)` on `jobnewPage` adds `['jobnewPage', 'selectInvoice', 35]` to the
 * list.
 */
const noted = (page: string, method = 'open') => ({
  [method]: (...given: unknown[]): void => void calls.push([page, method, ...given]),
});
/**
 * The editor finds this same object throughout, so a test acts as if another job were open by
 * changing `job` and `jobID` on it.
 */
const jobeditPage = {
  job: { invoiceID: 0 as number | string },
  jobID: 40,
  ...noted('jobeditPage'),
  ...noted('jobeditPage', 'loadInvoiceDetails'),
};

let company: TestCompany;

beforeAll(async () => {
  freshDevice();
  Object.assign(myNS.session, { companyID: 4120, userID: 31, flags: 1 });
  await storePriceList();
  const lists = 'clientlistPage quotelistPage expenselistPage invoicelistPage leadlistPage';
  for (const name of `${lists} leadnewPage dashboardPage`.split(' ')) {
    Object.assign(window, { [name]: noted(name) });
  }
  Object.assign(window, {
    jobeditPage,
    invoiceEditPage,
    clientviewPage: {
      id: 7,
      viewData: { details: {} },
      // Isn't noted, so that a call of it can't disturb the comparison of `calls`.
      open() {},
      ...noted('clientviewPage', 'returnFromOtherView'),
    },
    calendarPage: { ...noted('calendarPage', 'openCalendarPopup'), open() {} },
    jobnewPage: {
      jobData: {},
      ...noted('jobnewPage'),
      ...noted('jobnewPage', 'selectInvoice'),
      ...noted('jobnewPage', 'onSaveInvoiceTemplate'),
    },
    invoiceviewPage: {
      id: 5,
      type: 'quote',
      backpage: 'quotelist',
      ...noted('invoiceviewPage'),
      ...noted('invoiceviewPage', 'openModal'),
    },
  });
});
beforeEach(async () => {
  company = await sampleCompany();
  pages.open('home', '<div class="page"></div>');
  // Emptied in place, because the noted methods go on adding to this very array.
  calls.length = 0;
  jobeditPage.job = { invoiceID: 0 };
  // Forgets the calls of the mocks but keeps the answers they were given above.
  vi.clearAllMocks();
});
// A popup left open would be counted by `openPopups()` in the next test.
afterEach(() => {
  for (const popup of openPopups()) popup.close();
});
afterAll(close);

/**
 * Two at 45 make the amount of 90 that the tests of linking expect.
 */
const line = {
  id: 0,
  itemid: 0,
  description: 'Tap',
  quantity: 2,
  unitamount: 45,
  taxtype: 'OUTPUT',
};
const values = { clientid: 701, billingname: 'Acme', lineitems: { 0: line } };
/**
 * Compares the whole list, order included. It is content with the first match, so a call that
 * comes later goes unnoticed.
 */
const heard = (...expected: unknown[][]): Promise<void> =>
  vi.waitFor(() => expect(calls).toEqual(expected));
/**
 * The document travels as JSON text in the field `data`. Parsing keeps the order of its fields,
 * which the first test checks.
 */
const posted = async (): Promise<Record<string, unknown>[]> =>
  (await company.requests('crm/invoice', 'edit')).map(({ fields }) =>
    JSON.parse(String(fields.data)),
  );

test('the server gets the fields by their names, in their order', async () => {
  const signatures = { 4: { data: '[]', name: 'Ann', date: '5th Mar 2024' } };
  const summary = '<p class="ql-align-center">Hi<br/><a href="https://a.example">there</a></p>';
  const body = {
    id: 33,
    type: 2,
    summary,
    terms: '<i onclick="x()">Net</i>',
    signatures,
    ...values,
  };
  await company.reply('crm/invoice', 'load', { body });
  await invoiceEditPage.open(33, 'quote', 'quotelist');
  tapInEditor('.invoice-save');
  await heard(['quotelistPage', 'open'], ['invoiceviewPage', 'open', 33, 'quote', 'quotelist']);
  expect(toast).toHaveBeenCalledExactlyOnceWith('Quote saved');
  const [written = {}] = await posted();
  // Joined into one text because a comparison of objects wouldn't notice a changed order.
  expect(Object.keys(written).join(' ')).toBe(
    'id leadID clientid date dueDate invoiceNumber referenceNumber addressTo quoteTitle pdfNotes status currency taxType line signatures quoteSummary quoteTerms invoiceType',
  );
  const { 0: sent = {} } = written.line as Record<string, object>;
  // The stored line has neither an account nor a discount; it is sent with 200 and 0 all the same.
  expect(Object.entries(sent).map((entry) => entry.join('='))).toEqual([
    'id=0',
    'item=0',
    'itemCode=0',
    'itemFull=',
    'description=Tap',
    'quantity=2',
    'unitAmount=45',
    'discount=0',
    'account=200',
    'tax=OUTPUT',
  ]);
  // The id was a number when loaded and comes back as text, while the summary keeps its class and
  // link to the letter.
  expect(written).toMatchObject({ id: '33', signatures, quoteSummary: summary });
  // The `onclick` of the stored terms must be gone, with the tag and its text still there.
  expect(written.quoteTerms).toBe('<i>Net</i>');
});

test.each([
  ['clientid', '', ['Please select a customer.']],
  ['line[0][quantity]', '0', ['Please ensure all quantities are a positive value.', 'Error']],
  ['line[0][quantity]', '', ['Please ensure all quantities are a positive value.', 'Error']],
  ['line[0][account]', 'none', ['Please ensure all accounts have been chosen.', 'Error']],
  ['line[0][tax]', 'none', ['Please ensure all tax rates have been specified.', 'Error']],
])('nothing is sent when %s is "%s"', async (field, value, told) => {
  // The second line has a quantity of -1 in every case, and still the one alert has to be about
  // the field that the case changes.
  const lineitems = { 0: line, 1: { ...line, quantity: -1 } };
  await invoiceEditPage.open(0, 'invoice', '', { ...values, lineitems });
  enter(field, value);
  tapInEditor('.invoice-save');
  await vi.waitFor(() => expect(alert.mock.calls).toEqual([told]));
  // Asked only after the alert, when the attempt is over. Earlier, the list could be empty merely
  // because nothing had been sent yet.
  expect(await posted()).toEqual([]);
});

// Every object inherits a `constructor`. `isOver` looks at own keys only, so this name isn't
// mistaken for a way and ends at the dashboard, as the empty one does.
test.each([
  ['clientlist', ['clientlistPage', 'open']],
  ['expenselist', ['expenselistPage', 'open']],
  ['invoicelist', ['invoicelistPage', 'open']],
  ['leadlist', ['leadlistPage', 'open']],
  ['leadview', ['leadnewPage', 'open', 1302]],
  ['clientview', ['clientviewPage', 'returnFromOtherView']],
  ['invoice-modal-view', ['invoiceviewPage', 'openModal', 5, 'quote', 'quotelist']],
  ['invoiceview', ['invoiceviewPage', 'open', 0, 'invoice', 'quotelist']],
  ['', ['dashboardPage', 'open']],
  ['constructor', ['dashboardPage', 'open']],
])('from "%s" the way back leads there', async (backpage, way) => {
  // The document is new and comes from lead 1302. Hence the id 0 in the row of `invoiceview`, and
  // 1302, which `backButton` takes from `data.leadid`, in that of `leadview`.
  await invoiceEditPage.openFromLead(1302, 'invoice', backpage as BackPage);
  invoiceEditPage.backButton();
  // Only the first call counts here; others may follow.
  await vi.waitFor(() => expect(calls[0]).toEqual(way));
});

test('a refused document keeps the ids that it was given, and a further try changes it', async () => {
  const refusal = {
    invoiceID: 90,
    invoiceNumber: 'INV-90',
    lineIDS: { l0: 901 },
    info: 'Closed month.',
  };
  await company.reply('crm/invoice', 'edit', { error: refusal });
  // This answer names the line `0` where the first one says `l0`. Both have to reach the same
  // field, which holds 901 at first and 902 in the end.
  await company.reply('crm/invoice', 'edit', {
    error: { ...refusal, lineIDS: { 0: 902 }, code: 401 },
  });
  await invoiceEditPage.open(0, 'invoice', 'invoicelist', values);
  // The second tap comes while the first save is under way and must send nothing: one request is
  // counted below, and the second answer is still unused.
  tapInEditor('.invoice-save');
  tapInEditor('.invoice-save');
  await vi.waitFor(() => expect(alert.mock.calls).toEqual([['Closed month.']]));
  expect(fieldValues('id', 'invoiceNumber', 'line[0][id]')).toEqual(['90', 'INV-90', '901']);
  expect(await posted()).toHaveLength(1);
  tapInEditor('.invoice-save');
  // The code 401 leads to signing in with the accounting service and a toast, not to another
  // alert.
  await vi.waitFor(() => expect(connect).toHaveBeenCalledExactlyOnceWith(undefined));
  expect(toast).toHaveBeenLastCalledWith('There was a problem authenticating with Xero.');
  expect(fieldValues('line[0][id]')).toEqual(['902']);
  // After neither refusal do people leave the editor.
  expect(calls).toEqual([]);
});

test('who leaves before the answer hears of a refusal, and stays where they are after a success', async () => {
  // The first round is refused and the second succeeds. Both answers are held until people have
  // left the page.
  for (const reply of [{ error: { invoiceID: 90, info: 'Closed month.' } }, {}]) {
    await company.reply('crm/invoice', 'edit', { ...reply, held: true });
    await invoiceEditPage.open(0, 'invoice', 'invoicelist', values);
    // The requests of the first round are still listed in the second, so the test waits for one
    // more than before.
    const before = (await posted()).length;
    tapInEditor('.invoice-save');
    await vi.waitUntil(async () => (await posted()).length > before);
    pages.open('home', '<div class="page"></div>');
    await company.release();
    // The mocks aren't cleared between the rounds: in the second one this still sees the alert of
    // the first, and a success must not add to it.
    await vi.waitFor(() => expect(alert.mock.calls).toEqual([['Closed month.']]));
  }
  await vi.waitFor(() => expect(toast).toHaveBeenCalledExactlyOnceWith('Invoice saved'));
  await allHeard();
  expect(calls).toEqual([]);
});

// `begin` opens the editor, `again` has it opened once more after the answer got lost, and `told`
// is the number of calls that the screens have received in the end.
test.each<[string, begin: () => Promise<unknown>, again?: boolean, told?: number]>([
  ['a new document', () => invoiceEditPage.open(0, 'quote', 'quotelist', values)],
  ['a known one with a new line', () => invoiceEditPage.open(33, 'quote', 'quotelist')],
  [
    "a job's new document, also begun anew,",
    () => invoiceEditPage.openInvoiceModal(0, 'invoice', 'job-view-modal-cal', values),
    true,
  ],
  [
    "one from a job's editor, also begun anew,",
    () => invoiceEditPage.openInvoiceModal(0, 'invoice', 'job-modal', values),
    true,
    1,
  ],
])(
  '%s whose answer got lost is sent again only when people say so',
  async (_what, begin, again, told = 2) => {
    // Holds for the first question only: people say no, and at the next tap the usual yes applies.
    const confirm = vi.mocked(dialogs.confirm).mockResolvedValueOnce(2);
    await company.reply('crm/invoice', 'load', { body: { id: 33, type: 2, ...values } });
    await begin();
    // The request arrives but its answer doesn't, so the editor can't know whether the document
    // exists.
    await company.reply('crm/invoice', 'edit', { cut: true });
    tapInEditor('.invoice-save');
    await vi.waitFor(() => expect(alert.mock.calls).toEqual([[OUTCOME_UNKNOWN]]));
    await allHeard();
    // The doubt has to outlast the form: the same document begun anew must raise the question too.
    if (again) await begin();
    tapInEditor('.invoice-save');
    await vi.waitFor(() =>
      expect(confirm.mock.calls.map(([text]) => text)).toEqual([MAY_BE_THERE]),
    );
    await allHeard();
    // After the no, the form is still there and only the first request has been sent.
    expect([invoiceForm().isConnected, (await posted()).length]).toEqual([true, 1]);
    tapInEditor('.invoice-save');
    await vi.waitFor(() => expect(calls).toHaveLength(told));
    // The one alert is that of the lost answer. The two requests are the lost one and the one
    // people agreed to.
    expect([alert.mock.calls.length, (await posted()).length]).toEqual([1, 2]);
  },
);

test('the job editor gets the document, or the template, of which the server hears nothing', async () => {
  // A template may go without a client, so the demand to select a customer mustn't stop it.
  await invoiceEditPage.openInvoiceModal(0, 'invoice-template', 'job-modal', {
    ...values,
    clientid: 0,
  });
  tapInEditor('.invoice-save');
  await vi.waitFor(() => expect(calls).toHaveLength(1));
  expect(calls[0]?.slice(0, 2)).toEqual(['jobnewPage', 'onSaveInvoiceTemplate']);
  expect(calls[0]?.[2]).toMatchObject({ currency: 'AUD', line: { 0: { description: 'Tap' } } });
  expect([openPopups(), await posted()]).toEqual([[], []]);

  // Emptied by hand, since `heard` compares the list from its beginning.
  calls.length = 0;
  await invoiceEditPage.openInvoiceModal(0, 'quote', 'job-modal', values);
  tapInEditor('.invoice-save');
  await heard(['jobnewPage', 'selectInvoice', 35, 'QU-00035']);
  expect(openPopups()).toEqual([]);
});

/**
 * What the device has stored of job 40: id, number, amount and paid amount of its document, or an
 * empty list without a row.
 */
const storedJob = async (): Promise<unknown[]> => {
  const row = await jobs.load.promise(40);
  return row ? [row.invoiceID, row.invoiceNumber, row.invoiceAmount, row.invoiceAmountPaid] : [];
};
/**
 * Counts requests as soon as they are sent, so one whose answer is held is included.
 */
const attached = async (): Promise<number> =>
  (await company.requests('job', 'attachInvoice')).length;
const reload = ['jobeditPage', 'loadInvoiceDetails'];

test("a job's new document is linked to it, here and at the office", async () => {
  await jobs.update.promise({ id: 40, title: 'Tap', assignedTo: 31, deleted: 0 });
  await invoiceEditPage.openInvoiceModal(0, 'invoice', 'job-view-modal-cal', {
    ...values,
    taxtype: 0,
  });
  tapInEditor('.invoice-save');
  // The first call comes when `linkToJob` shows the new id, before the office has answered. The
  // diary is opened last, after the device's row was written, so the row can be read right away.
  await vi.waitFor(() => expect(calls).toHaveLength(2));
  expect(await posted()).toHaveLength(1);
  expect([calls[0], calls[1]?.slice(0, 4)]).toEqual([
    reload,
    ['calendarPage', 'openCalendarPopup', 'job', 40],
  ]);
  expect([await storedJob(), jobeditPage.job.invoiceID]).toEqual([[35, 'INV-00035', 90, 0], 35]);
  expect([await attached(), openPopups()]).toEqual([1, []]);

  // The job has its document by now, so saving it again asks for no second link. Only the amount
  // changes: 1 × 45 makes 45.
  await invoiceEditPage.openInvoiceModal(35, 'invoice', 'job-view-modal', {});
  enter('line[0][quantity]', '1');
  tapInEditor('.invoice-save');
  await vi.waitFor(async () => expect((await storedJob())[2]).toBe(45));
  expect(await attached()).toBe(1);
});

test('a document whose answer comes late is linked to its own job, whatever people have open by then', async () => {
  for (const id of [40, 41]) {
    await jobs.update.promise({ id, title: 'Tap', assignedTo: 31, deleted: 0, invoiceID: 0 });
  }
  await company.reply('crm/invoice', 'edit', { held: true });
  await invoiceEditPage.openInvoiceModal(0, 'invoice', 'job-view-modal', values);
  tapInEditor('.invoice-save');
  await vi.waitFor(async () => expect(await posted()).toHaveLength(1));
  openPopups()[0]?.close();
  // Job 41 is opened while the answer for job 40 is still out, and the editor is opened for it as
  // well.
  Object.assign(jobeditPage, { job: { invoiceID: 0 }, jobID: 41 });
  await invoiceEditPage.openInvoiceModal(0, 'invoice', 'job-view-modal', values);
  await company.release();
  await vi.waitFor(async () => expect(await attached()).toBe(1));
  await allHeard();
  const [link] = await company.requests('job', 'attachInvoice');
  expect(link?.fields).toMatchObject({ id: '40', invoiceID: '35' });
  // The ids differ, so `linkToJob` writes to the job it was given when people saved. The open one
  // keeps its 0.
  expect([(await storedJob())[0], jobeditPage.job.invoiceID]).toEqual([35, 0]);
  // The editor that was opened for job 41 mustn't be closed by the late answer.
  expect(openPopups()).toHaveLength(1);
  // `beforeEach` renews the job but not its id, which later tests need to be 40.
  jobeditPage.jobID = 40;
});

/** What the device and the open job have before anything is linked. */
const without = [[0, '', 0, 0], 0];
/**
 * `noteOf` makes the name from the company, 4120, and the job, 40.
 */
const noteOfJob = (): Promise<File | undefined> => exists('misc', 'unlinked-4120-40.json');

/** Whoever begins another document gets the one that there is. */
async function takeWritten(): Promise<void> {
  await invoiceEditPage.openInvoiceModal(0, 'invoice', 'job-view-modal', values);
  // The yes links the written document instead of opening the editor, so there is no popup, and
  // the one request is still the earlier one.
  expect([openPopups(), await posted()]).toEqual([[], [expect.anything()]]);
  expect([await storedJob(), jobeditPage.job.invoiceID]).toEqual([[35, 'INV-00035', 90, 0], 35]);
  expect(dialogs.confirm).toHaveBeenCalledOnce();
  // The note goes only when the device's row has the document.
  expect(await noteOfJob()).toBeUndefined();
}

// A refusal by the office is told in its own words. For other failures `linkToJob` adds that the
// document is saved and where to choose it.
test.each([
  ['a refusal', { error: 'The job is closed.' }, 'The job is closed.'],
  [
    'a broken line',
    { status: 502, html: '<h1>Bad gateway</h1>' },
    expect.stringContaining('INV-00035 is saved'),
  ],
])(
  'after %s a job gets the document that it should have, and no second one',
  async (_what, reply, told) => {
    await jobs.update.promise({ id: 40, title: 'Tap', assignedTo: 31, deleted: 0 });
    await company.reply('job', 'attachInvoice', reply);
    await invoiceEditPage.openInvoiceModal(0, 'invoice', 'job-view-modal', values);
    tapInEditor('.invoice-save');
    // The first reload shows the new document, the second takes it back after the failure.
    await heard(reload, reload);
    await vi.waitFor(() => expect(alert.mock.calls).toEqual([[told, 'Error']]));
    expect([await storedJob(), jobeditPage.job.invoiceID]).toEqual(without);
    // The failing answer is used up by now, so this time the link succeeds.
    await takeWritten();
  },
);

test.each([
  ['the app was ended before the office had answered', false],
  ['somebody signed out at once', true],
])('so does a job when %s', async (_what, isSignedOut) => {
  await jobs.update.promise({ id: 40, title: 'Tap', assignedTo: 31, deleted: 0 });
  // The session changes at the very moment the toast tells of the save. The note has to be there
  // even so, or nothing would remember the document.
  if (isSignedOut) toast.mockImplementationOnce(() => void beginSession());
  else await company.reply('job', 'attachInvoice', { held: true });
  await invoiceEditPage.openInvoiceModal(0, 'invoice', 'job-view-modal', values);
  tapInEditor('.invoice-save');
  if (isSignedOut) await vi.waitFor(() => expect(toast).toHaveBeenCalled());
  else await vi.waitFor(async () => expect(await attached()).toBe(1));
  const note = { invoiceID: 35, invoiceNumber: 'INV-00035', amount: 90, paid: 0 };
  // Without a note, '0' is parsed and the comparison fails, which tells more than an error from
  // `JSON.parse`.
  expect(JSON.parse((await (await noteOfJob())?.text()) ?? '0')).toEqual(note);
  expect((await storedJob())[0]).toBe(0);
  // Nothing else is left of it when people are back from their holidays.
  localStorage.clear();
  // As after a fresh start: nothing is open, and the job knows of no document.
  for (const popup of openPopups()) popup.close();
  jobeditPage.job = { invoiceID: 0 };
  // Thirty days on, the note must still count; it has no date that could make it lapse.
  const clock = vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 30 * 86_400_000);
  await takeWritten();
  // `vi.clearAllMocks` wouldn't bring back the real clock for the tests that follow.
  clock.mockRestore();
  // Lets the held answer go and waits for its effects, so that they don't reach into the next
  // test.
  await company.release();
  await allHeard();
});

/** The office refuses the document, and has given it a number all the same. */
async function writeRefused(backpage: 'job-view-modal' | 'job-modal'): Promise<void> {
  const refusal = { invoiceID: 35, invoiceNumber: 'INV-00035', info: 'Closed month.' };
  await company.reply('crm/invoice', 'edit', { error: refusal });
  await invoiceEditPage.openInvoiceModal(0, 'invoice', backpage, values);
  tapInEditor('.invoice-save');
  await vi.waitFor(() => expect(alert.mock.calls).toEqual([['Closed month.']]));
}

test("a job's document that was refused, but has its number, is offered to whoever begins anew", async () => {
  await writeRefused('job-view-modal');
  await invoiceEditPage.openInvoiceModal(0, 'invoice', 'job-view-modal', values);
  // The question is answered with yes, so the job has 35 and no editor opens. That takes a note
  // written in spite of the refusal.
  expect([openPopups(), jobeditPage.job.invoiceID]).toEqual([[], 35]);
});

test("a job's editor has chosen the document that was refused, but has its number", async () => {
  await writeRefused('job-modal');
  // The same call as after a success, so the job's editor can go on with the document that the
  // office has numbered.
  expect(calls).toEqual([['jobnewPage', 'selectInvoice', 35, 'INV-00035']]);
});

test('a job that is read anew while its document is linked has it all the same', async () => {
  await company.reply('job', 'attachInvoice', { held: true });
  await invoiceEditPage.openInvoiceModal(0, 'invoice', 'job-view-modal', values);
  tapInEditor('.invoice-save');
  await vi.waitFor(async () => expect(await attached()).toBe(1));
  // A new object, as when the job is read again: the id that was shown on the old one is lost.
  // `linkToJob` looks once more after the answer and sets 35 again.
  jobeditPage.job = { invoiceID: 0 };
  await company.release();
  await vi.waitFor(() => expect(jobeditPage.job.invoiceID).toBe(35));
});

// A converted quote opens as invoice 35. A refused one opens again as the quote 33, after an
// alert.
test.each([
  [undefined, 'invoice', 'Invoice', 35],
  ['It has expired.', 'quote', 'Quote', 33],
])(
  "a job's quote is converted; after the refusal %s it opens as %s",
  async (error, word, title, id) => {
    const body = { id: 33, type: 2, ...values };
    await company.reply('crm/invoice', 'load', { body });
    if (error) await company.reply('crm/invoice', 'quoteToInvoice', { error });
    await invoiceEditPage.openInvoiceModal(33, 'quote', 'job-view-modal', {});
    tapInEditor('.invoice-convert');
    // Kept to tell the two popups apart: this form has to go before the one that replaces it is
    // looked for.
    const old = invoiceForm();
    await vi.waitFor(() => expect(old.isConnected).toBe(false));
    await vi.waitFor(() => expect(invoiceForm()).toBeTruthy());
    expect(openPopups().at(-1)?.element.querySelector('.title')?.textContent).toBe(title);
    // Compared as text, so it doesn't matter whether the id is a number or a string.
    expect([invoiceEditPage.type, String(invoiceEditPage.id)]).toEqual([word, String(id)]);
    expect(alert.mock.calls).toEqual(error ? [[error, 'Error']] : []);
    expect(Object.keys((await posted())[0] ?? {})).not.toContain('quoteSummary');
    const [request] = await company.requests('crm/invoice', 'quoteToInvoice');
    expect(request?.fields.extra).toEqual({ jobID: '40' });
  },
);

test('nobody is asked about a document off line, or about one that the job has had since', async () => {
  await jobs.update.promise({ id: 40, title: 'Tap', assignedTo: 31, deleted: 0 });
  const note = { invoiceID: 35, invoiceNumber: 'INV-00035', amount: 90, paid: 0 };
  // With this note there would be a question to ask. Only so does its absence off line prove
  // something.
  await writeFile('misc', 'unlinked-4120-40.json', JSON.stringify(note));
  quillavenState.offlineMode = true;
  await invoiceEditPage.openInvoiceModal(0, 'invoice', 'job-view-modal', values);
  // Set back before anything is checked, so that a failure here doesn't leave later tests off
  // line.
  quillavenState.offlineMode = false;
  expect(alert.mock.calls).toEqual([
    ['Unable to create Invoices in offline mode.', 'Offline Mode'],
  ]);
  expect(dialogs.confirm).not.toHaveBeenCalled();
  // People have chosen it in the job's editor, and change it now.
  jobeditPage.job = { invoiceID: 35 };
  const body = { id: 35, type: 0, ...values };
  await company.reply('crm/invoice', 'load', { body });
  await invoiceEditPage.openInvoiceModal(35, 'invoice', 'job-view-modal');
  tapInEditor('.invoice-save');
  // The job has its document already, so no link is needed; the save updates the device's row, and
  // with that the note is deleted.
  await vi.waitFor(async () => expect(await noteOfJob()).toBeUndefined());
});

test('a quote converted on its page is shown as an invoice', async () => {
  await company.reply('crm/invoice', 'load', { body: { id: 33, type: 2, ...values } });
  await invoiceEditPage.open(33, 'quote', 'quotelist');
  tapInEditor('.invoice-convert');
  // The view gets the id of the new invoice, 35, and still the way back that the quote was opened
  // with.
  await heard(['invoiceviewPage', 'open', 35, 'invoice', 'quotelist']);
});

test('whoever closes the editor while a quote is converted stays where they are', async () => {
  await company.reply('crm/invoice', 'load', { body: { id: 33, type: 2, ...values } });
  await company.reply('crm/invoice', 'quoteToInvoice', { body: { id: 35 }, held: true });
  await invoiceEditPage.openInvoiceModal(33, 'quote', 'job-view-modal', {});
  tapInEditor('.invoice-convert');
  // The popup may be closed only when the request is out; otherwise the test wouldn't cover an
  // answer that comes too late.
  await vi.waitFor(async () =>
    expect(await company.requests('crm/invoice', 'quoteToInvoice')).toHaveLength(1),
  );
  openPopups()[0]?.close();
  await company.release();
  await allHeard();
  // The late answer brings the invoice 35, but no editor may open for it.
  expect(openPopups()).toEqual([]);
});
