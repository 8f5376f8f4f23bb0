/*
 * Opens the card of a client from tables on the device and follows what people see and tap on it:
 * the record itself, calls and messages, the ways to the editors, and the tabs with notes, jobs,
 * leads and accounts. The tables are filled once, while each test starts with a newly opened card,
 * a new company to answer its requests and the right to contacts alone. A test that needs more
 * rights adds them and opens the card again, because the tabs are chosen on opening. Answers of
 * the server are set before the tap that asks for them.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { close, promiseExecuteQuery } from '../../../api/db/connection';
import { job } from '../../../api/db/job';
import { myNS, quillavenState } from '../../../namespace';
import { activePage, find, openPopups, pages } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { otherApps } from '../../../platform/other-apps';
import { storeClientTables } from '../../../testing/client-tables';
import { sampleCompany, type TestCompany } from '../../../testing/company';
import { freshDevice } from '../../../testing/device';
import { expenselistPage } from '../../accounts/list/expenselistPage';
import { invoicelistPage } from '../../accounts/list/invoicelistPage';
import { quotelistPage } from '../../accounts/list/quotelistPage';
import { resourcelistPage } from '../../documents/resourcelistPage';
import { joblistPage } from '../../job-list/joblistPage';
import { leadlistPage } from '../../leads/list/leadlistPage';
import { notelistPage } from '../../notes/notelistPage';
import { clientEditContactPage } from '../contact/clientEditContactPage';
import { clientEditLocationPage } from '../location/clientEditLocationPage';
import { clientviewPage } from './clientviewPage';

const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
/**
 * Keeps the test from leaving for the phone's own apps and records the address that would have
 * been opened.
 */
const openOther = vi.spyOn(otherApps, 'open').mockReturnValue();
/**
 * The pages that the card leads to. The card reaches its editors through window, so mocks there
 * are enough to see with which ids they are opened.
 */
const neighbours = {
  clientlistPage: { open: vi.fn() },
  clientnewPage: { open: vi.fn() },
  clientEditContactPage: { open: vi.fn() },
  clientEditLocationPage: { open: vi.fn() },
  jobnewPage: { open: vi.fn(), newFromCRM: vi.fn() },
  leadnewPage: { open: vi.fn() },
};
let company: TestCompany;

/**
 * The tables hold the details of a contact as JSON text, not as objects.
 */
const details = (...rows: object[]): string => JSON.stringify(rows);

beforeAll(async () => {
  freshDevice();
  Object.assign(myNS.session, { companyID: 4120, userID: 31 });
  Object.assign(myNS.settings, {
    username: 'sam',
    password: 'spanner',
    timezoneValue: 'Australia/Sydney',
  });
  const lists = { notelistPage, resourcelistPage, joblistPage, leadlistPage, clientviewPage };
  Object.assign(window, { quotelistPage, invoicelistPage, expenselistPage });
  Object.assign(window, neighbours, lists);
  // Some names contain markup on purpose, to show that it comes out as text. Contact 13 belongs to
  // client 2 and must not appear on the card of client 1.
  await storeClientTables({
    client: [
      {
        id: 1,
        companyName: 'Acme <i>',
        primaryContact: 11,
        primaryContactName: 'Zoe Ng',
        status: '["Hot","<b>VIP"]',
        source: 'Web, Ad',
      },
    ],
    contact: [
      {
        id: 11,
        clientID: 1,
        name: 'Zoe Ng',
        firstName: 'zoe',
        lastName: 'Ng',
        cacheData: details(
          { type: 'Mobile', value: '0412 345 678', extra: '+61' },
          { type: 'Depot', datatype: 'Phone', value: '02 9999 0000', extra: '' },
          { type: 'Born', datatype: 'Date', value: '86400', extra: '' },
          { type: 'Website', value: 'acme.example' },
        ),
      },
      {
        id: 12,
        clientID: 1,
        name: 'Ben',
        cacheData: details({ type: 'Email', value: 'ben@example.com' }),
      },
      { id: 13, clientID: 2, name: 'Depot desk', cacheData: '[]' },
    ],
    location: [
      { id: 21, clientID: 1, type: 3, siteName: 'Depot', attentionTo: 'Depot' },
      { id: 22, clientID: 1, type: 2, city: 'Perth', attentionTo: 'Jo' },
      { id: 23, clientID: 1, type: 1, city: 'Hobart' },
      { id: 24, clientID: 1, type: 1, attentionTo: 'No address' },
    ],
  });
});
// The plain assignment also drops the rights that an earlier test has added.
beforeEach(async () => {
  company = await sampleCompany();
  myNS.session.crmFlags = myNS.flags.PHONE_CONTACTS;
  await clientviewPage.open(1);
});
// Popups lie outside the card, so opening the next card wouldn't be enough to get rid of them.
afterEach(() => {
  for (const popup of openPopups()) popup.close();
  quillavenState.offlineMode = false;
  vi.clearAllMocks();
});
afterAll(close);

