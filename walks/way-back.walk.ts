/*
 * Opens the app's pages by running its own calls as text, spoils the line to the company server,
 * and presses back until the main menu is reached. Two tables drive the tests: places gives the
 * pages expected on the way, savesWith gives what is filled in and which button saves. Both tests
 * read the current page's name through shown() and keep one signed-in phone for a whole table. For
 * this reason openAll() has to mend the line and return to the main menu before each entry.
 */
import type { Page, Route } from 'playwright';
import { expect, onTestFinished, test } from 'vitest';
import { serverAddress } from './own-page';
import { newPhone, signIn, tap } from './phone';

/** How people come to each place, and the pages by which back presses lead them to the menu. */
const places: [opened: string[], ...trail: string[]][] = [
  [['joblistPage.open()', 'joblistPage.openJob(2101)'], 'jobedit', 'joblist'],
  [['calendarPage.open()', "joblistPage.openJob(2101, 'calendar')"], 'jobedit', 'calendar'],
  [['jobnewPage.open(0, 0, "quotelist")'], 'jobnew', 'quotelist'],
  [['jobnewPage.open(0, 0, "leadlist")'], 'jobnew', 'leadlist'],
  [['clientviewPage.open(701)'], 'clientview', 'clientlist'],
  [
    ['clientviewPage.open(701)', 'clientEditContactPage.open(701, 801)'],
    'clientcontactedit',
    'clientview',
    'clientlist',
  ],
  [
    ['clientviewPage.open(701)', 'clientEditLocationPage.open(701, 901)'],
    'clientlocationedit',
    'clientview',
    'clientlist',
  ],
  [
    ['leadnewPage.open(1302)', 'invoiceviewPage.open(33, "quote", "leadview")'],
    'invoiceview',
    'leadnew',
    'leadlist',
  ],
  [
    ['invoiceviewPage.open(22, "invoice", "invoicelist")', 'invoiceviewPage.buttonInvoiceEdit()'],
    'invoiceedit',
    'invoiceview',
    'invoicelist',
  ],
  [
    [
      'invoiceviewPage.open(22, "invoice", "expenselist")',
      'invoicePaymentListPage.open(22, "invoiceview")',
    ],
    'invoicepayment',
    'invoiceview',
    'expenselist',
  ],
  [
    [
      'assetSchemaListPage.open()',
      'assetDetailListPage.open(21, "Units")',
      'assetDetailViewPage.open(21, 3001)',
      'assetDetailEditPage.open(21, 3001, "asset-detail-view")',
    ],
    'asset-detail-edit',
    'asset-detail-view',
    'asset-detail-list',
    'asset-schema-list',
  ],
];

const shown = (page: Page): Promise<string | undefined> =>
  page.evaluate(() => document.querySelector<HTMLElement>('.view-main .page')?.dataset.name);

/** A phone whose first synchronisation is over. */
async function signedIn(): Promise<Page> {
  // Requests that a service worker makes can pass by the page's routes, and the line would then
  // stay good for them.
  const phone = await newPhone({ serviceWorkers: 'block' });
  onTestFinished(() => phone.close());
  const { page } = phone;
  await signIn(page, serverAddress);
  const firstSync = page.locator('.sync-strip');
  // The strip has to be seen first. Waiting only for its absence would succeed at once, before the
  // synchronisation had begun.
  await firstSync.waitFor({ state: 'attached' });
  await firstSync.waitFor({ state: 'detached' });
  return page;
}

/** One page after the other, from the main menu, while the line is good. */
async function openAll(page: Page, opened: string[]): Promise<void> {
  // The route of the entry before is still in place and would spoil the line for the pages opened
  // here.
  await page.unrouteAll();
  await page.evaluate('dashboardPage.open()');
  for (const open of opened) {
    const before = await shown(page);
    // With void the evaluation gives back nothing, so it doesn't wait for a promise that the call
    // may return.
    await page.evaluate(`void window.${open}`);
    // Each call has to lead to a page of another name, so two entries in a row that open the same
    // page would wait here in vain.
    await expect.poll(() => shown(page)).not.toBe(before);
  }
}

// A handler that does nothing leaves the request open without an answer, while abort() makes it
// fail at once.
test.each<[string, (route: Route) => unknown]>([
  ['hangs', () => {}],
  ['is cut', (route) => route.abort()],
])('going back waits for no server when the line %s', async (_line, answer) => {
  const page = await signedIn();

  for (const [opened, ...trail] of places) {
    await openAll(page, opened);
    await page.route('**/company-server/**', answer);
    // Pairs each page with the one that back should show. The trail jobedit, joblist gives jobedit
    // to joblist and then joblist to dashboard, as the last page has no successor.
    for (const [name, next] of trail.map((name, index) => [
      name,
      trail[index + 1] ?? 'dashboard',
    ])) {
      expect(await shown(page)).toBe(name);
      await page.goBack();
      await expect.poll(() => shown(page)).toBe(next);
      expect(await page.locator('.preloader').count(), `${name} to ${next}`).toBe(0);
    }
  }
});

