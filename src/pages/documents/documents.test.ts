/*
 * Runs the document library, its picker and the list inside a record's page against a sample
 * company, with dialogs, printing and window opening replaced by spies. Categories are written
 * once, while documents, permissions and spy calls are set anew before each test. The tests then
 * tap rows and compare three things: what the page shows, what the spies were called with and
 * which requests reached the company. Held replies let a test act while a download or a list is
 * still on its way.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { close } from '../../api/db/connection';
import { resourcesCategory } from '../../api/db/resources/categories';
import { resources } from '../../api/db/resources/resources';
import { deleteFile, exists, writeFile } from '../../api/file-tree/data-files';
import { myNS, quillavenState } from '../../namespace';
import { activePage, openPopups, pages } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { printer } from '../../platform/printer';
import '../../shell/collapsible-sections';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { grouped, inOrder } from './grouping';
import { resourcelistPage } from './resourcelistPage';

// Its own viewers take every kind of file.
vi.hoisted(() => vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('Android'));

const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
/**
 * In these tests 1 agrees and 2 declines. The default is set before each test.
 */
const confirm = vi.spyOn(dialogs, 'confirm');
const open = vi.spyOn(window, 'open').mockReturnValue(window);
const print = vi.spyOn(printer, 'print').mockResolvedValue();
/**
 * Ends in the company's id, as set below. Tests write and delete files here to make the phone's
 * files agree or disagree with the records.
 */
const FOLDER = 'r4120';
let company: TestCompany;

beforeAll(async () => {
  freshDevice();
  Object.assign(myNS.session, { userID: 31, companyID: 4120, flags: 0 });
  const ofCompany = { companyID: 4120, deleted: 0 };
  await resourcesCategory.update.promise({
    resource: [
      { id: 71, title: 'Safety', ...ofCompany },
      { id: 72, title: 'brochures', ...ofCompany },
      { id: 73, title: 'Job Attachments', ...ofCompany },
    ],
    resourceCat: [{ id: 711, categoryID: 71, title: 'Ladders', ...ofCompany }],
  });
});
beforeEach(async () => {
  // Has to come first, since the documents' addresses are built from the company's.
  company = await sampleCompany();
  Object.assign(myNS.session, { crmFlags: myNS.flags.PHONE_RESOURCES });
  quillavenState.offlineMode = false;
  for (const popup of openPopups()) popup.close();
  // Forgets the calls of the test before but keeps what the spies return, so counts start from
  // zero in each test.
  vi.clearAllMocks();
  confirm.mockResolvedValue(1);
  const address = `${company.address}file/company/4120/`;
  const document = (id: number, name: string, file: string, more = {}) =>
    resources.update.promise({ id, name, file, url: `${address}${file}`, ...more });
  // The markup in the description is there to show that it appears as plain text.
  await document(1, 'Service MANUAL', 'rosewood-floor-plan.png', { description: '<b>new</b>' });
  await document(2, 'Ladders after rain', 'van.png', { categoryID: 71, subCategoryID: 711 });
  await document(3, 'Prices', 'Prices.PDF', { categoryID: 72 });
  await document(4, 'Logo.PNG', 'logo.png');
  await document(6, 'Key of the gate', 'key.txt', { categoryID: 73 });
  await document(5, 'Tap', 'tap-before.jpg', { jobID: 7, categoryID: 71 });
  // A test may have downloaded these. Without their removal the next one would find them on the
  // phone and get other questions.
  for (const file of ['rosewood-floor-plan.png', 'van.png']) await deleteFile(FOLDER, file);
});
afterAll(close);

/**
 * Fetches what window.open was given, so that tests can compare the contents and not just the
 * address.
 */
const opened = async (): Promise<Blob[]> =>
  Promise.all(open.mock.calls.map(async ([address]) => (await fetch(String(address))).blob()));
const page = (): HTMLElement => activePage()?.element as HTMLElement;
/**
 * The cast hides that a missing row is null, which some tests check for. Pass the popup's element
 * to look only there, as the same document may also have a row in the page below.
 */
const row = (id: number, within: ParentNode = document): HTMLElement =>
  within.querySelector(`.resource-select[resourceid="${id}"]`) as HTMLElement;
const status = (id: number): string | null | undefined =>
  document.querySelector(`#resource_status_${id}`)?.textContent;
