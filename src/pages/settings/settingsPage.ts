/*
 * Shows the settings as a page of their own, with the device's general tab, or as a popup with a
 * list that leads to the other tabs. A tab's data comes through getData; show then fills the
 * element in `tab` with the template and calls the init method of the same key, which binds the
 * controls. The flags on settingsPage decide what a step back does: ask about unsaved work, return
 * to the list or close the popup. Edits of the company's settings are sent on submit, whereas
 * those of the device are kept as they are made.
 */
import { accountingConnection } from '../../api/network/catalogue/accounting-connection';
import { errorAlert } from '../../api/network/catalogue/notices';
import { settingsCommands } from '../../api/network/catalogue/settings';
import { logs } from '../../api/repair/submit-logs';
import { isSetId } from '../../core/values';
import { myNS } from '../../namespace';
import { find, GLOBAL_TOAST, on, openPopup, type Page, type Popup, pages } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import type { BrowserWindow } from '../../platform/in-app-browser';
import { appFlags } from '../../records/permissions';
import { getTemplate } from '../../shell/templates';
import {
  connection,
  followAccounting,
  invoiceAuthProfile,
  invoiceSelectPlatform,
} from './accounting';
import { editCompanySettings } from './company-forms';
import { deviceSettings, followDeviceSettings, pendingSave } from './device';
import { clearFiles, followRepairTools, submitLogs } from './repair-tools';
import './settings.css';
import './templates';
import tSettingsPage from './tSettingsPage.hbs';
import tSettingsPopup from './tSettingsPopup.hbs';

/**
 * Each key is also part of two other names, the template `tSettings…` and the method
 * `init…Events`. A new tab needs both, or show fails on it.
 */
type TabKey =
  'List' | 'General' | 'Photos' | 'Jobs' | 'Accounting' | 'Invoice' | 'Quote' | 'Expenses';

interface Entry {
  page: TabKey;
  title: string;
  icon: 'settings' | 'photos' | 'jobs' | 'accounts' | 'invoices' | 'quotes' | 'expenses';
}

const deviceTabs: Entry[] = [
  { page: 'General', title: 'General', icon: 'settings' },
  { page: 'Photos', title: 'Photos', icon: 'photos' },
  { page: 'Jobs', title: 'Jobs', icon: 'jobs' },
];
const companyTabs: Entry[] = [
  { page: 'Accounting', title: 'Accounting Software', icon: 'accounts' },
  { page: 'Invoice', title: 'Invoice', icon: 'invoices' },
  { page: 'Quote', title: 'Quotes', icon: 'quotes' },
  { page: 'Expenses', title: 'Purchases', icon: 'expenses' },
];

/**
 * A function, so that the rights are looked up each time and follow a change of session.
 */
const editsAccounts = (): boolean => appFlags(myNS.flags.PHONE_ACCOUNTS_EDITSETTINGS);

/** The company's own settings come from its server. */
const companySettings: Partial<Record<TabKey, { promise(): Promise<object> }>> = {
  Accounting: settingsCommands.getAuthentication,
  Invoice: settingsCommands.getInvoice,
  Quote: settingsCommands.getQuote,
  Expenses: settingsCommands.getExpense,
};

/** The element that holds the tab on show, on the page or in the popup. */
let tab: HTMLElement;

