/*
 * Exercises the job popup of the diary from the outside: a test sets the reply of the server,
 * opens the popup, reads what the DOM shows and taps its buttons. The pages that a button leads to
 * are mocks on `window`, so a test sees what they were called with. The session, the mocks and any
 * open popups are shared, and are put back before each test. A reply has to be set before the
 * action that asks for it.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { close } from '../../../api/db/connection';
import { job as jobs } from '../../../api/db/job';
import { myNS } from '../../../namespace';
import { openPopups } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { beginSession, currentSession } from '../../../records/session';
import { userFlagBits } from '../../../records/shared-records';
import type { TestCompany } from '../../../testing/company';
import { deviceWithForms, newCompany, saveForm } from '../../../testing/saved-forms';
import { formloader } from '../../form-loader';
import { jobeditPage } from '../../job/jobeditPage';
import { calendarPage } from '../calendarPage';
import type { CalendarEvent, EventType } from '../protocol';
import { refreshForms } from './open';

const { PHONE_CALENDAR_EDIT_OWN: EDIT_OWN, PHONE_CALENDAR_EDIT_ALL: EDIT_ALL } = userFlagBits;

let company: TestCompany;
const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
/**
 * Answers 1 to every question, which lets archiving go ahead without anybody there to agree.
 */
const confirm = vi.spyOn(dialogs, 'confirm').mockResolvedValue(1);
const openJob = vi.fn();
const openInvoiceModal = vi.fn();
const openDocument = vi.fn();
const openEditor = vi.fn();

beforeAll(async () => {
  await deviceWithForms({ 9: { title: 'Report' }, 8: { title: 'Safety' } });
  const open = (): void => {};
  // The popup finds the other pages on `window`. The calendar and the job editor are the real
  // ones, the rest only record their calls.
  Object.assign(window, {
    calendarPage,
    jobeditPage,
    joblistPage: { open, openJob },
    invoiceEditPage: { open, openInvoiceModal },
    invoiceviewPage: { open, openModal: openDocument },
    jobnewPage: { open, openModal: openEditor },
  });
});
beforeEach(async () => {
  // A popup that an earlier test left open would be found by the same selector as the new one.
  for (const popup of openPopups()) popup.close();
  company = await newCompany();
  // With `flags` 1 everything is allowed, though no single right is set. A test of rights has to
  // put `flags` back to 0.
  Object.assign(myNS.session, { flags: 1, crmFlags: 0 });
  vi.clearAllMocks();
  // Clearing the mocks forgets their calls but keeps what they answer, so a rejection set in one
  // test would go on into the next.
  openJob.mockResolvedValue(undefined);
});
afterAll(close);

/**
 * User 31 is the one who is signed in, so this is an own job unless a test changes `assignedTo`.
 */
const job = { id: 2101, title: 'Tap', status: 2, assignedTo: 31, canComplete: true };

const popup = (): HTMLElement | null => document.querySelector('#popupCalendarJobDetails');
const control = (name: string): HTMLButtonElement =>
  popup()?.querySelector(`.calendar-job-${name}`) as HTMLButtonElement;

/**
 * Lays `data` over the plain job and has the server answer with it. The id stays 2101, whatever
 * the event type.
 */
async function show(data: object, eventType: EventType = 'job', options?: object): Promise<void> {
  await company.reply('scheduler', 'getJob', { body: { data: { ...job, ...data } } });
  await calendarPage.openCalendarPopup(eventType, 2101, options);
}

/**
 * Gives each visible row as "label: value". A row that is shown without a value ends in ": ",
 * while a hidden one is left out, so the tests can tell the two apart.
 */
const rows = (): string[] =>
  [...document.querySelectorAll<HTMLElement>('#popupCalendarJobDetails dl > div')]
    .filter((row) => row.checkVisibility())
    .map((row) => [...row.children].map(({ textContent }) => textContent).join(': '));

