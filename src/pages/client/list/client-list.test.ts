/*
 * Drives the client list the way people do, by taps, typed searches and events, against a device
 * database and a sample company, and reads the outcome back from the drawn rows. The pages that
 * the list leads to are mocks on window, except for the notes page, whose popup is looked at. The
 * tests share one database and depend on their order: the first needs it without clients, the
 * third stores the clients that later ones search, swipe and mail, and rows added after that stay
 * for the rest.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { close } from '../../../api/db/connection';
import { sync } from '../../../api/sync';
import { myNS, quillavenState } from '../../../namespace';
import { activePage, openPopups, pages } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { storeClientTables } from '../../../testing/client-tables';
import { sampleCompany, type TestCompany } from '../../../testing/company';
import { freshDevice } from '../../../testing/device';
import { notelistPage } from '../../notes/notelistPage';
import { clientlistPage } from './clientlistPage';

const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
const neighbours = {
  clientviewPage: { open: vi.fn() },
  clientnewPage: { open: vi.fn() },
  leadnewPage: { open: vi.fn(), newFromCRM: vi.fn() },
  jobnewPage: { open: vi.fn(), newFromCRM: vi.fn() },
  invoiceEditPage: { open: vi.fn() },
  invoicelistPage: { open: vi.fn(), smsModal: vi.fn() },
  dashboardPage: { open: vi.fn() },
};
let company: TestCompany;

/**
 * The stored text of a contact with one detail. The dialling code goes into extra, apart from the
 * number, because prepareRow joins the two only if extra isn't empty and value equals the client's
 * own number.
 */
const mobile = (value: string, extra = ''): string =>
  JSON.stringify([{ type: 'Mobile', value, extra }]);

/**
 * Each row covers a case: "apple" must come under a capital A, client 3 has no company name and is
 * listed by its contact "avocado", and client 4 points to a contact 99 that isn't stored, so that
 * no list shows it. The "<b>" in a name must come out as text. Client 2 has a second contact, who
 * appears only when all contacts are listed.
 */
const storeClients = (): Promise<void> =>
  storeClientTables({
    client: [
      { id: 1, companyName: 'Banana', primaryContact: 11, primaryContactName: 'Zoe' },
      {
        id: 2,
        companyName: 'apple',
        primaryContact: 12,
        primaryContactName: 'Ana <b>',
        primaryContactPhone: '0412345678',
        primaryContactEmail: 'ana@example.com',
      },
      { id: 3, companyName: '', primaryContact: 14, primaryContactName: 'avocado' },
      { id: 4, companyName: 'Nobody', primaryContact: 99 },
    ],
    contact: [
      { id: 11, clientID: 1, name: 'Zoe' },
      { id: 12, clientID: 2, name: 'Ana <b>', cacheData: mobile('0412345678', '+61') },
      { id: 13, clientID: 2, name: 'Ben', cacheData: mobile('0499') },
      { id: 14, clientID: 3, name: 'avocado', cacheData: mobile('', '+61') },
    ],
  });

beforeAll(() => {
  freshDevice();
  Object.assign(myNS.session, { companyID: 4120, userID: 31, crmFlags: 0 });
  Object.assign(myNS.settings, { username: 'sam', password: 'spanner' });
  Object.assign(window, neighbours, { notelistPage });
});
beforeEach(async () => {
  company = await sampleCompany();
  // Set anew before each test, since the first one takes the permission away and others switch to
  // all contacts.
  myNS.session.crmFlags = myNS.flags.PHONE_CONTACTS;
  myNS.settings.showNonPrimaryContacts = 0;
});
afterEach(() => {
  for (const popup of openPopups()) popup.close();
  quillavenState.offlineMode = false;
  // This forgets the calls but keeps what the mocks return, so alert still resolves at once in the
  // next test.
  vi.clearAllMocks();
});
afterAll(close);

const list = (): HTMLElement => document.querySelector('#clientlistPage_listGroup') as HTMLElement;
/** The titles, and of each row the client with its contact. */
const rows = (): string[] =>
  [...list().querySelectorAll<HTMLElement>('li')].map((row) =>
    row.matches('.list-group-title')
      ? row.textContent
      : `${row.querySelector('.clientlist-load-client')?.getAttribute('key')}/${row.querySelector<HTMLElement>('.client-sms')?.dataset.key}`,
  );
/**
 * Taps the first match in the document. If there is none nothing happens, and the test fails only
 * at what it expects afterwards.
 */
const tap = (selector: string): void => document.querySelector<HTMLElement>(selector)?.click();
const search = (text: string): void => {
  const input = activePage()?.element.querySelector('input') as HTMLInputElement;
  input.value = text;
  input.dispatchEvent(new Event('input', { bubbles: true }));
};

