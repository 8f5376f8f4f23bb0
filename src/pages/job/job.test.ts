/*
 * Opens jobs from the device's database on the job page and checks what the worker sees: fields,
 * forms, contact, documents and notes. openJob stores and opens a job, while shown and isShown
 * read the active page. Work that goes on after opening is awaited with waitFor, and allHeard
 * comes before a check that something stayed away. The sample company and online mode are renewed
 * before each test, but beforeEach doesn't put settings back, so the time zone set in one test
 * isn't undone here.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { close } from '../../api/db/connection';
import { access, update } from '../../api/db/form/catalogue';
import { job } from '../../api/db/job';
import { updateEx } from '../../api/db/job/write-jobs';
import { resources } from '../../api/db/resources/resources';
import { myNS, quillavenState } from '../../namespace';
import { activePage, openPopups, pages } from '../../page-kit';
import { currentSession } from '../../records/session';
import { allHeard } from '../../testing/all-heard';
import { storeClientTables } from '../../testing/client-tables';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { resourcelistPage } from '../documents/resourcelistPage';
import { jobeditPage } from './jobeditPage';
import { readJob } from './read-job';

let company: TestCompany;

/**
 * Contact 5 gets the blank email and the mobile, which leaves one usable way to reach it. Contact
 * 6 gets only the fax, which leaves none, so the page has to ask the office.
 */
const mobile = { id: 1, type: 'Mobile', value: '0412 345 678', extra: '' };
const email = { id: 2, type: 'Email', value: ' ' };
const fax = { id: 3, type: 'Fax', value: '1' };

beforeAll(async () => {
  freshDevice();
  Object.assign(myNS.session, { companyID: 4120, userID: 31 });
  Object.assign(myNS.settings, { username: 'sam', password: 'spanner' });
  const contact = (id: number, ...details: object[]) => ({
    id,
    name: `Contact ${id}`,
    cacheData: JSON.stringify(details),
  });
  await storeClientTables({ contact: [contact(5, email, mobile), contact(6, fax)] });
});
beforeEach(async () => {
  company = await sampleCompany();
  quillavenState.offlineMode = false;
});
afterAll(close);

/**
 * Opens what the database gives back, not the literal. fields comes last, so a test can override a
 * default such as downloaded.
 */
async function openJob(fields: object = {}, id = 40): Promise<void> {
  await job.update.promise({
    id,
    assignedTo: 31,
    title: 'Tap',
    deleted: 0,
    downloaded: 1,
    ...fields,
  });
  await jobeditPage.open((await job.load.promise(id)) || null);
}

const page = (): HTMLElement => activePage()?.element as HTMLElement;
const click = (selector: string): void => page().querySelector<HTMLElement>(selector)?.click();
/**
 * An element that isn't there counts as not shown, so false doesn't prove that it exists.
 */
const isShown = (selector: string): boolean =>
  page().querySelector(selector)?.checkVisibility() ?? false;
/**
 * Maps each visible label to its text, so that toEqual also fails on a field too many.
 */
const shown = (): Record<string, string> =>
  Object.fromEntries(
    [...page().querySelectorAll<HTMLElement>('.job-field:not([hidden])')].map((row) => [
      row.querySelector('dt')?.textContent ?? '',
      row.querySelector('dd')?.textContent ?? '',
    ]),
  );

// Numbers turn into words, also when they come as text. What fits no step, such as 13, or is a
// word already, comes through unchanged.
test.each([
  [0, 'Low'],
  [1.25, 'Normal'],
  [4, 'Medium'],
  ['7', 'High'],
  [9, 'Urgent'],
  [13, 13],
  ['Medium', 'Medium'],
])('the priority %s reads %s', (priority, word) => {
  // '{broken' is not valid JSON; it has to end as an empty object and not stop the job from being
  // read.
  const none = { forms: '[]', safetyForms: '{broken', webForms: '' };
  expect(readJob({ priority, ...none } as never)).toMatchObject({
    priority: word,
    safetyForms: {},
  });
});

