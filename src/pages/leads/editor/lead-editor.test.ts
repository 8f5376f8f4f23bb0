import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { close } from '../../../api/db/connection';
import { lead } from '../../../api/db/lead';
import { myNS, quillavenState } from '../../../namespace';
import { activePage, openPopups, pages } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { allHeard } from '../../../testing/all-heard';
import { storeClientTables } from '../../../testing/client-tables';
import { sampleCompany, type TestCompany } from '../../../testing/company';
import { freshDevice } from '../../../testing/device';
import { leadnewPage } from './leadnewPage';

const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
const plainAlert = vi.spyOn(window, 'alert').mockReturnValue();
/**
 * The lead page finds these on `window`. Their calls show where people would be led, without those
 * pages being drawn.
 */
const neighbours = {
  dashboardPage: { open: vi.fn() },
  leadlistPage: { open: vi.fn() },
  jobnewPage: { open: vi.fn(), openFromLead: vi.fn() },
  invoiceEditPage: { open: vi.fn(), openFromLead: vi.fn() },
  invoiceviewPage: { open: vi.fn() },
};
let company: TestCompany;

beforeAll(async () => {
  freshDevice();
  Object.assign(myNS.session, { companyID: 4120, userID: 31, countryCode: 'AU' });
  Object.assign(myNS.settings, { username: 'sam', password: 'spanner', timezoneValue: 'UTC' });
  Object.assign(window, neighbours);
  // The stages are stored out of order on purpose: 60 percent comes before 20, yet the form must
  // list 20 first. The last one has pipeline 0, so it belongs to none.
  for (const [id, pipelineID, percentage, title] of [
    [12, 1, 60, 'Quoted'],
    [11, 1, 20, 'New <b>'],
    [21, 2, 10, 'Asked'],
    [31, 0, 30, 'Loose'],
  ]) {
    await lead.update.promise({ id, pipelineID, percentage, title, deleted: 0 });
  }
  await storeClientTables({
    client: [{ id: 1, companyName: 'Acme <i>', primaryContact: 11 }],
    contact: [{ id: 11, clientID: 1, name: 'Ann' }],
  });
});
beforeEach(async () => {
  company = await sampleCompany();
  myNS.session.crmFlags = myNS.flags.PHONE_LEADS | myNS.flags.PHONE_CONTACTS;
  // Written anew for each test, since one of them empties the pipelines.
  await lead.pipeline.update.promise([
    { id: 1, title: 'Service' },
    { id: 2, title: 'Big' },
  ]);
  pages.open('dashboard', '<div class="page"></div>');
});
afterEach(() => {
  // Popups and the offline mode would otherwise reach into the next test.
  for (const popup of openPopups()) popup.close();
  quillavenState.offlineMode = false;
  vi.clearAllMocks();
});
afterAll(close);

/**
 * The cast hides that nothing may be found: the result is then null, which the polls for a row
 * that is yet to come rely on.
 */
const find = <Type extends HTMLElement = HTMLInputElement>(selector: string): Type =>
  document.querySelector<Type>(selector) as Type;
const named = (name: string): HTMLInputElement => find(`#form-newlead [name="${name}"]`);
const tap = (selector: string): void => find(selector).click();
const choose = (selector: string, value: string): void => {
  find(selector).value = value;
  // A value set by script fires no event. This one bubbles, so that listeners further up hear it
  // too.
  find(selector).dispatchEvent(new Event('change', { bubbles: true }));
};
const optionsOf = (selector: string): string[] =>
  [...find<HTMLSelectElement>(selector).options].map(({ text }) => text);
/**
 * The saves of this test in the order they were sent. `sentFor` is the id beside the payload; the
 * rest is the payload itself, unpacked.
 */
const posted = async (): Promise<Record<string, unknown>[]> =>
  (await company.requests('lead', 'edit')).map(({ fields }) => ({
    sentFor: fields.id,
    ...JSON.parse(String(fields.payload)),
  }));

