/*
 * Drives the job editor as people would, by setting fields of its form and calling its page
 * methods, then checks what the form shows, what the company received and what the device has
 * stored. Answers are queued with the company before a save and used up by the requests that
 * follow; sent() reads those requests back as payloads. Clients, job types and form definitions
 * are stored once for the whole run, while the company, the open page and the recorded mock calls
 * are new for each test. A test that changes stored rows, global state or a mock's lasting
 * behaviour therefore has to set it back itself.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { close, promiseExecuteQuery } from '../../api/db/connection';
import { access } from '../../api/db/form/catalogue';
import { job } from '../../api/db/job';
import { jobType } from '../../api/db/job-type';
import { dataFiles } from '../../api/file-tree/data-files';
import { paths } from '../../api/file-tree/paths';
import { storedAnswers } from '../../api/job/form-answers';
import { OUTCOME_UNKNOWN } from '../../api/network/gateway';
import { myNS, quillaven, quillavenState } from '../../namespace';
import { closePopup, openPopups, pages } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { currentSession } from '../../records/session';
import { recordPickers } from '../../shell/record-pickers';
import { allHeard } from '../../testing/all-heard';
import { storeClientTables } from '../../testing/client-tables';
import type { TestCompany } from '../../testing/company';
import { deviceWithForms, newCompany } from '../../testing/saved-forms';
import { jobnewPage } from './jobnewPage';

type Fields = Record<string, unknown>;

/**
 * Resolves at once, so a save that reports something doesn't wait for a tap; its calls are the
 * record of what people were told.
 */
const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
/**
 * The editor reaches the neighbouring pages through window, where beforeAll puts these three
 * objects, so their calls show where it went next.
 */
const leadlistPage = { open: vi.fn(), fetchLeads: vi.fn(), openModalPicker: vi.fn() };
const joblistPage = {
  open: vi.fn(),
  openJob: vi.fn(async () => {}),
  OnJobSyncedCallback: vi.fn(),
};
const invoiceEditPage = { openInvoiceModal: vi.fn() };

let company: TestCompany;

const element = (id: number, objecttype: string, name: string): object => ({
  id,
  name,
  objecttype,
  content: { visible: 1 },
});
/**
 * Forms 7, 8 and 9 all get this definition. The ids are the keys under which answers are sent: 2
 * is the job number, 3 the client and 5 the mobile number. No element has id 4, which a later test
 * uses for an answer that the definition doesn't know.
 */
const definition = {
  header: [
    {
      subheader: [
        {
          ...element(1, 'formSubheader', 'top'),
          question: [
            element(2, 'formText', 'Job Number'),
            element(3, 'formCRM', 'client'),
            element(5, 'formText', 'Mobile'),
          ],
        },
      ],
    },
  ],
};

