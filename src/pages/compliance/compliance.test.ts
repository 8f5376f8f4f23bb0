/*
 * Takes a compliance register page from its opening to the return from a form, against a test
 * company that answers its requests. The alert and the opening of a form are mocked, so taps show
 * up as calls. Each test starts on a dashboard page with a new company, because one outcome
 * checked here is that people stay where they were.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { close } from '../../api/db/connection';
import { myNS, quillavenState } from '../../namespace';
import { activePage, pages } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import type { TestCompany } from '../../testing/company';
import { deviceWithForms, newCompany } from '../../testing/saved-forms';
import { formloader } from '../form-loader';
import { compliancelistPage } from './compliancelistPage';

const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
const openForm = vi.spyOn(formloader, 'openSubmittedForm').mockResolvedValue();
const openFormsList = vi.fn();
const REGISTER = 81;
let company: TestCompany;

beforeAll(() => deviceWithForms({}));
beforeEach(async () => {
  company = await newCompany();
  myNS.settings.timezoneValue = 'Australia/Sydney';
  vi.clearAllMocks();
  Object.assign(window, { formsNLPage: { open: openFormsList } });
  pages.open('dashboard', '<div class="page"></div>');
});
afterAll(close);

/**
 * Looked up on each call, because coming back to a register puts a new page element in place.
 */
const page = (): HTMLElement => activePage()?.element as HTMLElement;
const entries = (): string[] =>
  [...page().querySelectorAll('.compliance-load')].map((entry) =>
    [...entry.querySelectorAll('.item-text')].map(({ textContent }) => textContent).join(', '),
  );
const tap = (selector: string): void => page().querySelector<HTMLElement>(selector)?.click();
const activeTab = (): string | null | undefined =>
  page().querySelector('#compliancelist_navbar [aria-current]')?.textContent;

test('shows the tabs of a register, and opens the forms behind its entries', async () => {
  await compliancelistPage.open(REGISTER);
  expect(page().querySelector('.title')?.textContent).toBe('Incidents');
  expect([activeTab(), entries().length]).toEqual(['Open', 3]);
  expect(entries()[0]).toMatch(/^What happened: Burst .+, When: \d\d \w{3} \d{4}, Closed: -$/);
  // The layout already carries the entries of its first tab, so showing that tab must cost no list
  // request.
  expect(await company.requests('compliance', 'list')).toEqual([]);

  tap('[data-id="8101"]');
  expect(openForm).toHaveBeenCalledExactlyOnceWith('40026', { inCompliance: true });
  tap('[data-id="8103"]');
  expect(alert).toHaveBeenCalledExactlyOnceWith(
    expect.stringContaining('attached to a job'),
    'Error',
  );

  tap('[data-id="closed"]');
  // A change of tab empties the list before the server is asked, so old entries don't stand under
  // the new tab.
  expect(entries()).toEqual([]);
  await expect.poll(() => entries().length).toBe(1);
  tap('.compliance-load');
  expect([openForm.mock.calls.length, alert.mock.calls.length]).toEqual([1, 1]);
});

test('whoever comes back from a form finds the tab with its own entries', async () => {
  await compliancelistPage.open(REGISTER);
  tap('[data-id="closed"]');
  pages.open('form', '<div class="page"></div>');
  // With the layout request left unanswered, the tab can only come from what the page remembers.
  // That is also why returnHere() isn't awaited: it would wait for this reply.
  await company.reply('compliance', 'layout', { silence: true });
  void compliancelistPage.returnHere();
  await expect.poll(() => entries().join()).toContain('Ladder');
  expect([activeTab(), entries().length]).toEqual(['Closed', 1]);
});

test('a register that can not be had leaves people where they are, but not on a closed form', async () => {
  await company.reply('compliance', 'layout', { error: 'Not for you.' });
  await compliancelistPage.open(REGISTER);
  expect([activePage()?.name, alert.mock.calls.length]).toEqual(['dashboard', 0]);

  quillavenState.offlineMode = true;
  await compliancelistPage.open(REGISTER);
  expect(alert).toHaveBeenCalledExactlyOnceWith(
    'Unable to access compliances in offline mode currently.',
    'Offline Mode',
  );
  expect([activePage()?.name, openFormsList.mock.calls.length]).toEqual(['dashboard', 0]);
  // The refusal is the same as for open(), but the form that people came from is closed, so the
  // forms list opens instead.
  await compliancelistPage.returnHere();
  expect(openFormsList).toHaveBeenCalledOnce();
});

test('an answer that comes after people have gone elsewhere opens nothing', async () => {
  const opening = compliancelistPage.open(REGISTER);
  pages.open('joblist', '<div class="page"></div>');
  // Without this wait the check could run before the late layout had its chance to open the
  // register.
  await opening;
  expect(activePage()?.name).toBe('joblist');
});
