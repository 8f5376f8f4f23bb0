/**
 * The older pages, one row each: the global name, how the page is loaded, and what a back press does
 * on it.
 */
import { loadedPage, type PageRow } from '../page-kit';
import { exitApp } from '../platform/life-cycle';
import type { indexPage } from './sign-in/indexPage';

/**
 * The global is looked up at the press, not when the table is built. If it isn't there, the press
 * does nothing.
 */
const toMenu = (): void => void window.dashboardPage?.open();
const toSignIn = (): void => void window.indexPage?.open();

/**
 * Returns the action for a page whose own back link already does the right thing. The link is
 * searched for at the press, since the page isn't drawn when the table is built, and its click
 * runs the handlers that a finger would. Without such a link nothing happens.
 */
const tapLink = (className: string) => (): void =>
  document.querySelector<HTMLElement>(`.view-main .${className}`)?.click();

/**
 * Goes from the innermost layer outwards: an open step first, then the other provider's sign-on,
 * and the app itself last. For example, a press during the password step clicks that panel's back
 * link, which ends the step as not taken, and the app stays open.
 */
function leaveSignIn(): void {
  // The slot is emptied when a step ends, so finding this link means that a panel is open.
  const step = document.querySelector<HTMLElement>('#login-page-2fa [data-back]');
  const signOn = document.getElementById('login-page-sso');
  // The element may be in the page but hidden, so being there is not enough. Once it is visible
  // the app is not left, even if its button is missing.
  if (step) step.click();
  else if (signOn?.checkVisibility())
    signOn.querySelector<HTMLElement>('.sso-back-button')?.click();
  else exitApp();
}

/**
 * A row's key is the global name, while the keys in `back` are the names under which pages open;
 * the two can differ, as with `formsNLPage` and `formnl`. Each `load` imports its module only when
 * called. A row may go without `back`, but table.test.ts fails if a name written out in a
 * `pages.open` or `pages.onInit` call has no action.
 */