const INVOICE = `0, 'invoice', 'invoicelist', { clientid: 701, billingname: 'Acme' }`;

/** How people come to each editor, what they fill in and what saves it there. */
const savesWith = (
  paidID: number,
): [opened: string[], save: string, filled?: [name: string, text: string]][] => [
  [
    ['invoiceviewPage.open(31, "invoice", "invoicelist")', 'invoiceviewPage.buttonInvoiceEdit()'],
    '.invoice-save',
  ],
  [[`invoiceEditPage.open(${INVOICE})`], '.invoice-save', ['line[0][description]', 'Tap']],
  [
    [
      `invoiceviewPage.open(${paidID}, "invoice", "invoicelist")`,
      `invoicePaymentListPage.open(${paidID}, "invoiceview")`,
    ],
    '.payment-undo',
  ],
  [
    [
      'assetDetailListPage.open(21, "Units")',
      'assetDetailViewPage.open(21, 3001)',
      'assetDetailEditPage.open(21, 3001, "asset-detail-view")',
    ],
    '.asset-save',
  ],
  [
    ['assetDetailListPage.open(21, "Units")', 'assetDetailEditPage.open(21)'],
    '.asset-save',
    ['name', 'Roof pump'],
  ],
  [['leadnewPage.open(1302)'], '.new-lead-save'],
  [
    [
      'leadnewPage.open(0, { clientID: 701, clientName: "Acme", title: "Tap" })',
      'document.querySelector(".new-lead-quote").click()',
    ],
    '.invoice-save',
    ['line[0][description]', 'Tap'],
  ],
  [['clientnewPage.open()'], '.client-new-save-button', ['company_name', 'Tap & Co']],
  [
    ['clientviewPage.open(701)', 'clientEditContactPage.open(701, 801)'],
    '.client-edit-save-button',
  ],
  [
    ['clientviewPage.open(701)', 'clientEditLocationPage.open(701, 901)'],
    '.client-edit-loc-save-button',
  ],
  [['jobnewPage.open(0, 0, "quotelist")'], '.job-save', ['title', 'Gutter']],
];

/**
 * The ampersands on both sides make the whole value count: post=new& matches, but a longer word
 * that begins with new does not.
 */
const SAVES = /&post=(edit|editV2|new|saveAsset|undoPayment)&/;
const ASKS_FOR_INVOICE = /type=crm%2Finvoice&post=load&/;

test.each<[string, (route: Route) => unknown, paidID: number]>([
  ['hangs', () => {}, 32],
  ['is cut', (route) => route.abort(), 22],
])('whoever has saved something gets out when the line %s then', async (_line, answer, paidID) => {
  const page = await signedIn();

  // Entries without a third part get an empty list, so name is undefined and nothing is filled in.
  for (const [opened, save, [name, text] = []] of savesWith(paidID)) {
    await openAll(page, opened);
    if (name) await page.locator(`[name="${name}"]`).fill(text ?? '');
    // A job is sent twice: the second time with its number.
    let left = save === '.job-save' ? 2 : 1;
    // The view of an invoice opens a moment after the editor has gone.
    let isOver = save !== '.invoice-save';
    // The line stays good until the expected saves have been answered, and what is asked after
    // that meets the bad line. For a job, left goes from 2 to 1 to 0, so its second request still
    // gets through.
    await page.route('**/company-server/**', async (route) => {
      // The ampersand in front lets SAVES match even when post is the first field of the body.
      const command = `&${route.request().postData()}`;
      if (left === 0) {
        // The request for the invoice shows that its view is opening. It is noted here and then
        // meets the bad line itself.
        isOver ||= ASKS_FOR_INVOICE.test(command);
        return answer(route);
      }
      // The count goes down after the server has answered, so requests that come in meanwhile are
      // still let through.
      const response = await route.fetch();
      if (SAVES.test(command)) left -= 1;
      return route.fulfill({ response });
    });
    const editor = await shown(page);
    // The event goes straight to the button, without the checks for being visible or covered that
    // a real click would make.
    await page.locator(save).first().dispatchEvent('click');
    if (save === '.payment-undo') await tap(page, 'OK');
    await expect.poll(() => left === 0 && isOver, { message: save }).toBe(true);
    await expect.poll(() => shown(page), { message: save }).not.toBe(editor);
    // No trail is given here, so the loop goes back until the main menu is there. Each press has
    // to change the page, or the poll fails and names the page that was stuck.
    for (let now = await shown(page); now !== 'dashboard'; now = await shown(page)) {
      const before = now;
      await page.goBack();
      await expect
        .poll(() => shown(page), { message: `${save}, back from ${before}` })
        .not.toBe(before);
      expect(await page.locator('.preloader, dialog').count(), `${save}, ${before}`).toBe(0);
    }
  }
});