/**
 * As the server sends a lead: empty texts come as false, amounts as text, and an empty `relatedto`
 * as a list.
 */
const stored = {
  id: 8,
  title: 'Pumps',
  leadReference: false,
  details: false,
  clientID: 1,
  contactID: 11,
  clientName: 'Acme',
  contactName: 'Ann',
  pipelineID: 1,
  status: 12,
  success: 0,
  expectedValue: '4800',
  expectedCloseDate: '2027-03-05',
  relatedto: [],
  history: [],
  cacheData: [
    { type: 'Mobile', value: '0412 345 678', extra: '' },
    { type: 'Website', value: 'acme.example' },
  ],
};
async function openStored(fields: object = {}): Promise<void> {
  await company.reply('lead', 'load', { body: { ...stored, ...fields } });
  await leadnewPage.open(8);
}

test('a new lead begins at the first stage of its pipeline', async () => {
  await leadnewPage.open(0, { pipelineID: 1 });
  expect(optionsOf('#leadStatus')).toEqual(['New <b>', 'Quoted']);
  expect(named('success').value).toBe('');
  choose('#leadStatus', '12');
  choose('#leadPipelineStatus', '2');
  // Stage 12 brought its 60 percent along. Changing the pipeline changes the stages on offer but
  // leaves the 60 alone, although "Asked" has 10.
  expect([optionsOf('#leadStatus'), named('success').value]).toEqual([['Asked'], '60']);
  expect(find('#leadNew_notes').checkVisibility()).toBe(false);

  // With no pipelines the choice is hidden and empty, and the stages of pipeline 0 are offered.
  await lead.pipeline.update.promise([]);
  await leadnewPage.open(0);
  expect(find('#leadPipelineStatus').checkVisibility()).toBe(false);
  expect([find('#leadPipelineStatus').value, optionsOf('#leadStatus')]).toEqual(['', ['Loose']]);
});

test('on a new phone the stages come while people write', async () => {
  // Only the first reading of each table comes back empty, as on a device that has yet to receive
  // them. The next one finds the real rows.
  vi.spyOn(lead.list, 'for').mockResolvedValueOnce({});
  vi.spyOn(lead.pipeline.list, 'for').mockResolvedValueOnce({});
  await leadnewPage.open(0, { pipelineID: 2 });
  expect(optionsOf('#leadStatus')).toEqual([]);
  named('title').value = 'Pumps';
  window.dispatchEvent(new Event('stages.changed'));
  await expect.poll(() => optionsOf('#leadStatus')).toEqual(['Asked']);
  // Drawing the choices again must lose neither the pipeline asked for at the opening nor the
  // title typed since.
  expect([named('pipelineID').value, named('title').value]).toEqual(['2', 'Pumps']);
  expect(optionsOf('#leadPipelineStatus')).toEqual(['Service', 'Big']);
});