export const pageTable = {
  indexPage: {
    // The return type is spelled out to add an optional method that the object itself doesn't
    // declare.
    load: async (): Promise<SignInPage> => (await import('./sign-in/indexPage')).indexPage,
    back: { index: leaveSignIn },
  },
  dashboardPage: {
    // The page decides for itself how it is left. The arrow function puts off the lookup until the
    // press, and a page that isn't loaded is passed over.
    load: async () => (await import('./dashboard/dashboardPage')).dashboardPage,
    back: { dashboard: () => loadedPage('dashboardPage')?.exit() },
  },
  settingsPage: {
    // Settings lead back to the sign-in page, unlike the pages that return to the menu.
    load: async () => (await import('./settings/settingsPage')).settingsPage,
    back: { settings: toSignIn },
  },
  helpdashboardPage: {
    load: async () => (await import('./help/helpdashboardPage')).helpdashboardPage,
    back: { helpdashboard: toMenu },
  },

  formsNLPage: {
    load: async () => (await import('./forms/formsNLPage')).formsNLPage,
    back: { formnl: toMenu },
  },
  formPage: {
    load: async () => (await import('./form/formPage')).formPage,
    back: { form: () => loadedPage('formPage')?.exit() },
  },
  previewPage: { load: async () => (await import('./preview/previewPage')).previewPage },
  canvasAdvancedPage: {
    load: async () => (await import('./classic-sketch/canvasAdvancedPage')).canvasAdvancedPage,
  },
  compliancelistPage: {
    load: async () => (await import('./compliance/compliancelistPage')).compliancelistPage,
    back: { compliancelist: toMenu },
  },
  resourcelistPage: {
    load: async () => (await import('./documents/resourcelistPage')).resourcelistPage,
    back: { resourcelist: toMenu },
  },

  jobdashboardPage: {
    load: async () => (await import('./job-menu/jobdashboardPage')).jobdashboardPage,
    back: { jobdashboard: toMenu },
  },
  joblistPage: {
    load: async () => (await import('./job-list/joblistPage')).joblistPage,
    back: { joblist: toMenu },
  },
  jobnewPage: {
    // The link's class says `jobedit`, but the action belongs to the page name `jobnew`. The page
    // `jobedit` has a row of its own and leaves through `exit`.
    load: async () => (await import('./job-editor/jobnewPage')).jobnewPage,
    back: { jobnew: tapLink('jobedit-back') },
  },
  jobeditPage: {
    load: async () => (await import('./job/jobeditPage')).jobeditPage,
    back: { jobedit: () => loadedPage('jobeditPage')?.exit() },
  },

  clientlistPage: {
    load: async () => (await import('./client/list/clientlistPage')).clientlistPage,
    back: { clientlist: toMenu },
  },
  clientviewPage: {
    // Goes up one level to the client list, from which a second press reaches the menu.
    load: async () => (await import('./client/view/clientviewPage')).clientviewPage,
    back: { clientview: () => void window.clientlistPage?.open() },
  },
  clientnewPage: {
    load: async () => (await import('./client/new/clientnewPage')).clientnewPage,
    back: { clientnew: toMenu },
  },
  clientEditContactPage: {
    load: async () =>
      (await import('./client/contact/clientEditContactPage')).clientEditContactPage,
    back: { clientcontactedit: tapLink('contact-edit-back') },
  },
  clientEditLocationPage: {
    load: async () =>
      (await import('./client/location/clientEditLocationPage')).clientEditLocationPage,
    back: { clientlocationedit: tapLink('location-edit-back') },
  },
  notelistPage: { load: async () => (await import('./notes/notelistPage')).notelistPage },
  leadlistPage: {
    load: async () => (await import('./leads/list/leadlistPage')).leadlistPage,
    back: { leadlist: toMenu },
  },
  leadnewPage: {
    load: async () => (await import('./leads/editor/leadnewPage')).leadnewPage,
    back: { leadnew: tapLink('lead-back') },
  },

  accountsdashboardPage: {
    load: async () => (await import('./accounts/menu/accountsdashboardPage')).accountsdashboardPage,
    back: { accountsdashboard: toMenu },
  },
  quoteviewPage: {
    // Without `back`, the row adds a loader and no action for a press.
    load: async () => (await import('./accounts/list/quoteviewPage')).quoteviewPage,
  },
  quotelistPage: {
    load: async () => (await import('./accounts/list/quotelistPage')).quotelistPage,
    back: { quotelist: toMenu },
  },
  invoicelistPage: {
    load: async () => (await import('./accounts/list/invoicelistPage')).invoicelistPage,
    back: { invoicelist: toMenu },
  },
  expenselistPage: {
    load: async () => (await import('./accounts/list/expenselistPage')).expenselistPage,
    back: { expenselist: toMenu },
  },
  invoicePaymentListPage: {
    // The page opens as `invoicepayment`, which can't be guessed from the row's key.
    load: async () =>
      (await import('./accounts/payments/invoicePaymentListPage')).invoicePaymentListPage,
    back: { invoicepayment: () => loadedPage('invoicePaymentListPage')?.backButton() },
  },
  invoiceEditPage: {
    load: async () => (await import('./accounts/editor/invoiceEditPage')).invoiceEditPage,
    back: { invoiceedit: () => loadedPage('invoiceEditPage')?.backButton() },
  },
  invoiceviewPage: {
    // One row may answer for several page names. The empty function for `blank` takes the press
    // silently, whereas a name with no entry at all would bring up an alert.
    load: async () => (await import('./accounts/view/invoiceviewPage')).invoiceviewPage,
    // While a quote becomes an invoice there is nothing to go back to.
    back: { invoiceview: () => loadedPage('invoiceviewPage')?.backButton(), blank: () => {} },
  },

  diarydashboardPage: {
    load: async () => (await import('./diary/day/diarydashboardPage')).diarydashboardPage,
    back: { diarydashboard: toMenu },
  },
  calendarPage: {
    load: async () => (await import('./diary/calendarPage')).calendarPage,
    back: { calendar: toMenu },
  },
  timesheetlistPage: {
    load: async () => (await import('./timesheet/timesheetlistPage')).timesheetlistPage,
    back: { timesheetlist: toMenu },
  },

  assetSchemaListPage: {
    load: async () => (await import('./assets/types/assetSchemaListPage')).assetSchemaListPage,
    back: { 'asset-schema-list': toMenu },
  },
  assetDetailListPage: {
    // Together with the row above this makes a chain: the list goes back to the schema list, and
    // that one to the menu.
    load: async () => (await import('./assets/list/assetDetailListPage')).assetDetailListPage,
    back: { 'asset-detail-list': () => void window.assetSchemaListPage?.open() },
  },
  assetDetailViewPage: {
    // This page keeps `backButton` in its `events`, not on the page object itself as the edit page
    // below does.
    load: async () => (await import('./assets/view/assetDetailViewPage')).assetDetailViewPage,
    back: { 'asset-detail-view': () => loadedPage('assetDetailViewPage')?.events.backButton() },
  },
  assetDetailViewPhotos: {
    // Shares its module with the next row. A module is evaluated once, so whichever row loads
    // second gets the same instance.
    load: async () => (await import('./assets/view/attachments')).assetDetailViewPhotos,
  },
  assetDetailViewResources: {
    load: async () => (await import('./assets/view/attachments')).assetDetailViewResources,
  },
  assetDetailEditPage: {
    load: async () => (await import('./assets/editor/assetDetailEditPage')).assetDetailEditPage,
    back: { 'asset-detail-edit': () => loadedPage('assetDetailEditPage')?.backButton() },
  },
} satisfies Record<string, PageRow>;

/**
 * The optional method lets callers write `showSSOSignOn?.()` and have it skipped where the page
 * has none.
 */
type SignInPage = typeof indexPage & {
  /** Shows the remembered account of another provider. Here the sign-in screen does that itself. */
  showSSOSignOn?(): void;
};

type Table = typeof pageTable;

/** The page objects by their global names. */
export type PageObjects = {
  /**
   * Read from the inside out: the row's `load`, what it returns, and what that promise resolves
   * to. `joblistPage` thus gets the type of the imported object, and a new row is included without
   * a change here.
   */
  [Name in keyof Table]: Awaited<ReturnType<NonNullable<Table[Name]['load']>>>;
};
