/*
 * Drives the asset view through its page and popup against a sample company, and checks the text
 * on screen, the requests sent and the alerts shown. The device and session are set up once, while
 * each test gets a new company and starts on line with no types known. Afterwards popups are
 * closed and a bare dashboard replaces the page, so nothing drawn by one test is found by the
 * next. Much of the work is asynchronous, so many checks poll until the screen or the requests
 * have caught up.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { myNS, quillavenState } from '../../../namespace';
import { activePage, openPopups, pages } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { fileChooser } from '../../../platform/file-chooser';
import { sampleCompany, type TestCompany } from '../../../testing/company';
import { freshDevice } from '../../../testing/device';
import { assetDetailListPage } from '../list/assetDetailListPage';
import { assetSchemaListPage } from '../types/assetSchemaListPage';
import { assetDetailViewPage } from './assetDetailViewPage';
import { attachmentRow } from './attachments';

/**
 * Stands in for the real dialog for the whole file: clearAllMocks forgets its calls but keeps it
 * mocked.
 */
const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
let company: TestCompany;

beforeAll(() => {
  freshDevice();
  Object.assign(myNS.session, { companyID: 4120, userID: 31 });
  Object.assign(myNS.settings, { username: 'sam', password: 'spanner' });
  myNS.settings.timezoneValue = 'Australia/Sydney';
});
beforeEach(async () => {
  company = await sampleCompany();
  // Without this, getColumns would answer from the types of the previous test's company.
  assetSchemaListPage.data = {};
  quillavenState.offlineMode = false;
});
afterEach(() => {
  for (const popup of openPopups()) popup.close();
  pages.open('dashboard', '<div class="page"></div>');
  vi.clearAllMocks();
});

/**
 * The last match counts, as an earlier page or popup may still stand before it in the document.
 * Without a match this gives undefined despite its type, which the toBeDefined checks rely on.
 */
const find = <Type extends HTMLElement>(selector: string): Type =>
  [...document.querySelectorAll<Type>(selector)].at(-1) as Type;
/**
 * Runs of white space become one space, so the layout of the templates doesn't matter.
 */
const texts = (selector: string): string[] =>
  [...document.querySelectorAll(selector)].map(({ textContent }) =>
    textContent.replace(/\s+/g, ' ').trim(),
  );
const choose = (tab: string): void => find(`[data-crmtab=${tab}]`).click();

test('an asset found by its code shows its own columns and what has changed', async () => {
  const column = (title: string, name: string, type = '0'): object => ({
    title,
    column: name,
    type,
  });
  // The first column shares its title with a built-in line, so `<i>Cold` is expected under Name
  // instead of Tap. The type '1' columns show a date and the '7' column a date with its time.
  const cols = {
    1: column('Name', 'label'),
    2: column('Fitted', 'fitted', '1'),
    3: column('Seen', 'seen', '7'),
    4: column('Never', 'never', '1'),
  };
  await company.reply('assets', 'fetchSchemas', { body: { schemas: {}, cols: { 3: cols } } });
  // Latitude 0 is a real place and must be shown, and the markup in the label must appear as plain
  // text.
  const asset = { number: 'A5', name: 'Tap', label: '<i>Cold', latitude: 0, longitude: '151.2' };
  // The number counts seconds: it is 03:02 UTC on 5 March 2024, which is 02:02pm in Sydney at
  // eleven hours ahead. The date in 1970 must show as empty.
  const dates = { fitted: '2024-03-05', seen: 1_709_607_720, never: '1970-01-01' };
  // The second entry lacks number, date and user, so its row has to do without them.
  const historyData = [
    { dateFormat: 'Today', number: 'A4', fitted: '2024-03-05', diff: { __doneByUser: 'Mia' } },
    { dateFormat: 'Before' },
  ];
  await company.reply('assets', 'fetchAsset', {
    body: {
      id: 5,
      schemaId: 3,
      asset: { ...asset, ...dates },
      clientName: false,
      historyData,
      location: 'Quay',
      zoneValue: 'Roof',
      schemaAssetType: 1,
    },
  });
  // With type 0 the view must take type 3 from the answer and fetch that type's columns.
  await assetDetailViewPage.open(0, '5');
  expect(texts('.asset-facts > div')).toEqual([
    'Register ID: 5',
    'Asset ID: A5',
    'Name: <i>Cold',
    'Client Name:',
    'Location: Quay',
    'Zone: Roof',
    'Category: Mobile',
    'Fitted: 05th Mar 2024',
    'Seen: 05th Mar 2024 02:02pm',
    'Never:',
    'Longitude: 151.2',
    'Latitude: 0',
    'Altitude:',
  ]);
  expect(find('.asset-map')).toBeDefined();
  // The first row is the heading. Cells join without spaces, so 'Today', 'A4', the date, 'Mia' and
  // 'Manual' run together.
  expect(texts('.asset-changes tr').slice(1)).toEqual([
    'TodayA42024-03-05MiaManual',
    'BeforeManual',
  ]);
  const open = vi.fn();
  // This list has no type of its own, so going back falls to the asset's type, 3, and the general
  // title.
  Object.assign(window, { assetDetailListPage: { open } });
  assetDetailViewPage.events.backButton();
  expect(open).toHaveBeenCalledExactlyOnceWith(3, 'Asset List');
});