test('fields without a value, and those that are not for the worker, are left out', async () => {
  // A blank, '0' and '0.0' count as no value here. deliveryDate is set in the first two openings
  // but shows only in the second, which also has a deliveryLocation.
  const hidden = { orderNumber: ' ', jobNumber: '0', deliveryDate: 1_603_429_800, zone: '0.0' };
  await openJob({
    ...hidden,
    displayValueInApp: '0',
    value: '250',
    description: 'Ring\n<b>twice</b>',
  });
  expect(shown()).toEqual({ 'Priority:': 'Low', 'Job Note:': 'Ring\n<b>twice</b>' });

  // 1,603,429,800 seconds is 05:10 UTC on 23 October 2020. Brisbane is ten hours ahead, which
  // gives 3:10 pm whatever the zone of the machine.
  myNS.settings.timezoneValue = 'Australia/Brisbane';
  await openJob({ ...hidden, dueDate: 1_603_429_800, deliveryLocation: 'Dock 4', value: '250' });
  expect(shown()).toEqual({
    'Priority:': 'Low',
    'Job Value:': '250',
    'Due Date:': '23rd Oct 2020 3:10 pm',
    'Delivery Location:': 'Dock 4',
    'Delivery Date:': '23rd Oct 2020 3:10 pm',
  });

  // Four zeros are still an order number, unlike the single '0' that was left out as a job number.
  await openJob({ ...hidden, orderNumber: '0000' });
  expect(shown()).toMatchObject({ 'Order Number:': '0000' });
});

test('each field on the screen is one that jobs have', async () => {
  await openJob();
  const rows = [...page().querySelectorAll<HTMLElement>('.job-field')];
  const names = rows.map(({ dataset }) => dataset.field ?? '');
  // A misspelt data-field would otherwise just stay empty unnoticed. A row without one gives '',
  // which is no key of the job either, so it is caught too.
  expect(names.filter((name) => !(name in (jobeditPage.job ?? {})))).toEqual([]);
});

test('a job that takes a while to read opens over nothing that people have gone on to', async () => {
  const opening = openJob({ title: 'Boiler' });
  // This waits for the moment when the job has been read but its opening hasn't finished. The
  // title 'Boiler' tells it from the 'Tap' that an earlier test may have left.
  await vi.waitFor(() => expect(jobeditPage.job?.title).toBe('Boiler'));
  pages.open('dashboard', '<div class="page"></div>');
  await opening;
  expect(activePage()?.name).toBe('dashboard');
});

test('a job that comes anew leaves alone what the worker has begun', async () => {
  await openJob();
  click('.jobedit-startjob');
  click('.qv-accordion-item');
  const entries = [...jobeditPage.driveSession];

  await updateEx(40, { description: 'Ring twice' });
  // The id comes as text while the job was stored under the number 40; both must count as the job
  // on screen.
  jobeditPage.OnJobSyncedCallback(new CustomEvent('', { detail: { id: '40' } }));
  await vi.waitFor(() => expect(shown()).toHaveProperty('Job Note:', 'Ring twice'));
  expect(jobeditPage.driveSession).toEqual(entries);
  expect(isShown('#jobedit_formlistparent')).toBe(true);

  // On a new phone the worker is here before the forms are.
  await updateEx(40, { forms: '{"513":513}' });
  await update.all(currentSession(), [{ id: 513, title: 'Site report', deleted: 0 }]);
  await access.update({ 513: 1 });
  // The event has to follow both writes: it makes the page read the catalogue again, and the form
  // must be listed and permitted by then.
  window.dispatchEvent(new Event('forms.changed'));
  await vi.waitFor(() => expect(page().textContent).toContain('Site report'));

  await openJob();
  expect(isShown('#jobedit_formlistparent')).toBe(false);
});

test('the answers of missing forms are fetched, each once', async () => {
  // 513 stands under both forms and safetyForms, so fetching list by list would ask for it twice.
  const forms = { forms: '{"515":515,"513":513}', safetyForms: '{"513":513}', webForms: '[516]' };
  await openJob({ ...forms, downloaded: 0 });
  await vi.waitFor(async () => expect(await company.requests('file')).toHaveLength(2));
  await jobeditPage.load(40);
  await vi.waitFor(async () => expect(await company.requests('file')).toHaveLength(5));
});

test('the contact is reached from the job, with what the office knows if the device knows no way', async () => {
  const rows = (): string[] =>
    [...page().querySelectorAll('#job_edit_cacheData li')].map((row) =>
      [row.querySelector('.item'), ...row.querySelectorAll('a')]
        .map((part) => part?.textContent?.trim())
        .join(' | '),
    );
  await openJob({ contactid: 5 });
  await vi.waitFor(() => expect(rows()).toEqual(['Mobile: 0412 345 678 | Call | SMS']));
  // The number to dial trades its leading 0 for +61, while the row keeps the text as it was
  // entered.
  expect(page().querySelector<HTMLElement>('.job-client-sms')?.dataset.number).toBe(
    '+61 412 345 678',
  );

  await openJob({ contactid: 6 });
  await vi.waitFor(async () =>
    expect(await company.requests('crm/client/contact', 'fetch')).toHaveLength(1),
  );
  // Without this wait the row could be hidden merely because the answer isn't in yet.
  await allHeard();
  expect(isShown('#job_edit_cacheData_li')).toBe(false);
  const phone = { type: 'Work Phone', value: '02 9000 1234' };
  await company.reply('crm/client/contact', 'fetch', { body: { cacheData: { 9: phone } } });
  await openJob({ contactid: 6 });
  await vi.waitFor(() => expect(rows()).toEqual(['Work Phone: 02 9000 1234 | Call']));
  // Off line the office can't be asked, so the one row has to come from what was kept of its
  // earlier answer.
  quillavenState.offlineMode = true;
  await openJob({ contactid: 6 });
  await vi.waitFor(() => expect(rows()).toHaveLength(1));
});