const card = (): HTMLElement => activePage()?.element as HTMLElement;
/**
 * A selector that finds nothing is passed over silently. The test then fails only at what it
 * expects of the tap.
 */
const tap = (selector: string): void => card().querySelector<HTMLElement>(selector)?.click();
/**
 * Runs of blanks and line breaks from the templates are drawn together, so that the expected texts
 * don't depend on the layout of the markup.
 */
const texts = (selector: string): string[] =>
  [...card().querySelectorAll(selector)].map(({ textContent }) =>
    textContent.replace(/\s+/g, ' ').trim(),
  );

test('only people who may see contacts get to the card', async () => {
  // The card is already open from beforeEach. Another page has to take its place first, or the
  // last line couldn't tell a refused card from an opened one.
  pages.open('dashboard', '<div class="page"></div>');
  myNS.session.crmFlags = 0;
  await clientviewPage.open(1);
  expect(alert.mock.calls).toEqual([
    ['You do not have the required permission to view Contacts.', 'Error'],
  ]);
  expect(activePage()?.name).toBe('dashboard');
});

test('tells what is known of a client, its people and its places', async () => {
  expect(texts('#clientview_title')).toEqual(['Acme <i>']);
  // A tag that can be read here was escaped, since textContent would leave out a real one. The
  // birthday is stored in seconds: 86400 is one whole day after the start of 1970, so 2 January,
  // also in Sydney, where it is some hours later.
  expect(texts('#clientviewPage_content .swipeout-content')).toEqual([
    'Z Zoe Ng',
    'Status: Hot <b>VIP',
    'Source: Web Ad',
    'Latest Note: No notes have been added yet.',
    'Mobile: +61 0412 345 678',
    'Depot: 02 9999 0000',
    'Born: 02nd Jan 1970',
    'Website: acme.example',
  ]);
  expect(texts('#clientviewPage_people .clientview-head > .swipeout-content')).toEqual([
    'Zoe Ng',
    'Ben',
  ]);
  expect(texts('#clientviewPage_people .swipeout-content')).toContain('Born: 02nd Jan 1970');
  // Location 24 has only a name for attention and gets no row. Location 21 has the same text as
  // site name and for attention, and shows it once.
  expect(texts('#clientviewPage_location .clientview-head > .swipeout-content')).toEqual([
    'Depot',
    'Shipping Jo',
    'Billing',
  ]);
  // The editors read the same record: a date in it stays what it was.
  expect(clientviewPage.viewData.contacts[0]?.cacheData[2]?.value).toBe('86400');
});

test('a client can be opened before its places have come', async () => {
  const places = '"4120_crm_client_location"';
  // Takes the table away under another name, as if it had not come yet. The later tests need it
  // back under its own name.
  await promiseExecuteQuery(`ALTER TABLE ${places} RENAME TO "still_to_come"`);
  await clientviewPage.open(1);
  expect(alert).not.toHaveBeenCalled();
  expect(card().textContent).toContain('Ben');
  expect(card().textContent).not.toContain('Perth');

  await promiseExecuteQuery(`ALTER TABLE "still_to_come" RENAME TO ${places}`);
  // The card is still open and isn't opened again here: this event is what makes it read its
  // record anew.
  window.dispatchEvent(new Event('tables.changed'));
  await expect.poll(() => card().textContent).toContain('Perth');
});

test('says where nothing is known of a client', async () => {
  // Clients 2 and 3 have no row of their own. Client 2 has one contact with an empty list of
  // details, client 3 has nobody, and the two cases are told in different words.
  await clientviewPage.open(2);
  expect(texts('#clientviewPage_people .item')).toEqual(['No details yet']);
  expect(texts('#clientviewPage_location li')).toEqual(['No locations yet']);
  await clientviewPage.open(3);
  expect(texts('#clientviewPage_people li')).toEqual(['No people yet']);
});