beforeAll(async () => {
  await deviceWithForms({
    7: { title: 'Site report' },
    8: { title: 'Hand-over' },
    9: { title: 'Safety check', safetyFirst: 1 },
    10: { title: 'Survey', isWeb: 1 },
  });
  const { PHONE_LEADS, PHONE_CONTACTS, PHONE_ACCOUNTS_INVOICES } = myNS.flags;
  myNS.session.crmFlags = PHONE_LEADS | PHONE_CONTACTS | PHONE_ACCOUNTS_INVOICES;
  Object.assign(window, { leadlistPage, joblistPage, invoiceEditPage });
  quillaven.downloader = { isJobFormInQueue: () => true } as never;
  for (const id of [7, 8, 9]) {
    await dataFiles.write(paths.load.form(id), JSON.stringify(definition));
    await dataFiles.write(paths.load.formDefault(id), '[]');
  }
  const place = { city: 'Perth', state: 'WA', postcode: '6000', country: '' };
  await storeClientTables({
    client: [
      {
        id: 3,
        companyName: 'Acme',
        primaryContact: 5,
        primaryContactPhone: '0400',
        primaryContactEmail: 'acme@example.com',
      },
      { id: 4, companyName: 'Bolt', primaryContact: 6, primaryContactName: 'Bo' },
    ],
    contact: [
      { id: 5, clientID: 3, name: 'Ann' },
      { id: 6, clientID: 4, name: 'Bo' },
    ],
    location: [
      { id: 21, clientID: 3, address1: '1 High St', ...place, siteName: 'Mill' },
      { id: 22, clientID: 3, address1: '2 Low St', ...place },
      { id: 23, clientID: 4, address1: '3 End Rd', ...place },
    ],
  });
  // These are the names in which a job type keeps its lines; valuesOfType turns item into itemid,
  // unitAmount into unitamount and tax into taxtype for the invoice editor.
  const lines = { 1: { id: 0, item: 9, quantity: 2, unitAmount: 5, tax: 'GST', account: '200' } };
  // The forms of type 41 are untidy on purpose of the checks below: 7 is there twice, 99 is no
  // form of this device, and the safety forms are a list of their own. Only jobForm[7] and
  // safetyForm[9] may come of it. Its invoiceType 2 gives the choice "automatic2", and its end
  // after 5 jobs fills endNum.
  await jobType.update.all(currentSession(), [
    {
      id: 41,
      name: 'Service',
      jobTitle: 'Yearly service',
      deleted: 0,
      forms: '{"7":7,"a":7,"99":99,"safetyForms":[9]}',
      invoice: JSON.stringify({ details: { invoiceType: 2, taxType: 1 }, lineitems: lines }),
      recurring: '{"opt":"on","intervalType":"6","intervalAmount":2,"endDate":{"jobs":5}}',
    },
    {
      id: 42,
      name: 'Repair',
      jobTitle: 'Repair',
      forms: '{"8":8}',
      deleted: 0,
      recurring: '{"opt":"on","intervalType":"7"}',
    },
  ]);
});
beforeEach(async () => {
  // Behind a series that is saved come its jobs, which have the numbers that the next company gives.
  await allHeard();
  // A test may end with the editor still open, and form() would then find the old form in the
  // document.
  for (const popup of openPopups()) popup.close();
  // An editor that was opened as a page rather than as a popup goes away only when another page
  // takes its place.
  pages.open('elsewhere', '<div class="page"></div>');
  company = await newCompany();
  // Comes last, so that calls caused by the clearing up above don't count for the next test. It
  // drops the recorded calls but keeps what the mocks do, so alert still resolves.
  vi.clearAllMocks();
});
afterAll(close);

/**
 * The cast hides that this is null once the editor is closed, which several tests check; the
 * helpers below throw in that case.
 */
const form = (): HTMLFormElement => document.querySelector('#form_newjob') as HTMLFormElement;
/**
 * Finds a control by its name or its id, whichever comes first in the form. The id has to be
 * escaped because names such as skip[Sat] are no valid selector after "#".
 */
const field = (name: string): HTMLInputElement =>
  form().querySelector(`[name="${name}"], #${CSS.escape(name)}`) as HTMLInputElement;
const value = (name: string): string => field(name).value;
/**
 * Takes hidden ancestors into account, so a field in a hidden row counts as hidden too. The field
 * must exist in the form, even when the expected answer is false.
 */
const isShown = (name: string): boolean => field(name).checkVisibility();
const chips = (): string[] =>
  [...form().querySelectorAll<HTMLInputElement>('.chip input')].map(({ name }) => name);
const choices = (name: string): string[] =>
  [...form().querySelectorAll<HTMLOptionElement>(`[name="${name}"] option`)].map(
    (option) => option.value,
  );

/**
 * A value set from a script fires no event, so the change event is sent by hand, and it bubbles
 * for listeners further up. A select that has no such option ends up with an empty value instead
 * of failing.
 */
function choose(name: string, chosen: string): void {
  field(name).value = chosen;
  field(name).dispatchEvent(new Event('change', { bubbles: true }));
}

/**
 * Gives the payloads in the order in which the company got them. Jobs are posted to "edit", a
 * series to "editRecurring".
 */
async function sent(post = 'edit'): Promise<Fields[]> {
  const requests = await company.requests('job', post);
  return requests.map(({ fields }) => JSON.parse(String(fields.payload)));
}

/**
 * Only Date is faked: timers stay real, so the waiting inside openModal still ends. The real clock
 * is back before the caller goes on, so only the opening sees the given moment.
 */
async function beginAt(moment: string, onSaved?: () => void): Promise<void> {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(moment) });
  await jobnewPage.openModal(0, {}, 'job', onSaved);
  vi.useRealTimers();
}

// The hour is added on the clock face and not as elapsed time. In the second case 60 minutes after
// 02:50 the clocks, having gone back, show 02:50 again, yet the editor has to offer 03:50, or the
// job would seem to end as it begins.
test.each([
  ['2024-03-06T09:10:00+11:00', '06 Mar 2024', '09:10 am', '10:10 am'],
  // The clocks go back at three.
  ['2024-04-07T02:50:00+11:00', '07 Apr 2024', '02:50 am', '03:50 am'],
])("a new job of %s begins then on the company's clock, and takes an hour", async (...given) => {
  const [now, day, begins, ends] = given;
  await beginAt(now);
  const shown = ['dueDate', 'dueTime', 'endDueDate', 'endDueTime'].map(value);
  expect(shown).toEqual([day, begins, day, ends]);
});