test('tells why there is no list', async () => {
  // Something has to be the active page beforehand, to show at the end that none of the three
  // refusals has replaced it.
  pages.open('dashboard', '<div class="page"></div>');
  myNS.session.crmFlags = 0;
  await clientlistPage.open();
  // With the permission back, open gets as far as the check for clients. The database has none
  // yet, and the answer then depends on whether a synchronisation is running.
  myNS.session.crmFlags = myNS.flags.PHONE_CONTACTS;
  await clientlistPage.open();
  sync.inSync = true;
  await clientlistPage.open();
  sync.inSync = false;
  expect(alert.mock.calls).toEqual([
    ['You do not have the required permission to view Contacts.', 'Error'],
    ['CRM has not been setup yet.', 'CRM'],
    ['Please wait for sync to complete.', 'CRM'],
  ]);
  expect(activePage()?.name).toBe('dashboard');
});

test('a list that the synchronisation has yet to fill says so', async () => {
  // Even without rows, this makes the difference to the test before: during a synchronisation the
  // page now opens and explains itself in its notice, where it was refused with an alert.
  await storeClientTables({});
  sync.inSync = true;
  await clientlistPage.open();
  const notice = activePage()?.element.querySelector('.searchbar-not-found');
  await expect.poll(() => notice?.textContent).toBe('Please wait for sync to complete.');
  expect(notice?.checkVisibility()).toBe(true);
  // The flag goes down before the event goes out, so that whoever looks at it on "sync.over" finds
  // the synchronisation finished.
  sync.inSync = false;
  window.dispatchEvent(new Event('sync.over'));
  await expect.poll(() => notice?.textContent).toBe('Nothing found');
});

test('lists clients or all their contacts, under the letters of their names', async () => {
  await storeClients();
  await clientlistPage.open();
  expect(rows()).toEqual(['A', '2/12', '3/14', 'B', '1/11']);
  expect(document.querySelector('.toast')?.textContent).toBe('Swipe for more actions.');

  // With all contacts, Ben gets a row of his own as 2/13. The titles follow the order of the rows,
  // which is why B stands before A here.
  myNS.settings.showNonPrimaryContacts = 1;
  await clientlistPage.open();
  expect(rows()).toEqual(['B', '1/11', 'A', '2/12', '2/13', '3/14']);
  // Two rows have this key by now, 2/12 and 2/13, and the first is tapped. The key is read from an
  // attribute, so the client page gets the text "2" and not a number.
  tap('.clientlist-load-client[key="2"]');
  expect(neighbours.clientviewPage.open).toHaveBeenCalledExactlyOnceWith('2');
});

// A query of digits alone loses its spaces, plus and leading zeros: "0412 345" becomes "412345",
// which is part of the number with its dialling code, and "+61" becomes "61". Contact 14 has that
// code too but no number, so "+61" doesn't find it. "0412 ana" isn't a number, keeps its zero and
// finds nothing. Case and outer spaces don't matter, and "<B>" is looked for as it stands.
test.each([
  ['0412 345', ['A', '2/12']],
  ['+61', ['A', '2/12']],
  [' ZOE', ['B', '1/11']],
  ['14', ['A', '3/14']],
  ['ana <B>', ['A', '2/12']],
  ['0412 ana', []],
])('a search for "%s"', async (query, found) => {
  await clientlistPage.open();
  search(query);
  // Read without waiting, so the list has to be filtered by the time the input event has been
  // handled. The notice may follow a little later.
  expect(rows()).toEqual(found);
  const notice = activePage()?.element.querySelector('.searchbar-not-found');
  await expect.poll(() => notice?.checkVisibility()).toBe(found.length === 0);
});

test('clients that arrive later join the list, and what is searched stays so', async () => {
  await clientlistPage.open();
  // "b" finds Banana by its name and apple by its contact "Ana <b>". Beta has to join them without
  // the query being typed again.
  search('b');
  await storeClientTables({
    client: [{ id: 5, companyName: 'Beta', primaryContact: 15 }],
    contact: [{ id: 15, clientID: 5, name: 'Di' }],
  });
  window.dispatchEvent(new Event('tables.changed'));
  await expect.poll(rows).toEqual(['A', '2/12', 'B', '1/11', '5/15']);
});