test('people are called, texted and written to with one tap', async () => {
  const numbers = (): unknown[] => openOther.mock.calls.flat();
  // The detail "Depot" has no type that is known for phones, but its datatype makes it one, so it
  // gets a button too. The date and the website get none.
  for (const button of card().querySelectorAll<HTMLElement>(
    '#clientviewPage_content [aria-label="CALL"]',
  )) {
    button.click();
  }
  // With the prefix +61 the leading 0 of "0412 345 678" is dropped. Without a prefix "02 9999
  // 0000" keeps its 0 and loses only the blanks.
  expect(numbers()).toEqual(['tel:+61412345678', 'tel:0299990000']);

  tap('#clientviewPage_content [aria-label="SMS"]');
  const number = document.querySelector<HTMLInputElement>('#smspopupTo');
  expect(number?.value).toBe('+61412345678');
  openPopups()[0]?.close();

  // Contact 12 is the only one with an email address, so the first such button is theirs, and the
  // request below must carry that id.
  tap('#clientviewPage_people [aria-label="EMAIL"]');
  const composer = openPopups().at(-1)?.element as HTMLElement;
  (composer.querySelector('#emailpopupContent') as HTMLElement).innerHTML = 'On my way';
  const send = (): void => composer.querySelector<HTMLElement>('.emailpopup-go')?.click();
  // Sending without a network must leave the composer open with its text, so that the same message
  // can go out at the second try.
  quillavenState.offlineMode = true;
  send();
  expect(alert).toHaveBeenCalledWith('No network connection could be established.', 'Error');
  expect(composer.isConnected).toBe(true);
  quillavenState.offlineMode = false;
  send();
  await expect.poll(() => composer.isConnected).toBe(false);
  const [request] = await company.requests('crm/email', 'send');
  expect(request?.fields.send).toMatchObject({ Contact: '12', EmailTo: 'ben@example.com' });
});

test('leads to the editors of the client, its people and its places', async () => {
  tap('[data-contact-id="12"] .contact-edit');
  tap('.clientview-newcontact');
  tap('[data-location-id="22"] .location-edit');
  tap('.clientview-newlocation');
  tap('.joblist-client-newjob');
  tap('.client-view-options');
  const choices = [...document.querySelectorAll<HTMLElement>('.action-sheet .choice')];
  choices.find(({ textContent }) => textContent === 'Edit Billing Details')?.click();
  // Ids that come from a row are texts, because they are read from data attributes. The 0 of a new
  // contact is a number.
  expect(neighbours.clientEditContactPage.open.mock.calls).toEqual([
    [1, '12'],
    [1, 0],
  ]);
  expect(neighbours.clientEditLocationPage.open.mock.calls).toEqual([
    [1, '22'],
    [1, 0],
  ]);
  expect(neighbours.clientnewPage.open).toHaveBeenCalledExactlyOnceWith(1);
  // The new job gets the client, its primary contact and the name of the page to come back to.
  await vi.waitFor(() =>
    expect(neighbours.jobnewPage.newFromCRM).toHaveBeenCalledExactlyOnceWith(1, 11, 'clientview'),
  );
});

test('notes of a place come each time its tab is tapped', async () => {
  const notes = (): string[] => texts('#clientviewPage_loc_notes_22_content');
  await company.reply('note', 'listV2', { body: { data: [{ note: 'Beware <b>', type: 0 }] } });
  tap('[data-tab=notes][data-id="22"]');
  // Notes are fetched from the server after the tap, so the test has to wait for them.
  await expect.poll(notes).toEqual([expect.stringContaining('Beware <b>')]);
  const [request] = await company.requests('note', 'listV2');
  expect(request?.fields.options).toMatchObject({ locationID: '22' });
});