test('is saved with a title and a client, and only once', async () => {
  await leadnewPage.open(0);
  // The job button saves a new lead first, so it meets the same check as the save button. The
  // title is asked for before the client.
  tap('.new-lead-job');
  named('title').value = 'Pumps';
  tap('.new-lead-save');
  expect(alert.mock.calls).toEqual([['Please enter a title.'], ['Please select a client.']]);

  tap('#buttonLeadSearchContact');
  await expect.poll(() => find('.vlist-client-select')).not.toBeNull();
  tap('.vlist-client-select');
  expect(openPopups()).toEqual([]);
  expect(find('#leadContactName').value).toBe('Acme <i> - Ann');

  await company.reply('lead', 'edit', { error: 'Not today.' });
  tap('.new-lead-quote');
  await vi.waitFor(() => expect(plainAlert).toHaveBeenCalledExactlyOnceWith('Not today.'));
  // A refused save leads nowhere, and the form stays ready for another try.
  expect(neighbours.invoiceEditPage.openFromLead).not.toHaveBeenCalled();

  await company.reply('lead', 'edit', { body: { success: 57 } });
  tap('.new-lead-quote');
  // The second tap comes while the first save is under way and must send nothing; the empty
  // `others` below proves it.
  tap('.new-lead-quote');
  const { openFromLead } = neighbours.invoiceEditPage;
  await vi.waitFor(() => expect(openFromLead).toHaveBeenCalledWith(57, 'quote', 'leadview'));
  await company.reply('lead', 'edit', { body: { success: 57 } });
  tap('.new-lead-save');
  await vi.waitFor(() => expect(neighbours.leadlistPage.open).toHaveBeenCalledOnce());
  // The refused save is skipped. The next one still goes out for id 0; the last one for 57, the id
  // that the reply gave, so no second lead is made.
  const [, first, again, ...others] = await posted();
  expect(others).toEqual([]);
  expect([first?.sentFor, again?.sentFor]).toEqual(['0', '57']);
  expect(first).toMatchObject({
    id: '0',
    clientID: '1',
    contactID: '11',
    clientName: 'Acme <i>',
    contactName: 'Ann',
    clientType: 'existing',
    title: 'Pumps',
    pipelineID: '1',
    status: '11',
    dateCreated: expect.stringMatching(/^\d\d \w{3} \d{4} \d\d:\d\d [ap]m$/),
  });
});

test('a lead that is saved late takes no place of the one on screen', async () => {
  // The reply to this save is held until another lead is open. When it comes at last, the quote
  // button must still lead to 8, the lead on screen.
  await company.reply('lead', 'edit', { held: true });
  await leadnewPage.open(0, { clientID: 1 });
  named('title').value = 'Oven';
  tap('.new-lead-save');
  await expect.poll(posted).toHaveLength(1);
  await openStored();
  await company.release();
  await allHeard();
  tap('.new-lead-quote');
  const { openFromLead } = neighbours.invoiceEditPage;
  await vi.waitFor(() =>
    expect(openFromLead).toHaveBeenCalledExactlyOnceWith(8, 'quote', 'leadview'),
  );
});

test('a client that comes with the lead is made once', async () => {
  // Also when people had another client in mind at first.
  await leadnewPage.open(0, { clientID: 1, contactID: 11, clientName: 'Acme', contactName: 'Ann' });
  tap('[name="clientType"][value="new"]');
  expect(named('billingName').checkVisibility()).toBe(true);
  expect(find('#leadContactName').checkVisibility()).toBe(false);
  tap('.btn-add-lead-custom');
  named('title').value = 'Oven';
  named('billingName').value = 'Blue Door';
  named('billing[city]').value = 'Perth';
  tap('.new-lead-job');
  await vi.waitFor(() => expect(neighbours.jobnewPage.openFromLead).toHaveBeenCalledOnce());
  // The form still holds what was typed for the new client. Saving again must send the client as
  // an existing one, or the company would have it twice.
  tap('.new-lead-save');
  await vi.waitFor(() => expect(neighbours.leadlistPage.open).toHaveBeenCalledOnce());
  const [made, again] = await posted();
  expect(made).toMatchObject({
    clientType: 'new',
    billingName: 'Blue Door',
    billing: { city: 'Perth' },
    detail: { 0: { id: '0', choice: '-', value: '' } },
  });
  expect(again).toMatchObject({ clientType: 'existing', clientName: 'Blue Door' });
  // Client 1 is Acme, chosen before the switch. A greater id shows that the lead has moved on to
  // the client just made.
  expect(Number(again?.clientID)).toBeGreaterThan(1);

  // Some companies' new clients have no contact.
  await company.reply('lead', 'load', { body: { id: 9, clientID: 709, clientName: 'Blue Door' } });
  tap('.new-lead-save');
  await expect.poll(posted).toHaveLength(3);
  // The loaded lead names client 709 and no contact. The contact must then go out as 0 and not
  // stay that of an earlier client.
  expect((await posted())[2]).toMatchObject({ clientID: '709', contactID: '0' });
});