test('documents of the job, and of the one that it belongs to, are at hand', async () => {
  const document = (id: number, jobID: number) => ({
    id,
    jobID,
    name: `Plan ${id}`,
    file: `r/${id}.pdf`,
    deleted: 0,
  });
  const documents = [document(1, 40), document(2, 39), document(3, 41), document(4, 0)];
  await resources.update.all(currentSession(), documents);
  Object.assign(window, { resourcelistPage });
  const names = (): (string | null)[] =>
    [...page().querySelectorAll('#job_attachments .item-title')].map((name) => name.textContent);
  await openJob({ parentID: 39 });
  await vi.waitFor(() => expect(names()).toEqual(['Plan 1', 'Plan 2']));
  // Job 77 has neither documents nor a parent. Plan 4, with jobID 0, must not pass for a document
  // of the parent that isn't set.
  await openJob({}, 77);
  expect(isShown('#job_attachments')).toBe(false);
});

test("a new note in the job's notes becomes what the job says of itself", async () => {
  const notes = { open: vi.fn() };
  const documents = { open() {}, openInCRMContainer: vi.fn() };
  Object.assign(window, { notelistPage: notes, resourcelistPage: documents });
  await openJob({ crmid: 3 });
  expect([isShown('#btnJobLocationViewNotes'), isShown('#btnJobClientViewNotes')]).toEqual([
    false,
    true,
  ]);
  click('#btnJobViewNotes');
  await vi.waitFor(() => expect(notes.open).toHaveBeenCalledOnce());
  const [subject, onNewNote] = notes.open.mock.lastCall ?? [];
  // Calling the function that the page handed over plays the part of a note being written. The
  // screen must change at once, while the database is given time.
  onNewNote('The gate is <open>');
  expect([subject, openPopups()[0]?.element.ariaLabel]).toEqual([{ jobID: 40 }, 'Job Notes']);
  expect(shown()).toHaveProperty('Job Note:', 'The gate is <open>');
  await vi.waitFor(async () =>
    expect(await job.load.promise(40)).toMatchObject({ description: 'The gate is <open>' }),
  );
  openPopups()[0]?.close();

  click('#btnJobClientViewNotes');
  await vi.waitFor(() => expect(notes.open).toHaveBeenCalledTimes(2));
  // The client's notes get no such function, so a note there leaves the job's description alone.
  expect(notes.open.mock.lastCall).toEqual([{ clientID: 3 }, undefined]);
  expect(documents.openInCRMContainer.mock.lastCall?.[2]).toEqual({ crmID: 3 });
  openPopups()[0]?.close();
});

test('whoever begins work sees its forms, whatever comes in above them, until they look elsewhere', async () => {
  await openJob();
  const content = page().querySelector('#jobeditPage_content') as HTMLElement;
  const forms = page().querySelector('#jobedit_formlistparent') as HTMLElement;
  Object.assign(content.style, { height: '800px', overflow: 'auto' });
  const grow = (height: number): void => {
    (content.firstElementChild as HTMLElement).style.height = `${height}px`;
  };
  // Pixels by which the end of the forms lies below the visible part; zero or less means that the
  // end is not cut off.
  const hiddenBelow = (): number =>
    forms.getBoundingClientRect().bottom - content.getBoundingClientRect().bottom;
  click('.jobedit-startjob');
  grow(3000);
  expect(hiddenBelow()).toBeGreaterThan(0);
  await expect.poll(hiddenBelow).toBeLessThanOrEqual(0);
  // A touch ends the following. The two frames below give a scroll that still went on the time to
  // show itself.
  content.dispatchEvent(new PointerEvent('pointerdown'));
  content.scrollTop = 0;
  grow(4000);
  await new Promise(requestAnimationFrame);
  await new Promise(requestAnimationFrame);
  expect(content.scrollTop).toBe(0);
});