/**
 * Rows in a closed section are in the page but not visible, so this also tells which sections are
 * open.
 */
const visible = (selector: string): string[] =>
  [...page().querySelectorAll<HTMLElement>(selector)]
    .filter((element) => element.checkVisibility())
    .map(({ textContent }) => textContent.trim());
const titles = (): string[] => visible('.resource-select .item-title');

test('the library has its categories in order, and is searched across them', async () => {
  await resourcelistPage.open();
  // The lower-case "brochures" stands before "Job Attachments": the order takes no notice of case,
  // and "Unassigned" comes ahead of the alphabet.
  expect(visible('.resource-category')).toEqual([
    'Unassigned',
    'brochures',
    'Job Attachments',
    'Safety',
  ]);
  // Only Job Attachments starts open. The logo has no row at all here, though the picker further
  // down offers it.
  expect(titles()).toEqual(['Key of the gate']);
  expect(row(4)).toBeNull();
  expect(row(1).textContent).toContain('Description: <b>new</b>');

  const input = page().querySelector('input') as HTMLInputElement;
  const search = (text: string): void => {
    input.value = text;
    input.dispatchEvent(new Event('input', { bubbles: true }));
  };
  // Neither the spaces around the text nor its case matter, and a match shows without the section
  // headings.
  search(' LADDERS ');
  expect([titles(), visible('.qv-accordion-item')]).toEqual([['Ladders after rain'], []]);
  // None of the names, descriptions or file names above contains this word.
  search('print');
  expect(visible('.searchbar-not-found')).toEqual(['Nothing found']);
  search('');
  expect(visible('.qv-accordion-item')).toHaveLength(5);
});

test('documents that come while people look join the list, which stays as they have it', async () => {
  await resourcelistPage.open();
  // Looked up anew on each use, because a redrawn list may have replaced the element. Place 3 is
  // Safety, the last in the order checked above.
  const section = (): HTMLElement =>
    page().querySelectorAll<HTMLElement>('.resource-category')[3] as HTMLElement;
  section().click();
  await resources.update.promise({ id: 7, name: 'Harness', file: 'a.png', categoryID: 71 });
  window.dispatchEvent(new Event('resources.changed'));
  // Safety is still open after the redraw. Harness has no subcategory and comes before the
  // document in Ladders. Tap has the same category but belongs to job 7, so it isn't listed.
  await expect.poll(titles).toEqual(['Key of the gate', 'Harness', 'Ladders after rain']);
  section().click();
  expect(titles()).toEqual(['Key of the gate']);
  // The setup writes only documents 1 to 6 and wouldn't take this one out for the tests that
  // follow.
  await resources.update.promise({ id: 7, deleted: 1 });
});

test('the documents of a job itself stand without a heading', () => {
  const document = {
    name: '',
    description: '',
    file: 'a.pdf',
    url: '',
    downloaded: 0,
    crmID: 0,
    dateModified: 0,
    subCategoryID: 0,
    subcategoryTitle: '',
  };
  // Documents 1 and 2 share category 9, but the second has a job: it goes under "_0" with an empty
  // title, between the unassigned ones and the category.
  const list = inOrder(
    grouped([
      { ...document, id: 1, jobID: 0, categoryID: 9, categoryTitle: 'Job Attachments' },
      { ...document, id: 2, jobID: 7, categoryID: 9, categoryTitle: 'Job Attachments' },
      { ...document, id: 3, jobID: 0, categoryID: -1, categoryTitle: 'Unassigned' },
    ]),
  );
  // The order of the keys is part of the check. With the underscore they keep the order of
  // insertion, while bare keys such as "0" and "9" would be sorted by number.
  expect(Object.entries(list).map(([key, { title }]) => [key, title])).toEqual([
    ['_-1', 'Unassigned'],
    ['_0', ''],
    ['_9', 'Job Attachments'],
  ]);
});