test('a new job is sent, numbered and kept; a further try makes neither a second job nor series', async () => {
  const onSaved = vi.fn();
  await beginAt('2024-03-06T09:10:00+11:00', onSaved);
  await jobnewPage.selectBilling({
    id: 3,
    companyName: 'Acme',
    contactID: 5,
    name: 'Ann',
  } as never);
  expect([value('jobBilling'), value('location')]).toEqual([
    'Acme - Ann',
    '1 High St, Perth, WA, 6000',
  ]);
  choose('jobType', '41');
  field('jobNumber').value = 'A-1';
  const refusal = { error: 'Not today.' };
  // The first answer creates the job with its number and invoice; the refusal queued after it
  // meets the next request, which carries the filled-in forms. The save thus fails halfway, with
  // the job already existing.
  await company.reply('job', 'edit', {
    body: { id: 2101, invoiceID: 88, data: { jobNumber: 'J-9' } },
  });
  await company.reply('job', 'edit', refusal);
  // An impatient worker taps twice.
  await Promise.all([jobnewPage.save(), jobnewPage.save()]);
  expect(alert).toHaveBeenCalledExactlyOnceWith('Not today.', 'Error');
  expect(onSaved).not.toHaveBeenCalled();
  // The ids of the first answer are in the form although the save failed as a whole. With jobID
  // 2101 instead of 0 the next try changes that job, and the choice of a series is gone.
  expect([value('jobID'), value('invoiceID'), isShown('recurringJob')]).toEqual([
    '2101',
    '88',
    false,
  ]);

  await jobnewPage.save();
  const [first, second, third, fourth] = await sent();
  // What type 41 and the opening filled in: its form and its safety form travel together in
  // jobForm, the hour between start and end is 3600 seconds, and jobID 0 stands for a job that
  // doesn't exist yet.
  expect(first).toMatchObject({
    jobID: '0',
    recurringJob: 'on',
    startUnixDueTime: '0',
    invoiceID: 'automatic2',
    jobForm: { 7: '7', 9: '9' },
    duration: 3600,
    assignedTo: '31',
    priority: 'Medium',
  });
  // Answers are nested by form, then by element, then by a running index, so this picks those of
  // form 7.
  const answersOf = (payload?: Fields): unknown => (payload?.formData as Fields | undefined)?.[7];
  expect(answersOf(first)).toMatchObject({
    2: { 0: { value: { text: 'A-1' } } },
    3: { 0: { value: { clientID: 3, contactID: 5, clientName: 'Acme', contactName: 'Ann' } } },
  });
  // The company's number J-9 has replaced the typed A-1 in the answers as well, not just in the
  // job.
  expect(answersOf(second)).toMatchObject({ 2: { 0: { value: { text: 'J-9' } } } });
  // The fields that start a series are left out once the job exists; with them a repeated request
  // would begin another series. The id is compared as text because its type in the payload doesn't
  // matter here.
  for (const later of [second, third, fourth]) {
    expect(later).not.toHaveProperty('recurringJob');
    expect(later).not.toHaveProperty('startUnixDueTime');
    expect(later).toMatchObject({ invoiceID: expect.anything() });
    expect(String(later?.jobID)).toBe('2101');
  }
  expect(onSaved).toHaveBeenCalledExactlyOnceWith(2101, expect.objectContaining({ id: 2101 }));
  // The phone may be in a basement by now.
  expect(await job.load.promise(2101)).toMatchObject({ title: 'Yearly service', downloaded: 1 });
  expect(await storedAnswers(2101, 7)).toEqual(answersOf(fourth));
  expect(form()).toBeNull();
});

test('whoever leaves the editor after a lost answer finds the job in the list', async () => {
  await jobnewPage.openModal(0, { title: 'Gutter', assignedTo: 31 });
  // The company keeps the job and only its answer is cut off, which is why the job can turn up in
  // the list without being saved again.
  await company.reply('job', 'edit', { cut: true });
  await jobnewPage.save();
  openPopups()[0]?.close();
  await vi.waitFor(async () => {
    const jobs = Object.values(await job.list.promise(0));
    expect(jobs.map(({ title }) => title)).toContain('Gutter');
    expect(joblistPage.OnJobSyncedCallback).toHaveBeenCalled();
  });
});

