/*
 * Drives the real list of leads through the document, from server replies to drawn rows and on to
 * the pages that a tap opens. Stages and pipelines are stored once for the whole run, while the
 * company that answers requests is made anew for each test. A test queues its replies first, then
 * opens the list or changes a select, and polls until the rows match. The list page and the mocked
 * neighbour pages are shared between the tests, so the hooks reset what a test may leave behind.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { close } from '../../../api/db/connection';
import { lead } from '../../../api/db/lead';
import { wait } from '../../../core/wait';
import { myNS, quillavenState } from '../../../namespace';
import { activePage, openPopups, pages } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { allHeard } from '../../../testing/all-heard';
import { sampleCompany, type TestCompany } from '../../../testing/company';
import { freshDevice } from '../../../testing/device';
import { leadnewPage } from '../editor/leadnewPage';
import { leadlistPage } from './leadlistPage';

const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
const plainAlert = vi.spyOn(window, 'alert').mockReturnValue();
/**
 * The last test imports the real lead editor and calls it directly; through `window` the list
 * reaches only this mocked one.
 */
const neighbours = {
  dashboardPage: { open: vi.fn() },
  leadnewPage: { open: vi.fn() },
  jobnewPage: { open: vi.fn(), openFromLead: vi.fn() },
  invoiceEditPage: { open: vi.fn(), openFromLead: vi.fn() },
  invoiceviewPage: { open: vi.fn() },
  quoteviewPage: { open: vi.fn() },
};
let company: TestCompany;

/**
 * `fields` is spread last, so a test overrides just what it is about. With the defaults a lead is
 * at stage 11, and its pipeline value is 100 × 0.5 = 50.
 */
const sent = (id: number, fields: object = {}): Record<string, unknown> => ({
  id,
  title: `Lead ${id}`,
  clientid: 1,
  clientname: 'Acme',
  contactid: 11,
  contactname: 'Ann',
  details: '',
  status: 11,
  expectedvalue: 100,
  percentage: 0.5,
  created: 0,
  cacheData: '',
  relatedto: '[]',
  ...fields,
});
const answer = (...data: object[]): Promise<void> =>
  company.reply('lead', 'list', { body: { data } });

beforeAll(async () => {
  freshDevice();
  Object.assign(myNS.session, { companyID: 4120, userID: 31, countryCode: 'AU' });
  // The row test expects 17:07 UTC to read as 05:07:pm, and the SMS test expects an Australian
  // prefix; both rest on these settings.
  Object.assign(myNS.settings, { username: 'sam', password: 'spanner', timezoneValue: 'UTC' });
  Object.assign(window, neighbours, { leadlistPage });
  await lead.pipeline.update.promise([
    { id: 1, title: 'Service' },
    { id: 2, title: '<i>Big' },
  ]);
  // Stored with the 60 percent stage first, yet the list must offer 'New <b>' before 'Quoted', so
  // the order can't come from the order of writing. The markup in the titles has to come out as
  // plain text.
  for (const [id, pipelineID, percentage, title] of [
    [12, 1, 60, 'Quoted'],
    [11, 1, 20, 'New <b>'],
    [21, 2, 10, 'Asked'],
  ]) {
    await lead.update.promise({ id, pipelineID, percentage, title, deleted: 0 });
  }
});
beforeEach(async () => {
  company = await sampleCompany();
  myNS.session.crmFlags = myNS.flags.PHONE_LEADS;
  // The page object outlives a test. A pipeline chosen in one would otherwise be the one that the
  // next test opens with.
  leadlistPage.selectedPipeline = 0;
});
afterEach(() => {
  for (const popup of openPopups()) popup.close();
  quillavenState.offlineMode = false;
  // Forgets the recorded calls but keeps the mocked results, so exact call counts begin at zero in
  // the next test.
  vi.clearAllMocks();
});
afterAll(close);

