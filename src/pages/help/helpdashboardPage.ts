import { companyCommands } from '../../api/network/catalogue/company';
import { errorAlert } from '../../api/network/catalogue/notices';
import { isOn } from '../../core/values';
import { SUPPORT_SITE } from '../../deployment';
import { myNS, quillavenState } from '../../namespace';
import { find, GLOBAL_TOAST, type Page, pages } from '../../page-kit';
import { type BrowserWindow, inAppBrowser } from '../../platform/in-app-browser';
import tHelpPage from './tHelpPage.hbs';

/** Where help comes from, for every screen that offers it, and a page that shows it by itself. */
export const helpdashboardPage = {
  /** The window that was opened last, until a ticket has been sent. */
  inApp: null as BrowserWindow | null,

  open(): void {
    pages.open('helpdashboard', tHelpPage());
  },

  init({ element }: Page): void {
    const onBack = (): void => void window.dashboardPage?.open();
    void window.showHelp?.(find(element, '.screen-slot'), { onBack });
  },

  onOpenUserGuide(): void {
    show(`${SUPPORT_SITE}support/home`, () => {});
  },

  /** The server's own page takes the ticket, and says by its address that it has been sent. */
  onOpenSupportTicket(): void {
    if (isOn(quillavenState.offlineMode)) return;
    const authorised = companyCommands.createUserAuthorisation.promise();
    authorised.catch(errorAlert);
    const wizard = authorised.then(
      ({ guid }) => `${myNS.config.server}help/wizard/?iframe=true&USER_AUTH=${guid}`,
    );
    show(wizard, (address) => {
      if (!address.includes('mobile_close')) return;
      helpdashboardPage.closeInApp();
      GLOBAL_TOAST.show('Successfully sent support ticket.');
    });
  },

  closeInApp(): void {
    helpdashboardPage.inApp?.close();
    helpdashboardPage.inApp = null;
  },
};

function show(address: string | Promise<string>, onLoadStart: (address: string) => void): void {
  const opened = inAppBrowser.open(address, onLoadStart);
  helpdashboardPage.inApp = opened ?? null;
  if (!opened) {
    GLOBAL_TOAST.show('Please allow this page to open windows, then try again.');
  }
}

pages.onInit('helpdashboard', helpdashboardPage.init);
