/*
 * Follows a support ticket from the help menu to the server's page and back, in a real browser
 * page with a stubbed in-app browser. It checks the attempt off line, the address that is opened,
 * and the closing of the window with its message.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { myNS, quillavenState } from '../../namespace';
import { GLOBAL_TOAST } from '../../page-kit';
import { helpdashboardPage } from '../../pages/help/helpdashboardPage';
import { inAppBrowser } from '../../platform/in-app-browser';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { showHelp } from '../app';

let company: TestCompany;

beforeAll(async () => {
  freshDevice();
  company = await sampleCompany();
});

test('a ticket is written on the page of the server, which says when it has been sent', async () => {
  const closeWindow = vi.fn();
  const browser = vi.spyOn(inAppBrowser, 'open').mockReturnValue({ close: closeWindow });
  const toast = vi.spyOn(GLOBAL_TOAST, 'show');
  const openMenu = vi.fn();
  // The menu is a stub, so the help screen stays in place and the ticket row can be clicked a
  // second time.
  Object.assign(window, { showHelp, dashboardPage: { open: openMenu } });
  helpdashboardPage.open();

  // Off line the row still leads back to the menu, once, but opens no browser.
  quillavenState.offlineMode = true;
  await page.getByText('Support Ticket').click();
  quillavenState.offlineMode = false;
  expect([openMenu.mock.calls.length, browser.mock.calls.length]).toEqual([1, 0]);

  // The guid contains "+" and "/" to show that both reach the address unescaped.
  await company.reply('user', 'authorise', { body: { guid: 'a+b/c' } });
  await page.getByText('Support Ticket').click();
  await vi.waitFor(() => expect(browser).toHaveBeenCalledOnce());
  const [address, onLoadStart] = browser.mock.lastCall ?? [];
  expect(await address).toBe(`${myNS.config.server}help/wizard/?iframe=true&USER_AUTH=a+b/c`);
  // An ordinary page of the wizard leaves the window open; only the address with `mobile_close`
  // ends it.
  onLoadStart?.(`${myNS.config.server}help/wizard/2`);
  expect(helpdashboardPage.inApp).not.toBeNull();
  onLoadStart?.(`${myNS.config.server}help/?next=mobile_close`);
  expect([closeWindow.mock.calls.length, helpdashboardPage.inApp]).toEqual([1, null]);
  expect(toast).toHaveBeenCalledExactlyOnceWith('Successfully sent support ticket.');
});