/**
 * Takes the last match in the document, as more than one page or popup may hold the selector. The
 * cast hides that nothing may match; the next property access then throws.
 */
const find = <Type extends HTMLElement = HTMLElement>(selector: string): Type =>
  [...document.querySelectorAll<Type>(selector)].at(-1) as Type;
const texts = (selector: string, root: ParentNode = document): string[] =>
  [...root.querySelectorAll(selector)].map(({ textContent }) =>
    textContent.replace(/\s+/g, ' ').trim(),
  );
const titles = (): string[] => texts('#leadlistOpen_newContent .item-title');
/**
 * Setting a value from a script fires no event, so it is sent by hand. It bubbles, to reach
 * handlers that listen higher up in the page.
 */
const choose = (selector: string, value: string): void => {
  find<HTMLSelectElement>(selector).value = value;
  find(selector).dispatchEvent(new Event('change', { bubbles: true }));
};
const search = (text: string): void => {
  find<HTMLInputElement>('.searchbar input').value = text;
  find('.searchbar input').dispatchEvent(new Event('input', { bubbles: true }));
};
const asked = async (): Promise<unknown[]> =>
  (await company.requests('lead', 'list')).map(({ fields }) => JSON.parse(String(fields.payload)));

/**
 * The reply has to be queued before the list opens, since opening sends the request.
 */
async function openWith(...rows: object[]): Promise<void> {
  await answer(...rows);
  leadlistPage.open();
  await expect.poll(() => titles().length).toBe(rows.length);
}

test('says why there is no list, and offers no pick either', async () => {
  pages.open('dashboard', '<div class="page"></div>');
  myNS.session.crmFlags = 0;
  leadlistPage.open();
  await expect(leadlistPage.openModalPicker()).rejects.toBeUndefined();
  // The permission is still missing here, yet the offline message is expected: being offline is
  // checked first.
  quillavenState.offlineMode = true;
  leadlistPage.open();
  await expect(leadlistPage.openModalPicker()).rejects.toBeUndefined();
  const noRight = ['You do not have the required permission to access Leads.', 'Error'];
  const offLine = ['Unable to view Leads in offline mode.', 'Offline Mode'];
  expect(alert.mock.calls).toEqual([noRight, noRight, offLine, offLine]);
  expect([activePage()?.name, openPopups()]).toEqual(['dashboard', []]);
});