const known = {
  id: 9,
  title: 'Roof',
  maintenanceID: 6,
  dueDate: '05 Mar 2024',
  dueTime: '10:00 am',
};

// People are asked where sending twice could do something twice: make a second job, make a second
// invoice or move the series once more. Any other change has the same result when repeated, so it
// is sent again without a question.
test.each<[string, number, object, updateJobType: string, asked: number]>([
  ['a new job', 0, { title: 'Roof' }, '0', 1],
  ['a job that gets its invoice', 9, { ...known, invoiceID: 'automatic' }, '0', 1],
  ['a job that moves its series', 9, { ...known, startUnixDueTime: 5 }, '1', 1],
  ['any other change of a job', 9, known, '0', 0],
])(
  '%s whose sending broke off is sent again as people say',
  async (_what, id, data, type, asked) => {
    // Answer 2 declines and 1 agrees.
    const confirm = vi.spyOn(dialogs, 'confirm').mockResolvedValue(2);
    const onSaved = vi.fn();
    await jobnewPage.openModal(id, data, 'job', onSaved);
    choose('updateJobType', type);
    await company.reply('job', 'edit', { lost: true });
    await jobnewPage.save();
    expect(alert.mock.calls).toEqual(asked ? [[OUTCOME_UNKNOWN, 'Error']] : []);
    if (asked) {
      await jobnewPage.save();
      expect(await sent()).toHaveLength(1);
      confirm.mockResolvedValue(1);
      await jobnewPage.save();
    }
    // Where people are asked, the lost request is followed by a declined try that sends nothing
    // and by an agreed one that sends two requests, which makes three. Without a question the
    // first save does all of this by itself, so the count is the same.
    expect(confirm).toHaveBeenCalledTimes(2 * asked);
    expect(await sent()).toHaveLength(3);
    expect(onSaved).toHaveBeenCalledOnce();
    confirm.mockRestore();
  },
);

test('whoever leaves the editor before the job is saved sees it come', async () => {
  // Listens before the editor is opened, as the event could otherwise have passed by the time the
  // test waits for it.
  const changed = new Promise((tell) =>
    window.addEventListener('jobs.changed', tell, { once: true }),
  );
  await jobnewPage.openModal(0, { title: 'Fence', assignedTo: 31 });
  await company.reply('job', 'edit', { held: true });
  const saving = jobnewPage.save();
  // The editor may be closed only when the request is on its way; closed earlier, the test would
  // say nothing about an answer that arrives after the form has gone.
  await vi.waitFor(async () => expect(await sent()).toHaveLength(1));
  openPopups()[0]?.close();
  await company.release();
  await saving;
  await changed;
  const jobs = Object.values(await job.list.promise(0));
  expect(jobs.map(({ title }) => title)).toContain('Fence');
});

test('a job that ends before it starts, and one off line, stay in the editor', async () => {
  // Opened as a page and not as a popup, so the refused openModal below leaves this form in place
  // and it can still be saved at the end.
  await jobnewPage.open();
  choose('dueDate', '5th Mar 2024');
  choose('endDueDate', '04 Mar 2024');
  await jobnewPage.save();
  expect(alert).toHaveBeenLastCalledWith('End Date/Time can not be before Start time.');
  choose('endDueDate', '6th Mar 2024');
  quillavenState.offlineMode = true;
  await jobnewPage.save();
  expect(alert).toHaveBeenLastCalledWith('Offline mode saving is not available yet.');
  await jobnewPage.openModal(0, {});
  expect(alert).toHaveBeenLastCalledWith('Unable to create Jobs in offline mode.', 'Offline Mode');
  expect([openPopups().length, await sent()]).toEqual([0, []]);
  // This state is shared by all tests and beforeEach doesn't touch it, so it has to be set back
  // here.
  quillavenState.offlineMode = false;
  await jobnewPage.save();
  expect(joblistPage.open).toHaveBeenCalledOnce();
});

/**
 * A job as the company gives it, with ids partly as text. The duration is in seconds: 7200 from
 * 11:30 pm on 5 March ends at 01:30 am on 6 March. Billing and contact have the same name, which
 * is shown once as "Acme" and not as "Acme - Acme"; form 99 is unknown to the device and gets no
 * chip.
 */
