/*
 * Runs the same app against two sample companies whose servers write their replies differently,
 * and compares what can be read screen by screen. `signedIn` brings up a server and a phone for
 * each kind and waits until the jobs are ready. The test then takes both phones through `screens`
 * in step, reads them with `screenOf` and tries again until they agree. The order of the screens
 * matters, since some are reached from the one before.
 */
import type { Page } from 'playwright';
import { expect, inject, onTestFinished, test, vi } from 'vitest';
import type { CompanyKind } from '../company-server/company-copy';
import { serveSite } from '../tools/built-page';
import { pageAddress, phoneWithPage } from './own-page';
import { signIn } from './phone';

/**
 * A function runs inside the page, a pattern names a button and a string is the exact text to tap;
 * `take` tells them apart. Since the function is sent to the page as source, it can use the page's
 * globals but no variable of this module.
 */
type Step = (() => unknown) | RegExp | string;

/**
 * Screens by how the app opens them, or by the button or text that is tapped on the one before, and
 * what is there once all of it is. What tells the time may be a minute later on the other phone.
 */
const screens: Record<string, [open: Step, shown: string, time?: RegExp]> = {
  'the main menu': [() => window.dashboardPage?.open(), 'Hello, Sam'],
  'the settings': [/^Settings$/, 'Quotes'],
  'the settings of invoices': ['Invoices', 'Default Payment Terms'],
  'the jobs': [() => window.joblistPage?.open(), 'Leaking hot water unit'],
  'the editor of a job': [
    () => document.querySelector<HTMLElement>('.job-edit')?.click(),
    'title: Leaking hot water unit',
  ],
  'the jobs behind it': [() => history.back(), 'Leaking hot water unit'],
  'a job': [/^Leaking hot water unit/, 'INV-00031'],
  'the editor of a new job': [() => window.jobnewPage?.open(), 'Job Title', /dueTime/i],
  'the clients': [() => window.clientlistPage?.open(), 'Harbour Street Strata'],
  'a client': [() => window.clientviewPage?.open(702), 'Sign in at reception'],
  "a client's people": ['PEOPLE', 'Lena Petrov'],
  "a client's places": ['LOCATIONS', 'Rosewood Gardens'],
  "a client's billing details": [() => window.clientnewPage?.open(702), 'Same as billing'],
  "a client's contact": [() => window.clientEditContactPage?.open(702, 802), 'Contact Name'],
  "a client's place": [() => window.clientEditLocationPage?.open(702, 902), 'Rosewood House'],
  'the leads': [() => window.leadlistPage?.open(), 'Yearly pump service'],
  'a lead': [() => window.leadnewPage?.open(1301), 'Wants one invoice'],
  'the invoices': [() => window.invoicelistPage?.open(), 'INV-00031'],
  'an invoice': [() => window.invoiceviewPage?.open(22, 'invoice'), 'Rewire switchboard'],
  'a quote': [() => window.invoiceviewPage?.open(33, 'quote'), 'Two pumps, looked after'],
  'the invoice editor': [() => window.invoiceEditPage?.open(31, 'invoice'), 'INV-00031'],
  'the quotes': [() => window.quotelistPage?.open(), 'QU-00033'],
  'the expenses': [() => window.expenselistPage?.open(), 'PO-00034'],
  'the payments': [() => window.invoicePaymentListPage?.open(), 'EFT 5531'],
  'the documents': [() => window.resourcelistPage?.open(), 'Manuals'],
  'a register': [() => window.compliancelistPage?.open(81), 'Burst pipe'],
  "the worker's day": [() => window.diarydashboardPage?.open(), 'Leaking hot water unit'],
  'the types of assets': [() => window.assetSchemaListPage?.open(), 'Pumps'],
  'the assets': [() => window.assetDetailListPage?.open(21, 'Units'), 'HW-0007'],
  'an asset': [() => window.assetDetailViewPage?.open(21, 3001), 'RX-88120'],
  'the asset editor': [() => window.assetDetailEditPage?.open(21, 3001), 'RX-88120'],
  // After a page that tells of no job: only then is the diary known to stand.
  'the diary': [() => window.calendarPage?.open(), 'Leaking hot water unit'],
  'the forms': [() => window.formsNLPage?.open(), 'Site safety check'],
  'the forms in progress': ['Saved', 'Ladders'],
  'the forms handed in': ['Submitted', 'New bathroom tap'],
  'all forms': ['New', 'Site safety check'],
  'a form with flags as text': [/^Working at heights/, 'Height in metres'],
};