test('a job is told in words, without what it lacks', async () => {
  // An order number of "0" and a finishing date of 0 count as missing. A delivery phone by itself
  // brings no delivery rows, as there is no delivery location. User 99 has no known name and
  // appears by number, and "groups" isn't taken for a user.
  await show({
    dueDate: '2027-03-15 09:30:00',
    dateFinished: 0,
    orderNumber: '0',
    invoiceNumber: 'Q-7',
    invoiceType: '2',
    deliveryPhone: '0299',
    massDispatchList: { 31: 31, 99: 99, groups: {} },
  });
  // Polls because the names of people may come after the popup is there. The later checks in this
  // test can do without.
  await expect
    .poll(rows)
    .toEqual([
      'Job ID: 2101',
      'Title: Tap',
      'Status: Assigned',
      'Due Date: 15 Mar 2027 09:30am',
      'Assigned To: Sam Okafor (sam), 99',
      'Quote: Q-7',
    ]);
  // An empty dispatch list counts as none, so the job falls back to `assignedTo`.
  await show({ massDispatchList: {} });
  expect(rows()).toContain('Assigned To: You - Sam Okafor ( sam )');
  // The location brings all four delivery rows, even the blank ones. The site name has to keep its
  // "<b>" as text: read as markup, it would be missing from `textContent`.
  await show({ status: 7, assignedTo: -1, deliveryLocation: 'Dock', siteName: 'Yard <b>' });
  expect(rows()).toEqual([
    'Job ID: 2101',
    'Title: Tap',
    'Status: Dispatched',
    'Due Date: ',
    'Assigned To: Queued',
    'Site Name: Yard <b>',
    'Delivery Location: Dock',
    'Delivery Date: ',
    'Delivery Phone: ',
    'Delivery Notes: ',
  ]);
});

test('a job is shown before the names of people have come, and then tells who has it', async () => {
  beginSession();
  // The reply with the names is held back until `release`, so the popup must first show an empty
  // place for them and fill it in later.
  await company.reply('scheduler', 'getCompanyInfo', { held: true });
  await show({});
  expect(rows()).toContain('Assigned To: ');
  await company.release();
  await expect.poll(rows).toContain('Assigned To: You - Sam Okafor ( sam )');
});

// Each row gives the changes to the job, the circumstances and the buttons left to use, in the
// order of the page. Editing and archiving an own job takes the right to own jobs, and the right
// to all doesn't replace it. That right doesn't reach a queued job, assigned to -1. A recurring
// job offers only editing, even with status 4. The options can take away four buttons, but not the
// invoice.
test.each<
  [
    string,
    object,
    { flags?: number; rights?: number; type?: EventType; options?: object },
    string[],
  ]
>([
  ['everything', {}, {}, ['open', 'invoice', 'edit', 'complete', 'archive']],
  ['an own job without the right to it', {}, { rights: EDIT_ALL }, ['open', 'invoice', 'complete']],
  ['a queued job', { assignedTo: -1 }, { rights: EDIT_OWN }, ['open', 'invoice', 'complete']],
  ['a job that is done', { status: '4' }, {}, ['invoice', 'archive']],
  ['a recurring job', { status: '4' }, { type: 'maintenance', rights: EDIT_OWN }, ['edit']],
  [
    'a job to look at',
    {},
    { options: { canOpen: false, canEdit: false, canComplete: false, canArchive: false } },
    ['invoice'],
  ],
])('what people may do with %s', async (_what, data, { rights, type, options }, allowed) => {
  if (rights) Object.assign(myNS.session, { flags: 0, crmFlags: rights });
  // A row without a type passes undefined, for which `show` takes its default, "job".
  await show(data, type, options);
  // A button can be kept from people by hiding or by disabling it, and either counts here.
  const usable = [...(popup()?.querySelectorAll<HTMLButtonElement>('.foot button') ?? [])]
    .filter((button) => button.checkVisibility() && !button.disabled)
    .map(({ className }) => /calendar-job-(\w+)/.exec(className)?.[1]);
  expect(usable).toEqual(allowed);
});