test('a row tells of the lead and offers what is left to do with it', async () => {
  const details = [
    { type: 'Other', value: 'Secret' },
    { type: 'Depot', datatype: 'Phone', value: ' 0412 345 678', extra: '' },
    { type: 'Work Phone', value: '02 9000 1234' },
    { type: 'Email', value: 'ann@acme.example' },
    { type: 'Fax', value: '' },
  ];
  // Lead 1 has everything, lead 2 has an unknown stage and no value, and lead 3 has unreadable
  // JSON and zeros sent as text. Broken JSON must count as no details and no documents, and '0.00'
  // as no value.
  await openWith(
    sent(1, {
      title: '<b>Pumps',
      created: Date.UTC(2024, 0, 5, 17, 7) / 1000,
      cacheData: JSON.stringify(details),
      relatedto: '{"job":{"7":7,"9":9},"quo":{"16":16,"20":"20"},"inv":{"8":8,"31":31}}',
    }),
    sent(2, { relatedto: '{"quo":{"20":20,"16":16}}', status: 99, expectedvalue: 0 }),
    sent(3, {
      relatedto: '{broken',
      cacheData: '{broken',
      expectedvalue: '0.00',
      percentage: '0',
      created: '0',
    }),
  );
  const [first, second, third] = document.querySelectorAll('#leadlistOpen_newContent li');
  // Compares the style text exactly, so a link hidden by any other spelling of it would count as
  // offered.
  const actions = (row?: Element): string[] =>
    [...(row?.querySelectorAll('[class^=swipeout-actions] a') ?? [])]
      .filter((link) => link.getAttribute('style') !== 'display: none;')
      .map(({ textContent }) => textContent);
  // Two jobs give two chips, but two invoices give one. The quotes get none here, because there is
  // an invoice.
  expect(texts('.chip', first)).toEqual(['New <b>', 'Job', 'Job', 'Invoice']);
  expect(texts('.item-text', first)).toEqual([
    'Lead ID: 1',
    'Client: Acme',
    'Contact: Ann',
    'Lead Stage: New <b>',
    'Expected Value: 100',
    'Pipeline Value: 50',
    'Added: 05th Jan 2024 05:07:pm',
    'Depot: 0412 345 678',
    'Work Phone: 02 9000 1234',
    'Email: ann@acme.example',
    'Fax:',
  ]);
  expect(actions(first)).toEqual([
    'Call',
    'SMS',
    'Email',
    'Change Lead Stage',
    'View Job',
    'View Invoice',
  ]);
  expect(first?.querySelector('.telephone-link')?.getAttribute('href')).toBe('tel:0412345678');
  expect(texts('.chip', second)).toEqual(['Quote']);
  // Stage 99 isn't among the stored ones, so its line and its chip are both left out. Lead 3 below
  // has a known stage and therefore a fourth line.
  expect(texts('.item-text', second)).toEqual(['Lead ID: 2', 'Client: Acme', 'Contact: Ann']);
  expect(texts('.item-text', third)).toHaveLength(4);
  expect(actions(third)).toEqual([
    'SMS',
    'Email',
    'Change Lead Stage',
    'Convert to Quote',
    'Convert to Job',
    'Convert to Invoice',
  ]);

  // Goes by kind and then by row, which fixes the order of the calls expected below. Of several
  // documents the highest id opens: 20 for lead 2, although its JSON names 20 before 16.
  for (const name of ['quote', 'invoice', 'job']) {
    for (const row of [first, second, third]) {
      row?.querySelector<HTMLElement>(`.lead-${name}`)?.click();
    }
  }
  const { quoteviewPage, invoiceviewPage, invoiceEditPage, jobnewPage } = neighbours;
  // Jobs are clicked last, so this one wait also covers the quote and invoice calls checked after
  // it.
  await vi.waitFor(() => expect(jobnewPage.openFromLead.mock.calls).toEqual([['1'], ['2'], ['3']]));
  expect(quoteviewPage.open).toHaveBeenLastCalledWith('20', 'leadlist');
  expect(invoiceviewPage.open).toHaveBeenCalledExactlyOnceWith('31', 'invoice', 'leadlist');
  expect(invoiceEditPage.openFromLead.mock.calls).toEqual([
    ['3', 'quote', 'leadlist'],
    ['2', 'invoice', 'leadlist'],
    ['3', 'invoice', 'leadlist'],
  ]);

  first?.querySelector<HTMLElement>('.lead-sms')?.click();
  // The leading 0 of 0412 345 678 gives way to +61, from the session's country code.
  expect(find<HTMLInputElement>('#smspopupTo').value).toBe('+61 412 345 678');
  find('#smsMessage').textContent = 'Hello';
  find('.smspopup-go').click();
  await expect.poll(openPopups).toEqual([]);
  const [text] = await company.requests('crm/sms', 'send');
  expect(text?.fields).toMatchObject({ contactID: '11', leadID: '1', jobID: '0' });
});