/** All that can be read on a page or in a frame, and what stands in its fields. */
function read(): string[] {
  // Text on a page doesn't include what stands in its fields, so each visible one adds a line of
  // its own. A ticked box called `gst` with the value `on` gives "gst: on, ticked"; a text field
  // called `title` gives just its name and value.
  const fields = [...document.querySelectorAll<HTMLInputElement>('input, select, textarea')]
    .filter((field) => field.checkVisibility())
    .map(({ name, value, checked }) => `${name}: ${value}${checked ? ', ticked' : ''}`);
  // biome-ignore lint/performance/useDomNodeTextContent: what is hidden isn't read
  return [...document.body.innerText.split('\n'), ...fields];
}

/** Lists show an amount as the server wrote it: "1,595.00" counts as "1595". */
const screenOf = async (page: Page): Promise<string[]> =>
  (await Promise.all(page.frames().map((frame) => frame.evaluate(read))))
    .flat()
    .map((text) => text.replace(/(?<=\d),(?=\d{3}\b)|\.00\b/g, ''));

/** A worker of such a company, once all of it is on the phone. */
async function signedIn(kind: CompanyKind): Promise<Page> {
  // The kind is set before the server is started and is shared by the whole process. The test
  // therefore awaits one company before it begins the next, as two at once could overwrite each
  // other's kind.
  process.env.SAMPLE_COMPANY = kind;
  const site = await serveSite(inject('pageFolder'));
  const phone = await phoneWithPage({ server: site.address });
  onTestFinished(async () => {
    // The phone is closed first, so that it isn't left asking a server that has gone.
    await phone.close();
    await site.close();
  });
  await signIn(phone.page, pageAddress);
  const { page } = phone;
  await page.getByRole('button', { name: /^\d+ Jobs$/ }).waitFor();
  const arePrepared = async (): Promise<boolean> => {
    // The list is opened anew at each try, so that it is read as it stands now.
    await page.evaluate(() => window.joblistPage?.open());
    const jobs = (await screenOf(page)).join();
    // Both halves are needed: a list that is still empty has no "No" in it either, and would
    // otherwise pass as ready.
    return jobs.includes('Forms Downloaded: Yes') && !jobs.includes('Forms Downloaded: No');
  };
  await expect.poll(arePrepared).toBe(true);
  return page;
}

function take(page: Page, step: Step): Promise<unknown> {
  if (step instanceof RegExp) return page.getByRole('button', { name: step }).first().click();
  if (typeof step === 'string') return page.getByText(step, { exact: true }).first().click();
  return page.evaluate(step as () => void);
}

test('a company that spells its replies in another way shows the same', async () => {
  const usual = await signedIn('usual');
  const other = await signedIn('other');
  const { job } = await other.evaluate(async () => {
    const body = new URLSearchParams({ type: 'job', post: 'fetch', id: '2101' });
    return (await fetch('company-server/', { method: 'POST', body })).json();
  });
  // The id has to be the text "2101"; the number 2101 would fail. This makes sure that the second
  // server does spell in its own way, without which the comparison below would prove little.
  expect(job).toMatchObject({ id: '2101', title: 'Leaking hot water unit' });

  let before: string[] | undefined;
  for (const [name, [step, shown, time]] of Object.entries(screens)) {
    await Promise.all([usual, other].map((page) => take(page, step)));
    const sameScreen = async (): Promise<string[] | undefined> => {
      const screensNow = await Promise.all([usual, other].map(screenOf));
      // Lines that match the screen's `time` are dropped on both phones, so a due time of 09:41 on
      // one and 09:42 on the other doesn't count. The patterns must not have the `g` flag, with
      // which `test` remembers its place from one text to the next.
      const [told, retold] = screensNow.map((texts) => texts.filter((text) => !time?.test(text)));
      // As long as the screen before is still there, nothing is compared. Expecting `shown` alone
      // isn't enough: the asset and its editor both have "RX-88120". Two neighbours in `screens`
      // must therefore never read exactly the same.
      expect(told, name).not.toEqual(before);
      expect(told?.join('\n'), name).toContain(shown);
      expect(retold, name).toEqual(told);
      return told;
    };
    // A failed expectation only leads to another try, every 200 ms for up to 30 seconds. What was
    // read in the end becomes the screen that the next one has to differ from.
    before = await vi.waitFor(sameScreen, { timeout: 30_000, interval: 200 });
  }
});
