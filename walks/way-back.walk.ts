import type { Page, Route } from 'playwright';
import { expect, onTestFinished, test } from 'vitest';
import { pageAddress } from './own-page';
import { newPhone, signIn } from './phone';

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

test.each<[string, (route: Route) => unknown]>([
  ['hangs', () => {}],
  ['is cut', (route) => route.abort()],
])('going back waits for no server when the line %s', async (_line, answer) => {
  const phone = await newPhone({ serviceWorkers: 'block' });
  onTestFinished(() => phone.close());
  const { page } = phone;
  await signIn(page, pageAddress);
  const firstSync = page.locator('.sync-strip');
  await firstSync.waitFor({ state: 'attached' });
  await firstSync.waitFor({ state: 'detached' });

  for (const [opened, ...trail] of places) {
    await page.unrouteAll();
    await page.evaluate('dashboardPage.open()');
    for (const open of opened) {
      const before = await shown(page);
      await page.evaluate(`void window.${open}`);
      await expect.poll(() => shown(page)).not.toBe(before);
    }
    await page.route('**/company-server/**', answer);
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