/** The older settings: a page with the device's own, and a popup that has the company's too. */
export const settingsPage = {
  popupModal: null as Popup | null,
  inSettingsPage: false,
  /** The tab was chosen from the list, and leads back there. */
  backPageToList: false,
  unsaved: false,
  unsavedText: '',
  // This and the getters below read the state where it is kept; a plain property would hold the
  // value from the time this object was built.
  get uploadInProgress(): boolean {
    return logs.state.isRunning;
  },
  get saveTO(): ReturnType<typeof setTimeout> | undefined {
    return pendingSave.timer;
  },
  get inApp(): BrowserWindow | undefined {
    return accountingConnection.auth.inApp;
  },
  get auth(): string {
    return connection.salt;
  },

  open(): void {
    pages.open('settings', tSettingsPage());
  },

  init({ element }: Page): void {
    // Without a set user id there is no dashboard to return to, so the back button leads to the
    // index page.
    const home = isSetId(myNS.session.userID) ? 'dashboardPage' : 'indexPage';
    on(element, 'click', '.settings-back', () => void window[home]?.open());
    show(find(element, '.settings-tab'), 'General', {});
  },

  openAsModal(key: TabKey = 'List'): void {
    if (key === 'Invoice' && !editsAccounts()) {
      void dialogs.alert('You do not have the correct access to edit Invoice settings.');
      return;
    }
    // The data is fetched before a popup is opened, so a failed request shows its error without
    // leaving an empty popup behind.
    void settingsPage.getData(key, (data) => {
      // Stepping back to the list comes through here as well and reuses the popup that is open.
      settingsPage.popupModal ??= openSettingsPopup();
      show(find(settingsPage.popupModal.element, '.settings-tab'), key, data);
    });
  },

  openInvoice: (): void => settingsPage.openAsModal('Invoice'),

  /** One step back: to the list, or out of the popup. */
  async closePopup(): Promise<void> {
    // Only the answer 1 goes on. Without unsaved work nothing is asked.
    if (settingsPage.unsaved && (await dialogs.confirm(settingsPage.unsavedText)) !== 1) return;
    stepBack();
  },

  changeTab(_event: Event, { dataset }: HTMLElement): void {
    const key = dataset.page as TabKey;
    // Kept from before the request, because `tab` may point to another element by the time the
    // answer arrives.
    const place = tab;
    void settingsPage.getData(key, (data) => {
      // The popup may have closed meanwhile.
      if (!place.isConnected) return;
      settingsPage.backPageToList = true;
      show(place, key, data);
    });
  },

  /** Calls back with what a tab shows. When the server doesn't tell, people hear why. */
  async getData(key: TabKey, callback: (data: object) => void): Promise<void> {
    const asked = companySettings[key];
    if (asked) {
      const data = await asked.promise().catch(errorAlert);
      if (data) callback(data);
    } else {
      // No await lies on this path, so the list and the device's tabs are drawn before getData
      // returns.
      callback(key === 'List' ? [...deviceTabs, ...(editsAccounts() ? companyTabs : [])] : {});
    }
  },

  initListEvents(): void {
    on(tab, 'click', '.settings-entry', settingsPage.changeTab);
  },
  initGeneralEvents(): void {
    followDeviceSettings(tab);
    followRepairTools(tab);
  },
  // Photos and jobs need no binding of their own: the general one follows whichever controls the
  // tab holds and skips the repair tools where there are none.
  initPhotosEvents: (): void => settingsPage.initGeneralEvents(),
  initJobsEvents: (): void => settingsPage.initGeneralEvents(),
  initAccountingEvents: (data: object): void => followAccounting(tab, data),
  initInvoiceEvents: (data: object): void =>
    edit(data, settingsCommands.saveInvoice.promise, 'invoice'),
  initQuoteEvents: (data: object): void => edit(data, settingsCommands.saveQuote.promise, 'quote'),
  initExpensesEvents: (data: object): void =>
    edit(data, settingsCommands.saveExpense.promise, 'purchase'),

  ...deviceSettings,
  save: pendingSave.save,
  clearFiles,
  submitLogs,
  invoiceSelectPlatform,
  invoiceAuthProfile,
};

function openSettingsPopup(): Popup {
  const popup = openPopup(tSettingsPopup());
  settingsPage.inSettingsPage = true;
  on(popup.element, 'click', '.settings-popup-back', () => void settingsPage.closePopup());
  // Resetting here and not in stepBack covers every way in which the popup can close. If
  // popupModal stayed set, the next opening would draw into an element that is gone.
  void popup.closed.then(() => {
    settingsPage.popupModal = null;
    settingsPage.inSettingsPage = false;
    settingsPage.backPageToList = false;
    settingsPage.unsaved = false;
  });
  return popup;
}

/**
 * The order matters: the init methods work on `tab`, so it is set first, and they look for
 * elements, so the markup has to be in place before they run.
 */
function show(place: HTMLElement, key: TabKey, data: object): void {
  tab = place;
  tab.innerHTML = getTemplate(`tSettings${key}`)(data);
  // The element is reused from tab to tab and would otherwise keep the scroll position of the one
  // before.
  tab.scrollTop = 0;
  settingsPage[`init${key}Events`](data);
}

function stepBack(): void {
  // Cleared before leaving, or the next closePopup would ask about work that was saved or given
  // up.
  settingsPage.unsaved = false;
  if (settingsPage.backPageToList) {
    // From the list the next step leads out of the popup, not to the list again.
    settingsPage.backPageToList = false;
    settingsPage.openAsModal('List');
  } else {
    settingsPage.popupModal?.close();
  }
}

type Save = (record: object) => Promise<unknown>;

function edit(stored: object, save: Save, name: string): void {
  // The form reports here on every input; the mark it sets is what makes closePopup ask.
  editCompanySettings(tab, stored, {
    onChange() {
      settingsPage.unsaved = true;
      settingsPage.unsavedText =
        'You will lose your unsaved work, are you sure you wish to continue?';
    },
    async onSave(record) {
      try {
        await save(record);
        // Reached only when the server has accepted the record. After a failure the tab stays open
        // with its edits and the unsaved mark.
        stepBack();
        GLOBAL_TOAST.show(`Successfully saved ${name} details.`);
      } catch (failure) {
        errorAlert(failure);
      }
    },
  });
}

// The method can be handed over bare because it refers to settingsPage by name and never to
// `this`.
pages.onInit('settings', settingsPage.init);