const saved = {
  id: 2102,
  title: 'Fence',
  priority: 8,
  maintenanceID: '6',
  duration: 7200,
  jobtypeID: 42,
  dueDate: '05 Mar 2024',
  dueTime: '11:30 pm',
  forms: '{"7":7,"99":99}',
  safetyForms: { 9: 9 },
  crmid: 3,
  contactid: 5,
  billingName: 'Acme',
  contactName: 'Acme',
  zone: 'Roof',
  zoneID: 5,
  assignedTo: -1,
  deliveryLocation: 'Depot',
  formData: '{"7":[]}',
  invoiceID: 9,
  invoiceNumber: 'Q-9',
};

test('a saved job is shown as it is, and nothing of it is left in the next one', async () => {
  await jobnewPage.openModal(1, { ...saved, location: '9 Typed Road' });
  expect([value('jobBilling'), value('priority'), value('jobType')]).toEqual([
    'Acme',
    'High',
    '42',
  ]);
  expect([value('endDueDate'), value('endDueTime')]).toEqual(['06 Mar 2024', '01:30 am']);
  expect([value('location'), value('zone'), value('zoneID')]).toEqual([
    '9 Typed Road',
    'Roof',
    '5',
  ]);
  expect([value('assignedTo'), value('job_assignedToName')]).toEqual(['-1', 'Queue']);
  expect(chips()).toEqual(['jobForm[7]', 'safetyForm[9]']);
  expect(['updateJobType', 'deliveryLocation'].every(isShown)).toBe(true);
  expect(['recurringJob', 'jobLeadImport', 'startDate'].some(isShown)).toBe(false);
  // Taking the delivery location away also empties it, so a hidden field can't send the old place
  // along.
  jobnewPage.btnDeliveryLocation();
  expect([isShown('deliveryLocation'), value('deliveryLocation')]).toEqual([false, '']);
  // A linked document stays, whatever the type would make.
  choose('jobType', '41');
  expect([value('invoiceID'), field('recurringJob').checked]).toEqual(['9', false]);

  // The editor is opened again without being closed. The new form has to replace the old one,
  // since two forms with the same id would make every lookup ambiguous.
  await jobnewPage.openModal(0, {}, 'job');
  expect(document.querySelectorAll('#form_newjob')).toHaveLength(1);
  expect([value('jobID'), value('title'), value('priority')]).toEqual(['0', '', 'Medium']);
  // formData and maintenanceID live on the page object and not in the form, so a fresh form alone
  // wouldn't clear them.
  expect([chips(), jobnewPage.formData, jobnewPage.maintenanceID]).toEqual([[], {}, 0]);
  expect(['recurringJob', 'jobLeadImport'].every(isShown)).toBe(true);
});

test('an editor that is opened on a new phone gets the types of job and the forms as they come', async () => {
  // Makes the device look new: no form may be used, and the job types belong to another company.
  // Type 42 stays among the choices because the opened job has it.
  await access.update({});
  await promiseExecuteQuery('UPDATE "job_type" SET "companyID" = 1');
  await jobnewPage.openModal(1, saved);
  field('title').value = 'Typed already';
  expect([choices('jobType'), chips()]).toEqual([['', '42'], []]);

  await access.update({ 7: {}, 8: {}, 9: {}, 10: {} });
  await promiseExecuteQuery('UPDATE "job_type" SET "companyID" = 4120');
  window.dispatchEvent(new Event('forms.changed'));
  window.dispatchEvent(new Event('jobTypes.changed'));
  await vi.waitFor(() => expect(choices('jobType')).toEqual(['', '41', '42']));
  // The lists are refilled under an editor that is in use, so both the chosen type and a title
  // typed in the meantime have to survive.
  expect([value('jobType'), value('title')]).toEqual(['42', 'Typed already']);
  expect(chips()).toEqual(['jobForm[7]', 'safetyForm[9]']);

  choose('jobType', '');
  await promiseExecuteQuery('UPDATE "job_type" SET "companyID" = 1 WHERE "id" = 41');
  window.dispatchEvent(new Event('jobTypes.changed'));
  await vi.waitFor(() => expect(choices('jobType')).toEqual(['', '42']));
  expect(value('jobType')).toBe('');
  // The job types are stored once for all tests, so type 41 has to come back for those that
  // follow.
  await promiseExecuteQuery('UPDATE "job_type" SET "companyID" = 4120');
});