test('shows a pipeline, a stage of it, and what is searched for', async () => {
  // Stage 12 comes once as text and once as a number; the filter must find both.
  await openWith(sent(1), sent(2, { status: '12' }), sent(3, { details: 'Pool pump', status: 12 }));
  expect(texts('.pipeline-list option')).toEqual(['Service', '<i>Big']);
  expect(texts('.leadstatus-list option')).toEqual(['ALL', 'New <b>', 'Quoted']);

  // The space at the end is ignored and 'pump' is found in the details. Capitals count, so 'Pump'
  // finds nothing.
  search('pump ');
  expect(titles()).toEqual(['Lead 3']);
  search('Pump');
  expect(titles()).toEqual([]);
  expect(find('#leadlistPage .searchbar-not-found').checkVisibility()).toBe(true);
  search('');
  choose('.leadstatus-list', '12');
  expect(titles()).toEqual(['Lead 2', 'Lead 3']);

  // An answer about the pipeline that people have left doesn't count any more.
  await company.reply('lead', 'list', { held: true, body: { data: [sent(4)] } });
  // Replies are used in order: the held one goes to pipeline 2, this one to the return to pipeline
  // 1. Waiting for each request before the next choice keeps them paired.
  await answer(sent(5, { status: 21 }));
  choose('.pipeline-list', '2');
  await expect.poll(asked).toHaveLength(2);
  choose('.pipeline-list', '1');
  await expect.poll(asked).toHaveLength(3);
  await expect.poll(titles).toEqual(['Lead 5']);
  await company.release();
  await allHeard();
  expect(titles()).toEqual(['Lead 5']);
  // Changing the pipeline sets the stage filter back from 12 to 'all'. Otherwise lead 5, at stage
  // 21, would not be shown.
  expect(find<HTMLSelectElement>('.leadstatus-list').value).toBe('all');
  expect(await asked()).toEqual(['1', '2', '1'].map((pipelineID) => ({ clientID: 0, pipelineID })));
});

test('a list that cannot be had keeps its rows, and without any tells why', async () => {
  await openWith(sent(1));
  await company.reply('lead', 'list', { error: 'Busy.' });
  await leadlistPage.fetchLeads();
  expect(titles()).toEqual(['Lead 1']);
  await company.reply('lead', 'list', { error: 'Busy.' });
  // The rows of pipeline 1 don't stand in for those of pipeline 2, so this failure has nothing to
  // keep and shows its reason with a button.
  choose('.pipeline-list', '2');
  await expect.poll(() => texts('#leadlistPage .list-end')).toEqual(['Busy.Try again']);
  await answer(sent(2));
  find('#leadlistPage .list-end button').click();
  await expect.poll(titles).toEqual(['Lead 2']);
  expect(texts('#leadlistPage .list-end')).toEqual(['']);
});

test('a lead moves to another stage and keeps to the chosen one', async () => {
  await openWith(sent(1), sent(2));
  // Opens the picker, checks that it starts at the lead's present stage, and picks 12 without
  // confirming.
  const move = (key: string): void => {
    find(`.lead-stage[data-key="${key}"]`).click();
    const { picker } = leadlistPage.statusPicker;
    expect([picker?.value, picker?.displayValue]).toEqual([['11'], ['New <b>']]);
    if (picker) picker.value = ['12'];
  };
  await company.reply('lead', 'editStatus', { error: 'Locked.' });
  move('1');
  find('.lead-status-change').click();
  await vi.waitFor(() => expect(plainAlert).toHaveBeenCalledExactlyOnceWith('Locked.'));
  expect(openPopups()).toHaveLength(1);

  await company.reply('lead', 'editStatus', {
    body: { newData: { percentage: 0.6, relatedto: '{"job":{"7":7}}' } },
  });
  // The popup stayed open after the failure, so the same pick is sent again without a new `move`.
  find('.lead-status-change').click();
  await expect.poll(openPopups).toEqual([]);
  const [row] = document.querySelectorAll('#leadlistOpen_newContent li');
  expect(texts('.chip', row)).toEqual(['Quoted', 'Job']);
  expect(row?.textContent).toContain('Pipeline Value: 60');

  choose('.leadstatus-list', '11');
  expect(titles()).toEqual(['Lead 2']);
  // The reply brings no new data, yet the lead must leave the rows of stage 11: its new stage
  // comes from the pick.
  await company.reply('lead', 'editStatus', { body: { newData: {} } });
  move('2');
  find('.lead-status-change').click();
  await expect.poll(titles).toEqual([]);
  expect((await company.requests('lead', 'editStatus')).at(-1)?.fields).toMatchObject({
    id: '2',
    status: '12',
  });
});