test('a document is downloaded once people agree, deleted, and asked for again', async () => {
  await resourcelistPage.open();
  confirm.mockResolvedValueOnce(2);
  await resourcelistPage.chooseItem(row(2));
  expect(confirm.mock.lastCall?.slice(0, 2)).toEqual([
    'This resource has not been downloaded. Do you wish to download it?',
    'Download',
  ]);
  expect([status(2), open.mock.calls.length]).toEqual(['Status: Not Downloaded', 0]);

  // A real click goes through the page's own listener and gives no promise to wait for, hence the
  // poll. The default answer agrees to the download.
  row(2).click();
  await expect.poll(() => open.mock.calls.length).toBe(1);
  expect(await opened()).toMatchObject([{ type: 'image/png' }]);
  expect(status(2)).toBe('Status: Downloaded');
  expect(await resources.fetchData.promise(2)).toMatchObject({ downloaded: 1 });
  await resourcelistPage.chooseItem(row(2));
  // One question was declined and one agreed to. The third tap finds the file on the phone and
  // opens it without asking.
  expect(confirm).toHaveBeenCalledTimes(2);

  await resourcelistPage.tapHold(row(2));
  expect(status(2)).toBe('Status: Deleted');
  expect(await exists(FOLDER, 'van.png')).toBeUndefined();
  confirm.mockResolvedValueOnce(2);
  await resourcelistPage.chooseItem(row(2));
  expect(confirm.mock.lastCall?.[1]).toBe('Download');
});

test('what is on the phone can be used when there is something newer, or no way to get it', async () => {
  // Written without marking the record as downloaded, which makes the page ask about a newer
  // version instead of a first download.
  await writeFile(FOLDER, 'van.png', 'old');
  await resourcelistPage.open();
  confirm.mockResolvedValueOnce(2);
  await resourcelistPage.chooseItem(row(2));
  expect(confirm.mock.lastCall?.[1]).toBe('Download new version?');
  quillavenState.offlineMode = true;
  await resourcelistPage.chooseItem(row(2));
  // The first copy was opened after declining the new version, the second while offline, without a
  // question.
  expect(await Promise.all((await opened()).map((file) => file.text()))).toEqual(['old', 'old']);

  await resourcelistPage.chooseItem(row(1));
  expect(alert).toHaveBeenCalledExactlyOnceWith(expect.stringContaining('offline'), 'Offline Mode');
  // The one question came before going offline. Document 1 isn't on the phone, so its tap leads to
  // the alert and opens nothing.
  expect([confirm.mock.calls.length, open.mock.calls.length]).toEqual([1, 2]);
});

test('a document that went missing is fetched again; one that can not be had says so', async () => {
  // The record says downloaded while the setup has deleted the file, so the two disagree.
  await resources.setDownloaded.promise(1, true);
  await resourcelistPage.open();
  const file = 'company/4120/rosewood-floor-plan.png';
  // The reply waits for release(), which keeps the download running while the second tap and the
  // redraw happen.
  await company.reply('file', file, { held: true });
  const taps = [resourcelistPage.chooseItem(row(1)), resourcelistPage.chooseItem(row(1))];
  // Wait for the request before going on, or the redraw might come before the download has begun.
  await vi.waitFor(async () => expect(await company.requests('file', file)).toHaveLength(1));
  // The list is drawn anew while the document comes.
  window.dispatchEvent(new Event('resources.changed'));
  await company.release();
  await Promise.all(taps);
  expect(confirm.mock.calls[0]?.[0]).toContain('can not be found on the phone');
  expect(open).toHaveBeenCalledOnce();

  // An address that can't be fetched makes the download fail after people have agreed to it.
  await resources.update.promise({ id: 3, name: 'Prices', file: 'Prices.PDF', url: 'none:' });
  await resourcelistPage.open();
  await resourcelistPage.chooseItem(row(3));
  expect(status(3)).toBe(
    'Status: Prices.PDF Failed to download, please check your internet connection and try again.',
  );
  // Still the one opening from the first half: the failed download added none.
  expect(open).toHaveBeenCalledOnce();
});

test('who leaves while a document comes and taps it anew gets it, from the same download', async () => {
  await resources.setDownloaded.promise(1, true);
  await resourcelistPage.open();
  const file = 'company/4120/rosewood-floor-plan.png';
  await company.reply('file', file, { held: true });
  const left = resourcelistPage.chooseItem(row(1));
  await vi.waitFor(async () => expect(await company.requests('file', file)).toHaveLength(1));
  // Opening the library again stands for leaving it, and the second tap is on a row of the new
  // page.
  await resourcelistPage.open();
  const again = resourcelistPage.chooseItem(row(1));
  await company.release();
  await Promise.all([left, again]);
  // Two taps, one opening and one request: the second tap joins the running download instead of
  // starting its own.
  expect(open).toHaveBeenCalledOnce();
  expect(await company.requests('file', file)).toHaveLength(1);
});