test('a saved job that is sent again keeps its answers, its time and a type that the device lacks', async () => {
  const phone = { id: 4, type: 'formText', objectname: 'Phone', value: { text: '0411' } };
  const kind = { id: 5, type: 'formText', objectname: 'jobType', value: { text: 'Repair' } };
  const formData = { 7: { 4: { 0: phone }, 5: { 0: kind } } };
  for (const formID of [7, 9])
    await dataFiles.write(paths.load.job(saved.id, formID), '{"title":"Old"}');
  // The editor gets a copy, so nothing it may write into the answers can reach formData, which the
  // payload is compared with below.
  const job = structuredClone({ ...saved, formData, jobtypeID: 43 });
  // Without a due date there is no start and end to work the duration out from, so the saved 7200
  // has to be sent on. No stored type has id 43, and that too must go out unchanged.
  await jobnewPage.openModal(1, { ...job, dueDate: '', dueTime: '' });
  await jobnewPage.save();
  const [payload] = await sent();
  expect(payload).toMatchObject({ formData, duration: 7200, jobType: '43' });
  // The signal may be gone before the phone could fetch them.
  expect(await storedAnswers(saved.id, 7)).toMatchObject(formData[7]);
  // The job brought no answers for form 9, so the file that the device already has for it isn't
  // overwritten.
  expect(await storedAnswers(saved.id, 9)).toEqual({ title: 'Old' });
  // A form that it has just got knows as much as those of a new job.
  const added = { 5: { 0: { value: { text: '0400' } } } };
  // Element 5 is Mobile, filled from Acme's primary contact phone. In form 7 the same element
  // already had the answer "Repair", and that one stays.
  expect(payload).toMatchObject({ formData: { 9: added } });

  await jobnewPage.openModal(6, { id: 6, intervalType: '7' }, 'maintenance');
  expect(value('intervalType')).toBe('7');
});

test('a type that the device lacks is shown by its name, and people may take it off', async () => {
  await jobnewPage.openModal(1, { ...saved, jobtypeID: 43, jobType: 'Survey' });
  const type = field('jobType') as unknown as HTMLSelectElement;
  expect(type.selectedOptions[0]?.text).toBe('Survey');
  // Only a deliberate choice of nothing removes the unknown type; the payload then has an empty
  // jobType and no longer 43.
  choose('jobType', '');
  await jobnewPage.save();
  expect((await sent())[0]).toMatchObject({ jobType: '' });
});

// A number that has no name, such as 20, leaves the choice empty instead of falling back to
// another priority.
test.each([
  [1, 'Low'],
  [3, 'Medium'],
  [10, 'Urgent'],
  [20, ''],
])('a priority of %i is shown as "%s"', async (priority, name) => {
  await jobnewPage.openModal(1, { id: 1, priority });
  expect(value('priority')).toBe(name);
});

test('a type of job takes the place of the one before', async () => {
  await jobnewPage.openModal(0, {});
  choose('jobType', '41');
  expect(chips()).toEqual(['jobForm[7]', 'safetyForm[9]']);
  expect([value('title'), value('intervalAmount'), value('endNum')]).toEqual([
    'Yearly service',
    '2',
    '5',
  ]);
  expect(form().querySelector('#job_recurring_summary')?.textContent).toContain('2nd Year');
  // The type's own kind of document, 2, is offered in front of the plain automatic invoice.
  expect(choices('invoiceID').slice(-2)).toEqual(['automatic2', 'automatic']);
  choose('jobType', '42');
  expect(chips()).toEqual(['jobForm[8]']);
  expect(value('intervalType')).toBe('7');
  field('job_invoice_open').click();
  await vi.waitFor(() =>
    expect(alert).toHaveBeenCalledWith(
      expect.stringMatching(/^Please select a client/),
      'Client',
      'Ok',
    ),
  );
  expect(invoiceEditPage.openInvoiceModal).not.toHaveBeenCalled();
});

test('"Open" beside a quote that is being made opens a quote', async () => {
  await jobnewPage.newFromCRM(3, 5);
  choose('invoiceID', 'new2');
  field('job_invoice_open').click();
  const kinds = (): unknown[] =>
    invoiceEditPage.openInvoiceModal.mock.calls.map(([, kind]) => kind);
  // Choosing "new2" opens the invoice editor once and the button opens it again, hence two calls.
  // They come asynchronously, so the list is polled until both are there.
  await expect.poll(kinds).toEqual(['quote', 'quote']);
});

test("an invoice of another client makes that one the job's", async () => {
  await jobnewPage.newFromCRM(3, 5, 'clientlist');
  expect([value('jobBilling'), value('zone')]).toEqual(['Acme - Ann', 'N/A']);
  // The id in the third argument is the client's and not the document's: invoice 55 belongs to
  // client 4, so the job moves from Acme to Bolt along with its address and contact.
  await jobnewPage.selectInvoice(55, 'INV-5', { id: 4, type: 'invoice' });
  expect([value('invoiceID'), value('crmid'), value('location')]).toEqual([
    '55',
    '4',
    '3 End Rd, Perth, WA, 6000',
  ]);
  expect(jobnewPage.crmDetails).toMatchObject({ billingName: 'Bolt', contactName: 'Bo' });
});