test('a pipeline without stages has none to move to', async () => {
  await openWith(sent(1));
  // Emptied only after the row is drawn, so its stage link is still there to tap.
  leadlistPage.list = {};
  find('.lead-stage').click();
  find('.lead-status-change').click();
  expect(openPopups()).toEqual([]);
  expect(await company.requests('lead', 'editStatus')).toEqual([]);
});

test('on a new phone the list waits for its stages', async () => {
  // Only the first read finds no stages. The read after the event gets the stored ones, which
  // makes three options with 'ALL'.
  vi.spyOn(lead.list, 'promise').mockResolvedValueOnce({});
  await openWith(sent(1));
  expect(texts('.leadstatus-list option')).toEqual(['ALL']);
  await answer(sent(1), sent(2));
  window.dispatchEvent(new Event('stages.changed'));
  await expect.poll(titles).toEqual(['Lead 1', 'Lead 2']);
  expect(texts('.leadstatus-list option')).toHaveLength(3);
});

test('two quick taps open the lead that was tapped last; a new one begins in the pipeline', async () => {
  await openWith(sent(1), sent(2));
  // Both taps fall in the same turn, before either lead can open.
  for (const key of [1, 2]) find(`.leadlist-load-lead[data-key="${key}"]`).click();
  const { open } = neighbours.leadnewPage;
  await vi.waitFor(() => expect(open).toHaveBeenCalledExactlyOnceWith('2'));
  find('.fab.leadlist-newlead').click();
  expect(open).toHaveBeenLastCalledWith(0, { pipelineID: '1' });
});

test.each<[string, () => void, string]>([
  ['a tap', () => find('.leadlist-load-lead[data-key="2"]').click(), '2'],
  ['its arrow', () => find('#popup-lead-modal .back').click(), 'none'],
  ['another close', () => openPopups()[0]?.close(), 'none'],
  [
    'a back press after a tap',
    () => {
      // The back press follows before the tap has taken effect, and it wins: the caller hears that
      // none was picked.
      find('.leadlist-load-lead').click();
      leadlistPage.backButton();
    },
    'none',
  ],
])('who needs a lead hears which was picked, or that none was: %s', async (_way, leave, result) => {
  pages.open('jobnew', '<div class="page"></div>');
  await answer(sent(1), sent(2));
  const picked = leadlistPage.openModalPicker().catch(() => 'none');
  await expect.poll(titles).toEqual(['Lead 1', 'Lead 2']);
  expect(document.querySelectorAll('.swipeout, .leadlist-newlead')).toHaveLength(0);
  leave();
  expect(await picked).toBe(result);
  expect([openPopups(), leadlistPage.inModal]).toEqual([[], false]);
  // An opening that doesn't happen gives no signal, so the test allows time for a late one before
  // it checks.
  await wait(250);
  expect(neighbours.leadnewPage.open).not.toHaveBeenCalled();
});

test('who is back at the list before a lead is saved sees it come', async () => {
  const listed = (): Promise<unknown[]> => company.requests('lead', 'list');
  await leadnewPage.open(0, { clientID: 1 });
  // `save` refuses a blank title, and an existing client without an id; without these values no
  // edit request would go out.
  (document.querySelector('#form-newlead [name=title]') as HTMLInputElement).value = 'Oven';
  await company.reply('lead', 'edit', { held: true });
  document.querySelector<HTMLElement>('.new-lead-save')?.click();
  await expect.poll(() => company.requests('lead', 'edit')).toHaveLength(1);
  leadlistPage.open();
  await expect.poll(listed).toHaveLength(1);
  await company.release();
  // The second request comes only after the held reply is released, when the editor's form has
  // already been left.
  await expect.poll(listed).toHaveLength(2);
});