test('a place whose notes and documents can not be had is never said to have none', async () => {
  const notes = (): string[] => texts('#clientviewPage_loc_notes_22_content');
  const documents = (): string[] => texts('#clientviewPage_loc_res_22');
  quillavenState.offlineMode = true;
  tap('[data-tab=notes][data-id="22"]');
  // Offline the place has to say that its notes can't be shown. An empty list would read as if
  // there were none.
  await expect.poll(notes).toEqual([expect.stringContaining("can't be shown now")]);
  quillavenState.offlineMode = false;

  await company.reply('note', 'listV2', { error: 'Closed.' });
  await company.reply('crm/resources', 'listV2', { error: 'Closed.' });
  tap('[data-tab=notes][data-id="22"]');
  tap('[data-tab=resources][data-id="22"]');
  // The message and the button stand next to each other without a blank, hence the joined text.
  await expect.poll(notes).toEqual(['Closed.Try again']);
  await expect.poll(documents).toEqual(['Closed.Try again']);
  // The refusal was set for one request only. The second try gets the usual answer, an empty list,
  // and only now may the card say that there is nothing.
  tap('#clientviewPage_loc_res_22 button');
  await expect.poll(documents).toEqual(['No resources available.']);
});

test('the jobs on the device are those of this client, as they are now', async () => {
  // Stores a job for the worker who is signed in, user 31. The given fields come last and so can
  // override that.
  const keep = (id: number, fields: object): Promise<unknown> =>
    job.update.promise({ id, assignedTo: 31, title: `Job ${id}`, deleted: '0', ...fields });
  const titles = (): string[] => texts('#clientjoblistPage_content .item-title');
  await keep(1, { crmid: 1 });
  await keep(2, { crmid: 2 });
  tap('[data-crmtab=jobs]');
  await expect.poll(titles).toEqual(['Job 1']);

  // People have given a job back, or taken one, from this list.
  await keep(1, { crmid: 1, assignedTo: 0 });
  // Job 1 has just lost its worker and job 3 is new, so a list that wasn't read again would still
  // show "Job 1".
  await keep(3, { crmid: 1 });
  await joblistPage.onSaveJobFromModal();
  await expect.poll(titles).toEqual(['Job 3']);
});

test('completed jobs are those of this client, and the documents stay chosen on the way back', async () => {
  const job = { id: 7, title: 'Tap' };
  await company.reply('job', 'listCompleted', { body: { data: Array(20).fill(job) } });
  tap('[data-crmtab=jobs]');
  tap('#clientTabJobComplete');
  await expect.poll(() => texts('#joblistPage_completed_ul .item-title')).toHaveLength(20);
  const asked = await company.requests('job', 'listCompleted');
  // The list in the expectation has one entry, so a second request for the same jobs would fail
  // here too.
  expect(asked.map(({ fields }) => fields.searchOptions)).toMatchObject([
    { filterData: { clientID: '1' } },
  ]);

  tap('[data-crmtab=notes]');
  await expect.poll(() => texts('#tClientNotesTabs [aria-current]')).toEqual(['NOTES']);
  tap('[data-crmtab=resource]');
  // The choice of documents has to survive the return: the notes tab then opens on DOCUMENTS, not
  // on NOTES as it did a few lines above.
  await clientviewPage.returnFromOtherView();
  tap('[data-crmtab=notes]');
  await expect.poll(() => texts('#tClientNotesTabs [aria-current]')).toEqual(['DOCUMENTS']);
  await expect
    .poll(() => texts('#documentlistOpen_newContent'))
    .toEqual(['No resources available.']);
});

test('the leads are those of this client, for people who may see leads', async () => {
  const tab = (): HTMLElement => card().querySelector('[data-crmtab=pipeline]') as HTMLElement;
  expect(tab().checkVisibility()).toBe(false);
  myNS.session.crmFlags |= myNS.flags.PHONE_LEADS;
  // The right alone changes nothing on a card that is already drawn.
  await clientviewPage.open(1);
  const sent = { title: 'Pumps', relatedto: '', cacheData: '' };
  // Two rounds with different ids: the second tap has to ask again and not show the lead of the
  // first.
  for (const id of [7, 8]) {
    await company.reply('lead', 'list', { body: { data: [{ ...sent, id }] } });
    tab().click();
    await expect.poll(() => texts('#leadlistPage .item-text')).toEqual([`Lead ID: ${id}`]);
  }
  const [request] = await company.requests('lead', 'list');
  // The payload is sent as JSON text in a form field and has to be parsed before it can be
  // compared.
  expect(JSON.parse(String(request?.fields.payload))).toEqual({ clientID: 1, pipelineID: 0 });
  tap('.leadlist-newlead');
  expect(neighbours.leadnewPage.open).toHaveBeenCalledExactlyOnceWith(0, {
    clientID: 1,
    clientName: 'Acme <i>',
    contactID: 11,
    contactName: 'Zoe Ng',
  });
});