test('a saved lead can get a client that is new', async () => {
  await openStored({ clientID: 0, contactID: 0, clientName: '', contactName: '' });
  tap('[name="clientType"][value="new"]');
  named('billingName').value = 'Blue Door';
  tap('.new-lead-save');
  await expect.poll(posted).toMatchObject([{ clientType: 'new', billingName: 'Blue Door' }]);
});

test('a saved lead goes back as it came, and its buttons leave changes behind', async () => {
  // No stored stage has id 77. The form has to keep it all the same, or saving would quietly move
  // the lead to another stage.
  await openStored({ status: 77 });
  expect(find('#lead-cacheData').textContent).toMatch(/Mobile:\s+0412 345 678/);
  // The session's country is AU, so the leading 0 gives way to +61.
  expect(find('.job-client-sms').dataset.number).toBe('+61 412 345 678');
  named('title').value = 'Changed';
  tap('.new-lead-job');
  tap('.new-lead-invoice');
  await vi.waitFor(() => expect(neighbours.invoiceEditPage.openFromLead).toHaveBeenCalledOnce());
  expect(neighbours.jobnewPage.openFromLead).toHaveBeenCalledExactlyOnceWith(8);
  // On a saved lead these buttons go straight to the next page: the changed title was not sent.
  expect(await posted()).toEqual([]);

  named('title').value = 'Pumps';
  tap('.new-lead-save');
  await expect.poll(posted).toHaveLength(1);
  // Nothing has changed, so the values return as they came, as form text: 77 is "77", and the two
  // that were false are empty.
  expect((await posted())[0]).toMatchObject({
    id: '8',
    title: 'Pumps',
    leadReference: '',
    details: '',
    pipelineID: '1',
    status: '77',
    success: '0',
    expectedValue: '4800',
    expectedCloseDate: '2027-03-05',
  });
});

test('leads to the first quote or invoice that was made of it', async () => {
  const { open } = neighbours.invoiceviewPage;
  // Of two quotes the first is opened, 16 and not 20. Once there is an invoice too, the quote
  // button is hidden and the other one opens invoice 5.
  await openStored({ relatedto: { quo: { 16: 16, 20: 20 } } });
  tap('.new-lead-quote');
  await openStored({ relatedto: { quo: { 16: 16 }, inv: { 5: '5', 9: '9' } } });
  expect(find('.new-lead-quote').checkVisibility()).toBe(false);
  tap('.new-lead-invoice');
  expect(open.mock.calls).toEqual([
    ['16', 'quote', 'leadview'],
    ['5', 'invoice', 'leadview'],
  ]);
});

test('tells the history of a lead, with what people add to it', async () => {
  // The `%s` stands for the client's name, and date 0 shows no date at all.
  const history = [{ idtype: 16, history: 'Made for %s', extra: '', name: '', date: 0 }];
  await openStored({ history });
  const rows = (): string[] =>
    [...find<HTMLElement>('#leadNew_notes_ul').children].map(({ textContent }) =>
      String(textContent).replace(/\s+/g, ' ').trim(),
    );
  expect(rows()).toEqual(['By: System Note: Made for Acme']);
  tap('.lead-addnote');
  find('#popupNote').value = 'Ring <b>';
  // `requestSubmit` fires the submit event as a tap would; `submit` would pass the listeners by.
  find<HTMLFormElement>('#cnewnote_popup form').requestSubmit();
  await expect.poll(rows).toHaveLength(2);
  // The new note stands above the older entry, and its markup is shown as text.
  expect(rows()[0]).toMatch(/^By: Sam Okafor \d.* Note: Ring <b>$/);
  const [note] = await company.requests('note', 'add');
  expect(note?.fields).toMatchObject({ clientID: '1', leadID: '8', note: 'Ring <b>' });
});

