/*
 * Drives the gallery by clicks and by the address, and checks what its page then shows. It is set
 * up once, and the tests share its document, address and global state, so each begins with the
 * view the one before has left. Only open popups and the off-line flag are put back in between.
 * Checks on content that arrives later poll for it.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { myNS, quillavenState } from '../namespace';
import { openPopups } from '../page-kit';
import { freshDevice } from '../testing/device';
import { setEnvironment } from '../ui/adapters/adapter';
import { components } from './components';
import { showEmailPopup } from './email-popup';
import { initFramework7 } from './gallery';

// Once is enough and also the limit: `initFramework7` listens on the document and the window, and
// a second run would leave the first listeners answering as well. The device and the environment
// come first, because setting up the gallery already opens a view if the address names one.
beforeAll(() => {
  freshDevice();
  setEnvironment('test');
  initFramework7();
});
// Opening a component leaves the off-line flag as it is, so one test could otherwise pass it on to
// the next.
beforeEach(() => {
  quillavenState.offlineMode = false;
  for (const popup of openPopups()) popup.close();
});

const element = (selector: string): HTMLElement =>
  document.querySelector<HTMLElement>(selector) as HTMLElement;
/**
 * Runs of white space become one blank, so the expected texts do not depend on how a template is
 * indented.
 */
const texts = (selector: string): string[] =>
  [...document.querySelectorAll<HTMLElement>(selector)].map(({ textContent }) =>
    textContent.replaceAll(/\s+/g, ' ').trim(),
  );
/**
 * The quotes let keys with slashes and blanks pass as a selector.
 */
const choose = (key: string): void => element(`[data-view-key="${key}"]`).click();

test('the menu opens a screen, and the address names it', async () => {
  expect(texts('#leftListBlock li')).toEqual([
    'Dashboard',
    'Form List',
    'Job List',
    'Job View With Invoice',
    'Job View No Invoice',
  ]);
  // Holds only while no view has been opened, so this test has to stay the first.
  expect(element('.view-main .page').childElementCount).toBe(0);
  choose('Dashboard');
  // Counts words, which equals the number of captions only while each caption is a single word.
  expect(texts('#dashboardPage_content .row').map((row) => row.split(' ').length)).toEqual([
    3, 3, 3, 1,
  ]);
  expect(location.hash).toBe('#Dashboard');
  // Goes through the `hashchange` listener, which the browser calls later; hence the poll.
  location.hash = 'FormList';
  await expect.poll(() => texts('#formPage_submittedForm .chip')).toHaveLength(3);
  expect(document.querySelectorAll('.newForm-click, .loadForm-click')).toHaveLength(6);
});

test('the menu makes room and comes back', () => {
  const width = (): number => element('.view-left').offsetWidth;
  // The menu is still wide, so this click changes nothing: the handler that widens it asks for the
  // collapsed class.
  element('.view-left').click();
  expect(width()).toBe(200);
  // The button's handler stops the event. If it went on to the document, the column would by then
  // be collapsed and would open again at once.
  element('.left-collapse').click();
  expect(width()).toBe(20);
  element('.view-left').click();
  expect(width()).toBe(200);
});

test('templates show their names while the box is ticked', () => {
  choose('JobList');
  const first = (): string | undefined => texts('#joblistPage_content ul > *')[0];
  expect(first()).toContain('smoke alarms');
  // Ticking the box opens the current view again, which is why `first` reads the page anew on each
  // call.
  element('#settings-template').click();
  expect(first()).toBe('---tJobList---');
  const { element: popup } = showEmailPopup();
  expect(popup.textContent).toContain('---tEmailPopup---');
  // The option is global and would otherwise stay on for the tests that follow.
  element('#settings-template').click();
  expect(first()).toContain('smoke alarms');
});

test('a job is shown once, with its invoice or without', () => {
  choose('JobViewWithInvoice');
  expect(texts('#job_accounts tr').slice(1)).toEqual([
    'Call-out and a new washer 1 AUD 200.00',
    'Sub-Total AUD 200.00',
    'Tax Exclusive AUD 20.00',
    'Total AUD 220.00',
    'Amount Owed AUD 220.00',
  ]);
  expect(texts('#jobedit_formlist .job-status')).toEqual([
    'Submitted',
    'Completed',
    'In-Progress',
    'Not Started',
  ]);
  element('#jobEditEmailInvoice').click();
  expect(element('#emailpopupSubject').textContent).toBe('Invoice INV-00768 from Testing');
  element('.emailpopup-go').click();
  expect(openPopups()).toHaveLength(0);

  // This component goes off line, and opening another component would keep that. Opening a screen
  // clears the flag.
  choose('UI/Fixed Footer Icons Only/Default');
  expect(quillavenState.offlineMode).toBe(true);
  choose('JobViewNoInvoice');
  expect(quillavenState.offlineMode).toBe(false);
  expect(texts('#job_accounts .button')).toEqual(['New Quote', 'New Invoice']);
  expect(document.querySelectorAll('.job-contact, #jobedit_formlist > li')).toHaveLength(5);
});

test('an e-mail to nobody counts as sent', () => {
  const [send, cancel] = [vi.fn(), vi.fn()];
  showEmailPopup('', '', send, cancel);
  element('#emailAdd').click();
  expect(texts('.popup .title').at(-1)).toBe('Clients');
  element('.vlist-close-modal').click();
  element('.emailpopup-go').click();
  // The callback for sending runs although no address was chosen.
  expect([openPopups().length, send.mock.calls.length]).toEqual([0, 1]);
  showEmailPopup('', '', send, cancel);
  element('.email-close').click();
  // The counts run over both popups: `send` stays at 1 from the first, and only `cancel` has been
  // added.
  expect([openPopups().length, send.mock.calls.length, cancel.mock.calls.length]).toEqual([
    0, 1, 1,
  ]);
});

test.each(Object.keys(components).filter((key) => !key.startsWith('Sketches/')))(
  '%s has something to show',
  async (key) => {
    const failed = vi.spyOn(console, 'error').mockImplementation(() => {});
    choose(key);
    const slot = element('.view-main .screen-slot');
    // An icon has no text, so a drawing counts as content too.
    await expect.poll(() => slot.textContent.trim() || slot.querySelector('svg')).toBeTruthy();
    if (key !== 'UI/Failure/Default') expect(failed.mock.calls).toEqual([]);
    failed.mockRestore();
  },
);

test('the main menu shows all that the worker may use', async () => {
  choose('Pages/Dashboard/Default');
  // A figure runs into its caption because `textContent` puts no blank between them: `3Jobs` is
  // the tile Jobs with a 3.
  const tiles = 'Forms, 3Jobs, Assets, Resources, CRM, 21Accounts, Diary, 18Sales';
  await expect.poll(() => texts('.view-main main .MuiCard-root button').join(', ')).toBe(tiles);
  expect(myNS.session.userID).toBe(123);
});