test('the documents are those of this client, of the kinds that the worker may see', async () => {
  const { PHONE_ACCOUNTS_INVOICES, PHONE_ACCOUNTS_EXPENSES } = myNS.flags;
  // Lists the tabs that aren't hidden and marks the current one with "!".
  const tabs = (): string[] =>
    [...card().querySelectorAll<HTMLElement>('#tClientAccountsTabs > :not([hidden])')].map(
      ({ textContent, ariaCurrent }) => `${textContent}${ariaCurrent ? '!' : ''}`,
    );
  const asked = async (type: string): Promise<unknown[]> =>
    (await company.requests(type, 'list')).map(({ fields }) => [
      fields.clientID,
      fields.searchType,
    ]);
  expect(card().querySelector('[data-crmtab=accounts]')?.checkVisibility()).toBe(false);

  myNS.session.crmFlags |= PHONE_ACCOUNTS_INVOICES | PHONE_ACCOUNTS_EXPENSES;
  await clientviewPage.open(1);
  tap('[data-crmtab=accounts]');
  // Nobody has tapped a kind yet. The card begins with quotes, which this worker may not see, so
  // the choice falls to the first kind that is offered, the invoices.
  await expect.poll(() => asked('invoice')).toEqual([['1', '1']]);
  expect(tabs()).toEqual(['INVOICES!', 'EXPENSES']);
  // The tab for all invoices is left out on the card. The names run together because no blanks
  // stand between the buttons.
  expect(texts('#invoiceTab')).toEqual(['Unpaid Overdue Paid'.replaceAll(' ', '')]);
  tap('#jobTabExpenses');
  // Expenses are asked for under the name "pay".
  await expect.poll(() => asked('pay')).toEqual([['1', '1']]);

  await clientviewPage.returnFromOtherView();
  // Coming back loads the list a second time but keeps the chosen kind, while a plain open further
  // down starts again with the first one offered.
  await expect.poll(() => asked('pay')).toHaveLength(2);
  expect(tabs()).toEqual(['INVOICES', 'EXPENSES!']);
  expect(texts('#clientViewTabButtons [aria-current]')).toHaveLength(1);
  await clientviewPage.open(1);
  expect(tabs()).toEqual(['INVOICES!', 'EXPENSES']);
});

test('who is back at the card before a contact or a place is saved sees it come', async () => {
  // Fills in one field and taps Save, but holds the answer back until the card is open again. The
  // answer must be held before the tap, and the request seen before people leave.
  const save = async (form: string, name: string, command: string): Promise<void> => {
    await vi.waitUntil(() => document.querySelector(form));
    find<HTMLInputElement>(document, `${form} ${name}`).value = 'Late';
    await company.reply(command, 'editV2', { held: true });
    // Either form has just one of these two buttons, so one selector serves both.
    find(card(), '.client-edit-save-button, .client-edit-loc-save-button').click();
    await expect.poll(() => company.requests(command, 'editV2')).toHaveLength(1);
    await clientviewPage.open(1);
  };
  await clientEditContactPage.open(1);
  await save('#form_editcontact', '[name=lastName]', 'crm/client/contact');
  // Kept to prove that the places aren't drawn again when only the people have changed: a redraw
  // would take this element out of the document.
  const place = card().querySelector('[data-location-id="21"]');
  // Opens the section of contact 12, which must still be open after the new contact has made the
  // list of people change.
  tap('[data-contact-id="12"] h2 button');
  await company.release();
  await expect.poll(() => texts('#clientviewPage_people h2')).toEqual(['Zoe Ng', 'Ben', 'Late']);
  expect(texts('#clientviewPage_people [aria-expanded=true]')).toEqual(['Ben']);
  expect(place?.isConnected).toBe(true);

  await clientEditLocationPage.open(1);
  await save('#form_editlocation', '[name=siteName]', 'crm/client/location');
  await company.release();
  await expect.poll(() => texts('#clientviewPage_location h2')).toContain('Late');
  tap('#clientviewPage_people [aria-label="CALL"]');
  // The lists have been redrawn by now. A second call would mean that listeners had piled up with
  // the redraws.
  expect(openOther).toHaveBeenCalledOnce();
});