test('an own job opens, that of another worker does not', async () => {
  // Worker 5 isn't the one signed in: the tap brings a message, the job list isn't called and the
  // popup stays.
  await show({ assignedTo: 5 });
  control('open').click();
  await vi.waitFor(() => expect(alert).toHaveBeenCalledOnce());
  expect([openJob.mock.calls, popup() === null]).toEqual([[], false]);

  // The popup closes even when the job list then fails to open the job, and the reason is shown.
  // That `openJob` was called once in all also proves that the first tap didn't reach it.
  openJob.mockRejectedValue('Gone.');
  await show({});
  control('open').click();
  await vi.waitFor(() => expect(alert).toHaveBeenLastCalledWith('Gone.', 'Error'));
  expect(openJob).toHaveBeenCalledExactlyOnceWith(2101, 'calendar');
  expect(popup()).toBeNull();
});

test('a new invoice takes over the price of the job; a quote that is there is shown', async () => {
  // An `invoiceID` of 0 means that there is none yet. The price comes as text, "$1,012.50", and
  // has to reach the invoice as the number 1012.5.
  await show({ value: '$1,012.50', crmid: 3, billingName: 'Acme', invoiceID: 0 });
  control('invoice').click();
  await vi.waitFor(() => expect(popup()).toBeNull());
  const [id, kind, from, values] = openInvoiceModal.mock.lastCall ?? [];
  expect([id, kind, from]).toEqual([0, 'invoice', 'job-view-modal-cal']);
  const line = { description: 'Tap', quantity: 1, unitamount: 1012.5 };
  expect(values).toMatchObject({ reference: 2101, clientid: 3, lineitems: { 0: line } });
  expect(jobeditPage.jobID).toBe(2101);

  // Type "2" makes document 44 a quote. It opens over the popup, which stays, unlike with a new
  // invoice.
  await show({ invoiceID: '44', invoiceType: '2' });
  control('invoice').click();
  await vi.waitFor(() =>
    expect(openDocument).toHaveBeenCalledExactlyOnceWith('44', 'quote', 'job-view-modal-cal'),
  );
  expect(popup()).not.toBeNull();
});

const onDevice = async (): Promise<number> => Object.keys(await jobs.list.promise(0)).length;

test('an archived job leaves the device once the office has let it go', async () => {
  // The job has to be on the device first, or its leaving couldn't be seen.
  await jobs.update.all(currentSession(), [{ ...job, deleted: 0 }]);
  await company.reply('job', 'delete', { error: 'Locked.' });
  await show({});
  control('archive').click();
  await vi.waitFor(() => expect(alert).toHaveBeenCalledExactlyOnceWith('Locked.', 'Error'));
  // After a refusal the job is still on the device and the popup still open, so people can try
  // again.
  expect([await onDevice(), popup() === null]).toEqual([1, false]);
  // The button is marked busy while the request runs. The second tap waits until that is over.
  await vi.waitFor(() => expect(control('archive').ariaBusy).toBeNull());
  control('archive').click();
  await expect.poll(onDevice).toBe(0);
  expect(popup()).toBeNull();
  expect(confirm.mock.lastCall?.[1]).toBe('Delete Job');
});

test('a job is completed from here once its forms are done', async () => {
  // The forms come as JSON text here. Form 9 is asked for and nothing was handed in, so completing
  // stops with a message.
  await show({ forms: '{"9":9}', submittedForms: [], safetyForms: [] });
  control('complete').click();
  await vi.waitFor(() => expect(alert.mock.lastCall?.[1]).toBe('Incomplete'));
  expect(popup()).not.toBeNull();

  await show({});
  control('complete').click();
  await vi.waitFor(() => expect(popup()).toBeNull());
  // One request after two taps: the tap on the job with an open form sent none.
  expect(await company.requests('job', 'close')).toHaveLength(1);
});

test('the editor gets the times of a series as the company has them', async () => {
  // 22:30 UTC on 14 March is 09:30 on 15 March on the company's clock, eleven hours ahead. The
  // editor must get the next date, not the start date of 1.
  const nextDate = Date.parse('2027-03-14T22:30Z') / 1000;
  await show({ startDate: 1, nextDate }, 'maintenance');
  control('edit').click();
  await vi.waitFor(() => expect(openEditor).toHaveBeenCalledOnce());
  const [id, data, mode, onSave] = openEditor.mock.lastCall ?? [];
  expect([id, mode, onSave]).toEqual([2101, 'maintenance', calendarPage.onSaveJobFromModal]);
  expect(data).toMatchObject({ jobID: 2101, startDate: '15 Mar 2027', startTime: '09:30 am' });
});