test('back leads to the list that was shown last; a popup closes', async () => {
  Object.assign(window, { assetDetailListPage });
  const open = vi.spyOn(assetDetailListPage, 'open').mockResolvedValue();
  // The list's type, 22, differs from the viewed asset's 21, which proves that back follows the
  // list.
  Object.assign(assetDetailListPage, { schemaID: 22, title: 'Pumps' });
  await assetDetailViewPage.open(21, 3001);
  find('#assetDetailViewBackButton').click();
  expect(open).toHaveBeenCalledExactlyOnceWith(22, 'Pumps');
  await assetDetailViewPage.openModal(21, 3001);
  expect(texts('#asset-view-modal .asset-facts > div')).toContain('Register ID: 3001');
  find('#assetDetailViewBackButton').click();
  // The count is still 1: in the popup the same button closes it without opening the list again.
  expect([openPopups(), open.mock.calls.length]).toEqual([[], 1]);
});

test('who scans an unknown code, or has no line, hears why nothing opens', async () => {
  const before = activePage()?.element;
  // 99 passes the check for a set id and fails only after asking; 0 is refused beforehand. People
  // hear the same message.
  for (const unknown of [99, 0]) {
    await assetDetailViewPage.open(0, unknown);
    expect(alert.mock.calls).toEqual([['This asset is not in the register.', 'Error']]);
    alert.mockClear();
  }
  quillavenState.offlineMode = true;
  await assetDetailViewPage.openModal(0, 3001);
  expect(alert.mock.lastCall?.[0]).toContain("can't be reached");
  // Neither a page nor a popup may have opened after the failures.
  expect([activePage()?.element, openPopups()]).toEqual([before, []]);
});

test('notes are read anew each time, searched and written', async () => {
  await assetDetailViewPage.open(22, 3002);
  choose('notes');
  // Searching hides rows without removing them, so only visible ones count.
  const notes = (): string[] =>
    [...document.querySelectorAll<HTMLElement>('#assetDetailViewNotes li')]
      .filter((row) => row.checkVisibility())
      .map((row) => row.querySelector('.note-text')?.textContent ?? '');
  await expect.poll(notes).toEqual(['Note: Runs warm, order a new bearing.']);
  choose('notes');
  await expect.poll(() => company.requests('assets', 'getNotes')).toHaveLength(2);
  // Still one note: the second reading replaces the rows and doesn't add to them.
  await expect.poll(notes).toHaveLength(1);
  const search = find<HTMLInputElement>('#assetDetailViewNotes input');
  search.value = 'mia';
  search.dispatchEvent(new Event('input', { bubbles: true }));
  // The search matches nothing, so the list is empty and the notice for that is showing.
  expect([notes(), find('#assetDetailViewNotes .searchbar-not-found').hidden]).toEqual([[], false]);

  find('#assetDetailViewNotes .fab').click();
  const write = (text: string): void => {
    find<HTMLTextAreaElement>('#popupNote').value = text;
    find('.dialog-go').click();
  };
  // One dialog serves all three attempts. Blank text sends nothing, and the failed sending off
  // line raises one alert and keeps the dialog open for the next try.
  write('  ');
  quillavenState.offlineMode = true;
  write('Lost');
  await expect.poll(() => alert.mock.calls.length).toBe(1);
  quillavenState.offlineMode = false;
  write('<b>Fixed');
  await expect.poll(() => openPopups()).toEqual([]);
  await expect.poll(notes).toContain('Note: <b>Fixed');
  const sent = await company.requests('assets', 'addNote');
  // Only the third text reached the server.
  expect(sent.map(({ fields }) => fields.note)).toEqual(['<b>Fixed']);
  // Whoever is told to look whether a note has arrived finds it behind its box.
  await company.reply('assets', 'addNote', { cut: true });
  find('#assetDetailViewNotes .fab').click();
  write('Unheard');
  await expect.poll(notes).toContain('Note: Unheard');
});