test('people may leave the editor before it has read the zones of a place', async () => {
  // Leaves the editor in the middle of the reading, so the code that waits for the zones goes on
  // without a form and must still end without an error.
  vi.spyOn(recordPickers, 'getZoneOptions').mockImplementationOnce(async () => {
    pages.open('elsewhere', '<div class="page"></div>');
    return [];
  });
  await jobnewPage.newFromInvoice(55, 3, 5, 'quotelist', 'INV-5');
  expect(form()).toBeNull();
});

// Each way fills crmDetails by a route of its own, but the result has to be the same, since the
// forms take their Mobile and Email answers from the client.
test.each([
  ['from the card of the client', () => jobnewPage.newFromCRM(3, 5)],
  ['from an invoice', () => jobnewPage.newFromInvoice(55, 3, 5, 'quotelist', 'INV-5')],
  [
    'for a client that is picked',
    async () => {
      await jobnewPage.openModal(0, {});
      const ann = { id: 3, companyName: 'Acme', contactID: 5, name: 'Ann' };
      await jobnewPage.selectBilling(ann as never);
    },
  ],
])('the forms of a job %s have the number and the address of the client', async (_way, begin) => {
  await begin();
  const reached = { Mobile: '0400', Email: 'acme@example.com' };
  expect(jobnewPage.crmDetails).toMatchObject(reached);
  // The client's own quote, picked or just written, changes nothing about that.
  await jobnewPage.selectInvoice(56, 'Q-6', { id: 3, type: 'quote' });
  // Called without the client's details, as for a document that was just written; the number and
  // address already known must not be emptied by that.
  await jobnewPage.selectInvoice(57, 'Q-7');
  expect(jobnewPage.crmDetails).toMatchObject(reached);
});

test('a document that is saved only after the editor was closed is no error', async () => {
  await jobnewPage.openModal(0, {});
  closePopup('newjobModal');
  await expect(jobnewPage.selectInvoice(57, 'Q-7')).resolves.toBeUndefined();
});

test('a zone stays chosen where the next place has one of that name, and its id follows', async () => {
  // Each place has a zone of the same name under its own id: North is 210 at place 21 and 310 at
  // place 31, while place 22 has no zones. A kept name with the old id would point at a zone of
  // the former place.
  const zones = vi.spyOn(recordPickers, 'getZoneOptions').mockImplementation(async (place) => {
    const north = { id: Number(place) * 10, value: 'North' };
    return (place === 22 ? [] : [north]) as never;
  });
  const added = vi.spyOn(recordPickers, 'newZonePopup');
  await jobnewPage.newFromCRM(3, 5);
  choose('zone', 'North');
  expect(value('zoneID')).toBe('210');
  const place = { id: 31, address1: '7 New Rd', sitename: 'Barn' };
  // saveNewLocation isn't awaited and the zones are read behind it, so the form is checked until
  // name and id have both followed. Place 22 has no North, and the choice falls back to "N/A" with
  // id 0.
  for (const id of [31, 22] as const) {
    jobnewPage.saveNewLocation({ ...place, id } as never);
    const expected = id === 31 ? ['North', '310'] : ['N/A', '0'];
    await vi.waitFor(() => expect([value('zone'), value('zoneID')]).toEqual(expected));
  }

  added.mockRejectedValueOnce({ msg: 'No more zones.' });
  choose('zone', 'Add New Zone');
  await vi.waitFor(() => expect(alert).toHaveBeenCalledWith('No more zones.', 'Error'));
  expect(value('zone')).toBe('N/A');
  added.mockResolvedValueOnce({ id: 9, value: 'Roof' });
  choose('zone', 'Add New Zone');
  await vi.waitFor(() => expect([value('zone'), value('zoneID')]).toEqual(['Roof', '9']));
  // Clearing the mocks between tests keeps this behaviour, so without restoring it later tests
  // would get these made-up zones.
  zones.mockRestore();
});