test('people stay where they are when a lead cannot be had', async () => {
  await company.reply('lead', 'load', { error: 'Gone.' });
  await company.reply('lead', 'load', { body: { data: null } });
  // The first reply is an error with words of its own. The second succeeds but holds no lead, so
  // the page has to find the words itself.
  for (const id of [8, 9]) await leadnewPage.open(id);
  const missing = 'This lead couldn’t be loaded. It may have been deleted.';
  expect(plainAlert.mock.calls).toEqual([['Gone.'], [missing]]);
  quillavenState.offlineMode = true;
  await leadnewPage.open(0);
  expect(alert.mock.calls).toEqual([['Unable to create Leads in offline mode.', 'Offline Mode']]);
  expect(activePage()?.name).toBe('dashboard');
  // The app is still offline, but this way in does open the form. The names belong to the ids 1
  // and 11 stored at the start.
  await leadnewPage.newFromCRM('1', '11');
  expect(find('#leadContactName').value).toBe('Acme <i> - Ann');

  // There is no way to the list now.
  tap('.lead-back');
  expect(neighbours.dashboardPage.open).toHaveBeenCalledOnce();
});

test('who comes back from a document finds the lead at once, and is never kept there', async () => {
  const history = [{ idtype: 3, history: 'Quoted', extra: '', name: '', date: 0 }];
  const comeBack = (): void => {
    pages.open('invoiceview', '<div class="page"></div>');
    // The opening isn't awaited, so the check right after it sees what is there before the server
    // has answered.
    void leadnewPage.open(8);
  };
  await openStored({});
  await company.reply('lead', 'load', {
    body: { ...stored, history, title: 'Two pumps' },
    held: true,
  });
  comeBack();
  expect(named('title').value).toBe('Pumps');
  named('details').value = 'Ring first';
  await company.release();
  await expect.poll(() => find('#leadNew_notes_ul').textContent).toContain('Quoted');
  // The late reply adds the history but overwrites no field: the title stays "Pumps" though the
  // server now says "Two pumps", and the typed details stay as well.
  expect([named('title').value, named('details').value]).toEqual(['Pumps', 'Ring first']);

  await company.reply('lead', 'load', { error: 'Busy.' });
  // With the kept lead emptied, a failed load leaves nothing to show, so people are taken to the
  // list.
  leadnewPage.leadData = {};
  comeBack();
  await expect.poll(() => neighbours.leadlistPage.open.mock.calls.length).toBe(1);

  // Whoever has asked for another page meanwhile gets that one.
  await company.reply('lead', 'load', { error: 'Busy.', held: true });
  comeBack();
  // This is the fourth load of the test. The other page may be asked for only once it is on its
  // way, or the test would miss the moment it is about.
  await expect.poll(async () => (await company.requests('lead', 'load')).length).toBe(4);
  pages.beginNavigation();
  await company.release();
  await allHeard();
  // Still the one call from before: the late failure must not pull people away from the page they
  // asked for.
  expect(neighbours.leadlistPage.open).toHaveBeenCalledOnce();
});

test('an empty date tells what it is for, and a day that was picked stays', async () => {
  await openStored({ expectedCloseDate: '' });
  const field = find('#leadDueDate');
  // Type and `readOnly` change together: an empty field is plain text that can't be typed in, and
  // a tap turns it into a date input.
  const look = (): unknown[] => [field.type, field.readOnly];
  expect(look()).toEqual(['text', true]);
  field.click();
  expect(look()).toEqual(['date', false]);
  choose('#leadDueDate', '2027-04-01');
  expect(look()).toEqual(['date', false]);
  choose('#leadDueDate', '');
  // Emptying the date brings the plain field back, while the picked day above left the date input
  // in place.
  expect(look()).toEqual(['text', true]);
});