test('photos and documents are added, renamed and deleted', async () => {
  const rows = (): string[] => texts('.tab.active .attachment .item-title');
  await assetDetailViewPage.open(21, 3001);
  choose('resources');
  await expect.poll(rows).toEqual(['Error codes']);
  find('.tab.active .invoice-attachment-edit').click();
  const name = find<HTMLInputElement>('#editresource_popup [name=name]');
  expect(name.value).toBe('Error codes');
  name.value = 'Codes';
  find('.dialog-go').click();
  await expect.poll(rows).toEqual(['Codes']);
  // Answers the next question with the first button, so the deletion goes ahead.
  vi.spyOn(dialogs, 'confirm').mockResolvedValueOnce(1);
  find('.tab.active .invoice-attachment-delete').click();
  await expect.poll(rows).toEqual([]);
  await expect.poll(() => find('.tab.active .searchbar-not-found').checkVisibility()).toBe(true);

  choose('photos');
  await expect.poll(rows).toEqual(['Valve']);
  vi.spyOn(fileChooser, 'open').mockResolvedValue([new File(['x'], 'van.png')]);
  find('.tab.active .fab').click();
  [...document.querySelectorAll<HTMLElement>('.choice')]
    .find(({ textContent }) => textContent === 'Take Photo')
    ?.click();
  await expect.poll(() => find('.attachment-submit-upload')).toBeDefined();
  find('.attachment-submit-upload').click();
  // The new photo has no name, so its title is made from an id that the test can't know
  // beforehand.
  await expect.poll(rows).toEqual(['Valve', expect.stringMatching(/^Resource #\d+$/)]);
  const [upload] = await company.requests('assets', 'addPhotoV2');
  expect(upload?.fields).toMatchObject({ assetID: '3001', ext: 'png', __uploadAPI: 'v2' });
});

// Each row gives a file name, whether it is listed among documents, and what is expected. The
// first shows that a capital extension counts too; the second that the same kind of file can't be
// printed or emailed among photos.
test.each([
  ['report.PDF', true, { canPrint: true, canEmail: true, smallfile: /thumb\/4120\/7\?ext=pdf$/ }],
  ['report.pdf', false, { smallfile: /thumb/ }],
  ['a.doc', true, { canEmail: true, smallfile: /thumb\/4120\/7\?ext=doc$/ }],
  ['a.csv', true, { canEmail: true, smallfile: 'fi fi-csv' }],
  ['a.heic', false, { smallfile: 'https://files.example/7' }],
])('%s, among documents: %s', (file, isDocument, row) => {
  const serving = 'https://files.example/7';
  // A blank name and the text 'false' both count as missing, hence the title 'Resource #7' and an
  // empty description.
  const entry = { id: 7, file, serving, name: ' ', description: 'false' };
  const { canPrint, canEmail, smallfile, name, description } = attachmentRow(entry, isDocument);
  // The round trip through JSON drops undefined keys, so a permission that is undefined equals one
  // left out of the table.
  const asked = JSON.parse(JSON.stringify({ canPrint, canEmail }));
  const { smallfile: picture, ...allowed } = row;
  expect([asked, name, description]).toEqual([allowed, 'Resource #7', '']);
  expect(smallfile).toMatch(picture);
});
