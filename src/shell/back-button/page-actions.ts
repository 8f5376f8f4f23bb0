/*
 * Maps page names to what a back press does there. The names in `besideMenu` share one function,
 * and the other pages have their own entries. Page objects are looked up on `window` at the moment
 * of the press, so one that is not there yet makes the press do nothing instead of throwing.
 */
import { quillaven } from '../../namespace';
import { exitApp } from '../../platform/life-cycle';

const openMenu = (): void => window.dashboardPage?.open?.();
const openSignIn = (): void => window.indexPage?.open?.();

/**
 * Returns a function, so the link is searched for at the press and not when the table is built.
 */
const tapLink = (className: string) => (): void =>
  document.querySelector<HTMLElement>(`.view-main .${className}`)?.click();

/** The pages from which a back press leads to the main menu. */
const besideMenu = [
  'accountsdashboard',
  'asset-schema-list',
  'calendar',
  'clientlist',
  'clientnew',
  'diarydashboard',
  'expenselist',
  'formnl',
  'helpdashboard',
  'invoicelist',
  'jobdashboard',
  'joblist',
  'leadlist',
  'quotelist',
  'resourcelist',
];

/** Where a back press leads from each page of the main view. */
export const pageActions: Record<string, () => void> = {
  ...Object.fromEntries(besideMenu.map((page) => [page, openMenu])),
  'asset-detail-view': () => window.assetDetailViewPage?.events.backButton(),
  'asset-detail-list': () => window.assetSchemaListPage?.open(),
  clientview: () => window.clientlistPage?.open(),
  leadnew: tapLink('lead-back'),
  jobnew: tapLink('jobedit-back'),
  jobedit: () => window.jobeditPage?.exit(),
  form: () => window.formPage?.exit(),
  invoiceedit: () => window.invoiceEditPage?.backButton(),
  invoicepayment: () => window.invoicePaymentListPage?.backButton(),
  invoiceview: () => window.invoiceviewPage?.backButton(),
  settings: openSignIn,
  dashboard() {
    quillaven.api.sync?.cancelSync();
    openSignIn();
  },
  index() {
    const signOn = document.getElementById('login-page-sso');
    // The sign-on block may be in the page but hidden. Then, as when it is absent, the press exits
    // the app.
    if (signOn?.checkVisibility()) signOn.querySelector<HTMLElement>('.sso-back-button')?.click();
    else exitApp();
  },
};
