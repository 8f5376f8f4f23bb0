/*
 * Opens several lists against a test server that answers without a list, first with null for its
 * data and then with an empty object. Both must pass for an empty list: no alert, no offer to try
 * again and no sign of loading that stays. The device is set up once, but each case gets a new
 * company.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { close } from '../api/db/connection';
import { getTemplate } from '../core/templates';
import { myNS } from '../namespace';
import { find, pages } from '../page-kit';
import { dialogs } from '../platform/dialogs';
import { allHeard } from '../testing/all-heard';
import type { TestCompany } from '../testing/company';
import { deviceWithForms, newCompany } from '../testing/saved-forms';
import { invoicelistPage } from './accounts/list/invoicelistPage';
import { invoicePaymentListPage } from './accounts/payments/invoicePaymentListPage';
import { resourcelistPage } from './documents/resourcelistPage';
import { formsNLPage } from './forms/formsNLPage';
import { leadlistPage } from './leads/list/leadlistPage';
import { notelistPage } from './notes/notelistPage';

const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
let company: TestCompany;

beforeAll(() => deviceWithForms({}));
beforeEach(async () => {
  company = await newCompany();
  alert.mockClear();
  myNS.session.crmFlags = -1;
});
afterAll(close);

/**
 * Gives a function for the table below; nothing opens until the test calls it.
 */
const onTab = (tab: string) => async (): Promise<void> => {
  await formsNLPage.open();
  find(document, tab).click();
};

test.each<[what: string, type: string, post: string, open: () => unknown]>([
  ['invoices', 'invoice', 'list', () => invoicelistPage.open()],
  ['payments', 'invoice', 'listPayments', () => invoicePaymentListPage.open(31)],
  ['leads', 'lead', 'list', () => leadlistPage.open()],
  ['saved forms', 'form', 'unsubmittedList', onTab('#nlSaved')],
  [
    'submitted forms',
    'form',
    'list',
    async () => {
      // The answer about access is prepared before the tab is tapped, so that it is there when the
      // page asks.
      await company.reply('form', 'access', { body: {} });
      await onTab('#nlSubmittedForm')();
    },
  ],
  [
    'documents of a client',
    'crm/resources',
    'listV2',
    async () => {
      const { element } = pages.open('client', '<div class="page"></div>');
      await resourcelistPage.openInCRMContainer(element, null, { crmID: 702 });
    },
  ],
  [
    'notes',
    'note',
    'listV2',
    () => {
      pages.open('client', `<div class="page">${getTemplate('tClientViewNotes')()}</div>`);
      notelistPage.options = { clientID: 702 };
      notelistPage.init();
    },
  ],
])('a server that has nothing in place of a list has no %s', async (_what, type, post, open) => {
  // `entries` numbers the rounds 0 and 1, so the first waits for one request and the second for
  // two. The request of the first round can't pass for that of the second.
  for (const [place, body] of [{ data: null, fields: null }, {}].entries()) {
    await company.reply(type, post, { body });
    await open();
    await vi.waitFor(async () =>
      expect(await company.requests(type, post)).toHaveLength(place + 1),
    );
    await allHeard();
    expect(document.body.textContent).not.toMatch(/Try again|Loading/);
  }
  // Checked once after both rounds, so an alert in either fails the case.
  expect(alert).not.toHaveBeenCalled();
});