test('a swiped row offers what people do with the client and the contact', async () => {
  myNS.settings.showNonPrimaryContacts = 1;
  await clientlistPage.open();
  const rowOf = (contactID: number): Element | null | undefined =>
    list().querySelector(`.client-sms[data-key="${contactID}"]`)?.closest('.swipeout');
  const [first, second] = [rowOf(12), rowOf(13)];
  const act = (name: string): void =>
    second?.querySelector<HTMLElement>(`.client-${name}`)?.click();
  // Most of these wait for their page before they do anything, so the calls are checked only once
  // the popup of the note is there.
  for (const name of ['newlead', 'newjob', 'newquote', 'newinvoice', 'sms', 'newnote']) act(name);
  const { leadnewPage, jobnewPage, invoiceEditPage, invoicelistPage } = neighbours;
  const client = { billingname: 'apple', clientid: '2' };
  await vi.waitFor(() => expect(openPopups()).toHaveLength(1));
  expect(leadnewPage.newFromCRM).toHaveBeenCalledExactlyOnceWith('2', '13');
  expect(jobnewPage.newFromCRM).toHaveBeenCalledExactlyOnceWith('2', '13', 'clientlist');
  expect(invoiceEditPage.open.mock.calls).toEqual([
    [0, 'quote', 'clientlist', client],
    [0, 'invoice', 'clientlist', client],
  ]);
  expect(invoicelistPage.smsModal).toHaveBeenCalledOnce();
  expect(openPopups()[0]?.element.textContent).toMatch(/Contact\s+apple/);

  // The number is called as it is dialled from abroad, and shown as it was stored.
  const call = first?.querySelector<HTMLAnchorElement>('.telephone-link');
  // The stored "0412345678" equals the client's own number and has the code "+61", so the zero
  // gives way to the code. Contact 14 has a code with an empty number, and gets no link.
  expect(call?.href).toBe('tel:+61412345678');
  expect(first?.textContent).toContain('Mobile: 0412345678');
  expect(rowOf(14)?.querySelector('.telephone-link')).toBeNull();
});

test('an e-mail that could not be sent stays to be sent again', async () => {
  await clientlistPage.open();
  tap('.client-email[data-key="12"]');
  const composer = openPopups()[0]?.element as HTMLElement;
  const message = composer.querySelector('#emailpopupContent') as HTMLElement;
  message.innerHTML = 'On my way';
  quillavenState.offlineMode = true;
  tap('.emailpopup-go');
  // The alert is expected right after the tap, and the composer must still be in the document with
  // its text, because the second attempt uses that same popup.
  expect(alert).toHaveBeenCalledWith('No network connection could be established.', 'Error');
  expect([composer.isConnected, message.textContent]).toEqual([true, 'On my way']);

  quillavenState.offlineMode = false;
  tap('.emailpopup-go');
  await expect.poll(openPopups).toEqual([]);
  const [request] = await company.requests('crm/email', 'send');
  expect(request?.fields.send).toMatchObject({
    Contact: '12',
    EmailTo: 'ana@example.com',
    leadID: '0',
    Content: 'On my way',
    BCC: 'false',
  });
});

test('leads to a new client and back to the menu', async () => {
  await clientlistPage.open();
  tap('.clientlist-newclient');
  expect(neighbours.clientnewPage.open).toHaveBeenCalledExactlyOnceWith(0);
  tap('.clientlist-back');
  expect(neighbours.dashboardPage.open).toHaveBeenCalledOnce();
});

test('who reads far down stays there when clients arrive', async () => {
  const many = (first: number, name: string): Promise<void> => {
    const ids = Array.from({ length: 300 }, (_none, index) => first + index);
    return storeClientTables({
      client: ids.map((id) => ({ id, companyName: `${name} ${id}`, primaryContact: id })),
      contact: ids.map((id) => ({ id, clientID: id, name: 'Di' })),
    });
  };
  const scroller = (): HTMLElement => list().parentElement as HTMLElement;
  // Finds the row just inside the upper edge by its place on the screen, so this needs a real
  // layout. A title there has no billing name and gives undefined, which the poll below passes
  // over.
  const atTop = (): string | null | undefined => {
    const { left, top } = scroller().getBoundingClientRect();
    const row = document.elementFromPoint(left + 20, top + 1)?.closest('li');
    return row?.querySelector('.billing-name')?.textContent;
  };
  await many(1000, 'Mill');
  await clientlistPage.open();
  // At about 140 pixels a row this is some 64 rows down, far enough for the rows at the top not to
  // be drawn any more.
  scroller().scrollTop = 9000;
  await expect.poll(atTop).toMatch(/^Mill/);
  const seen = atTop();
  // "Dock" sorts before "Mill", so 300 rows come in above the one being read. If the list kept its
  // scroll position in pixels, another client would be at the top.
  await many(2000, 'Dock');
  window.dispatchEvent(new Event('tables.changed'));
  // The four clients from before and the first 300 make 304, so more than 600 means that the
  // second batch has been read.
  await expect.poll(() => clientlistPage.itemList.length).toBeGreaterThan(600);
  expect(atTop()).toBe(seen);
});