test('a lead that is picked fills the job, and its address stays', async () => {
  await jobnewPage.openModal(0, {});
  // A picker that is closed without a choice rejects with no reason; searchLead has to take that
  // quietly and leave the lead at 0.
  leadlistPage.openModalPicker.mockRejectedValueOnce(undefined);
  await jobnewPage.searchLead();
  expect(value('leadID')).toBe('0');
  leadlistPage.openModalPicker.mockResolvedValueOnce(12);
  const lead = { title: 'Oven', clientID: 4, clientName: 'Bolt', primaryAddress: '8 Site Rd' };
  await company.reply('lead', 'load', { body: { ...lead, invoiceID: 9, invoiceNumber: 'Q-9' } });
  await jobnewPage.searchLead();
  expect(['leadID', 'jobLeadImport', 'jobBilling', 'location', 'invoiceID'].map(value)).toEqual([
    '12',
    'Oven #12',
    'Bolt',
    '8 Site Rd',
    '9',
  ]);
  // As an invoice the lead's quote would be opened to become one.
  await company.reply('crm/invoice', 'load', { body: { id: 9, type: '2' } });
  field('job_invoice_open').click();
  await vi.waitFor(() =>
    expect(invoiceEditPage.openInvoiceModal.mock.lastCall?.slice(0, 2)).toEqual(['9', 'quote']),
  );

  // This lead has no quote, so document 9 of the lead before it must be taken off, or the job
  // would be linked to another lead's quote.
  leadlistPage.openModalPicker.mockResolvedValueOnce(13);
  await company.reply('lead', 'load', { body: lead });
  await jobnewPage.searchLead();
  expect(value('invoiceID')).toBe('0');
});

test('a series keeps an invoice template of its own and is sent once', async () => {
  const onSaved = vi.fn();
  const series = { id: 6, startDate: '31 Jan 2024', startTime: '09:00 am', skip: { 0: 'Sat' } };
  const forEver = { endType: 2, endAmount: 4_102_444_800 };
  await jobnewPage.openModal(6, { ...series, ...forEver, intervalType: 0 }, 'maintenance', onSaved);
  expect(['startDate', 'skip[Sat]', 'intervalType'].every(isShown)).toBe(true);
  expect(['dueDate', 'recurringJob', 'job_invoice_open'].some(isShown)).toBe(false);
  expect(choices('invoiceID')).toEqual(['-1', '0', '1', '2']);
  choose('invoiceID', '2');
  // The line comes in under the invoice editor's names. templateLines keeps item 9 as itemid, and
  // valuesOfTemplate hands tax back as taxtype, which is what the opened editor is expected to get
  // below.
  jobnewPage.onSaveInvoiceTemplate({ currency: 'AUD', line: { 1: { item: 9, tax: 'GST' } } });
  field('job_invoice_open').click();
  await vi.waitFor(() =>
    expect(invoiceEditPage.openInvoiceModal).toHaveBeenCalledWith(
      0,
      'invoice-template',
      'job-modal',
      expect.objectContaining({
        lineitems: { 1: expect.objectContaining({ itemid: 9, taxtype: 'GST' }) },
      }),
      0,
    ),
  );
  await jobnewPage.save();
  const [payload] = await sent('editRecurring');
  expect(payload).toMatchObject({
    jobID: '6',
    recurringJob: 'on',
    skip: { Sat: 'Sat' },
    endNum: '',
  });
  // The jobtype of 0 says that the series no longer uses its job type's template. The last check
  // makes sure that no single job was sent beside the series.
  expect(JSON.parse(String(payload?.invoiceData))).toMatchObject({ jobtype: 0, invoiceType: '2' });
  expect([onSaved.mock.calls.length, await sent()]).toEqual([1, []]);
});

test('a lead becomes a job once', async () => {
  await jobnewPage.openFromLead(1302);
  expect([value('title'), value('jobNumber'), value('leadID')]).toEqual([
    'Three-phase power for a second oven',
    'Web site',
    '1302',
  ]);
  expect([value('jobBilling'), isShown('jobLeadImport')]).toEqual(['Northgate Bakery', false]);
  await jobnewPage.save();
  expect(leadlistPage.fetchLeads).toHaveBeenCalledOnce();
  expect(form()).toBeNull();

  // The job's id is read from the device's own table, because that row is how a second opening can
  // tell that the lead already has a job.
  const [row] = await promiseExecuteQuery<{ jobID: number }>(
    'SELECT * FROM "job" WHERE "leadID" = 1302',
  );
  // The id comes as text this time and has to find the same job, which is opened in place of a new
  // one.
  await jobnewPage.openFromLead('1302');
  expect(joblistPage.openJob).toHaveBeenCalledExactlyOnceWith(row?.jobID);
  closePopup('newjobModal');
});