test('a tapped form opens as the device has it, else as it was handed in, else anew', async () => {
  const openSaved = vi.spyOn(formloader, 'show').mockResolvedValue();
  const openSubmitted = vi.spyOn(formloader, 'openSubmittedForm').mockRejectedValue({ msg: 'No.' });
  const event = { eventType: 'job', jobid: 2101 } as CalendarEvent;
  const tapForm = async (submittedForms: object[], formID: number): Promise<void> => {
    const data = { ...job, forms: { 9: 9 }, safetyForms: { 8: 8 }, submittedForms };
    await company.reply('scheduler', 'getJob', { body: { data } });
    // This event was never dispatched and so has no target, which means it isn't on a resize
    // handle. The call isn't awaited, hence the wait for the row.
    calendarPage.onClickJob(event, new Event('click'));
    const row = `.calendarjobedit-select-form[formid="${formID}"]`;
    await vi.waitFor(() => expect(popup()?.querySelector(row)).toBeTruthy());
    popup()?.querySelector<HTMLElement>(row)?.click();
  };
  const inPopup = { inPopup: true };
  await tapForm([], 9);
  // Form id 0 asks for a new form, as the device has none and none was handed in.
  await vi.waitFor(() => expect(openSaved).toHaveBeenLastCalledWith(0, '9', 2101, 0, inPopup));
  // Closed so that the next tap can't land on the row of the old popup.
  openPopups()[0]?.close();
  await tapForm([{ id: 40022, formID: 9 }], 9);
  await vi.waitFor(() => expect(openSubmitted).toHaveBeenLastCalledWith('40022', inPopup));
  await vi.waitFor(() => expect(alert).toHaveBeenLastCalledWith('No.', 'Error'));
  openPopups()[0]?.close();
  // The same submission is still in the reply, but the form saved on the device goes before it.
  const { id } = await saveForm(9, { 'data.json': '{}' }, { jobID: 2101 });
  await tapForm([{ id: 40022, formID: 9 }], 9);
  await vi.waitFor(() => expect(openSaved.mock.lastCall?.slice(0, 3)).toEqual([id, 9, 2101]));
});

test('a form that has been closed over the job tells how far it is', async () => {
  const forms = { forms: { 8: 8 }, safetyForms: {}, submittedForms: [] as object[] };
  const status = (): string | undefined =>
    popup()?.querySelector('.job-status')?.textContent ?? undefined;
  await show(forms);
  await expect.poll(status).toBe('Not Started');
  const data = { ...job, ...forms, submittedForms: [{ id: 40023, formID: 8 }] };
  // The new reply must be in place before the refresh, which asks for the job again while the
  // popup stays open.
  await company.reply('scheduler', 'getJob', { body: { data } });
  await refreshForms();
  expect(status()).toBe('Submitted');
});

// No data, an empty list and null all count as a job that isn't there: one message, and no popup.
test.each([{ data: null }, { data: [] }, {}])(
  'people hear when a job comes as %j',
  async (body) => {
    await company.reply('scheduler', 'getJob', { body });
    await calendarPage.openCalendarPopup('job', 2101);
    expect([alert.mock.calls, popup()]).toEqual([
      [['This job couldn’t be loaded. It may have been deleted.']],
      null,
    ]);
  },
);

test('a tap on the handle of an event opens nothing', async () => {
  const handle = Object.assign(document.createElement('i'), { className: 'fc-event-resizer' });
  const tap = new Event('click');
  // Dispatching gives the event its target, which it keeps afterwards. `isOnResizeHandle` goes by
  // that target.
  handle.dispatchEvent(tap);
  calendarPage.onClickJob({ eventType: 'job', jobid: 1 } as CalendarEvent, tap);
  expect(await company.requests('scheduler', 'getJob')).toEqual([]);
});