test('the picker hands over the picture that people choose', async () => {
  const pick = vi.fn();
  await resourcelistPage.popup(pick, ['png', 'jpg'], { jobID: 7 });
  const { element } = openPopups()[0] ?? {};
  // The PDF is left out because only png and jpg were asked for. The tap picture belongs to job 7,
  // which was passed along, so it is offered here.
  expect([row(3, element), row(4, element), row(5, element)].map(Boolean)).toEqual([
    false,
    true,
    true,
  ]);
  await resourcelistPage.chooseItem(row(2, element));
  expect(pick.mock.lastCall?.[0].name).toBe('van.png');
  // Choosing closes the popup and hands the file to the callback, without opening it in a window.
  expect([openPopups().length, open.mock.calls.length]).toEqual([0, 0]);

  // A picker closed without a choice must not catch the next tap in the library: that one opens
  // the document, and the callback stays at its single call.
  await resourcelistPage.popup(pick);
  openPopups()[0]?.close();
  await resourcelistPage.open();
  await resourcelistPage.chooseItem(row(2));
  expect([pick.mock.calls.length, open.mock.calls.length]).toEqual([1, 1]);
});

test("a record's documents come from the server, the latest asked for", async () => {
  pages.open('client', '<div class="page"><div id="documents"></div></div>');
  const element = page().querySelector('#documents') as HTMLElement;
  await writeFile(FOLDER, 'tap-before.jpg', 'x');
  await company.reply('crm/resources', 'listV2', { held: true });
  const late = resourcelistPage.openInCRMContainer('#documents', null, { crmID: 702 });
  // The first request has to be under way before the second list is asked for, so that the held
  // reply goes to the first.
  await vi.waitFor(async () =>
    expect(await company.requests('crm/resources', 'listV2')).toHaveLength(1),
  );
  await resourcelistPage.openInCRMContainer('#documents', null, { jobID: 2104 });
  await company.release();
  await late;
  // The answer for 702 arrived last but belongs to the older call, so the list for job 2104 stays.
  expect([titles(), status(4005)]).toEqual([['Tap before the repair'], 'Status: Downloaded']);

  await resourcelistPage.openInCRMContainer(element, null, { crmID: 1 });
  expect(element.textContent).toBe('No resources available.');
  // This list is read from the server, so offline there is a message in its place.
  quillavenState.offlineMode = true;
  await resourcelistPage.openInCRMContainer(element, null, { crmID: 702 });
  expect(element.textContent).toContain('offline mode');
});

test('only PDFs are printed; every document can be sent', async () => {
  await writeFile(FOLDER, 'Prices.PDF', 'x');
  await resources.setDownloaded.promise(3, true);
  await resourcelistPage.open();
  // Prices is the only PDF in the library, and its ending counts in capitals too.
  expect(page().querySelectorAll('.resource-print')).toHaveLength(1);
  page().querySelector<HTMLElement>('.resource-print')?.click();
  await expect.poll(() => print.mock.lastCall?.[1]).toBe('Prices.PDF');

  page().querySelector<HTMLElement>('.resource-email[data-resourceid="3"]')?.click();
  expect(document.querySelector('#emailpopupSubject')?.textContent).toBe('Resource - Prices');
  (document.querySelector('#emailpopupTo') as HTMLTextAreaElement).value = 'amy@example.com';
  document.querySelector<HTMLElement>('.emailpopup-go')?.click();
  await expect.poll(() => openPopups().length).toBe(0);
  const [sent] = await company.requests('resource', 'email');
  // Form fields arrive as text, so the number and the boolean are compared as strings.
  expect(sent?.fields).toMatchObject({ id: '3', to: 'amy@example.com', bcc: 'false' });
});

test('the library is closed to workers who may not read it', async () => {
  myNS.session.crmFlags = 0;
  // Gives the test a known page to stay on. If the library opened in spite of the missing right,
  // the active page would have another name.
  pages.open('dashboard', '<div class="page"></div>');
  await resourcelistPage.open();
  expect(alert.mock.lastCall).toEqual([
    'You do not have the required permission to access Resources.',
    'Error',
  ]);
  expect(activePage()?.name).toBe('dashboard');
});
