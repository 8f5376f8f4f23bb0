/** The records that all older code shares, with the values they have on a fresh device. */

import { customDatePlugin } from '../core/device-kind';
import type { formatMobileNumber } from '../core/dialling-codes';
import { returnTimezone } from '../core/time-zone';
import type { Id, Switch } from '../core/values';
import { BUILD_STAMP, SERVER_ADDRESS } from '../deployment';
import { type MapHelpers, myNS } from '../namespace';

/** The data version of this build: of the stored settings and of the database. */
export const GLOBAL_VERSION = 375;

/** Stored settings come back as text: "375", "70". Read them with `Number`. */
type Numeric = number | string;

export interface CalendarSettings {
  days?: unknown;
  defaultView?: string;
  timeInterval?: string;
  userFilter?: unknown;
}

export interface Settings {
  version: Numeric;
  ssoLogin: Switch;
  ssoToken: string;
  signOnType: string;
  autosync: Switch;
  remember: Switch;
  autoSignOn: Switch;
  lastCompanyID: Id;
  company: string;
  username: string;
  /** The kept credential; it lives in protected storage, never in a table. */
  password: string;
  photoQuality: Numeric;
  databaseSync: Numeric;
  satellite: Switch;
  resize: Switch;
  resizeWidth: Numeric;
  resizeHeight: Numeric;
  limitRepeatables: Numeric;
  limitRepeatablesAmount: Numeric;
  showBackedup: Switch;
  timeFormat: Numeric;
  syncEnabled: Switch;
  timezoneValue: string;
  showNonPrimaryContacts: Switch;
  showTaxiInAll: Switch;
  showPhotoLibrary: Switch;
  hasPassword: Switch;
  passwordLength: Numeric;
  calendarSettings: CalendarSettings;
  /** The three that only a sign-in adds. */
  securityKey?: string;
  colourCode?: string;
  tradingName?: string;
}

export const defaultSettings = (): Settings => ({
  version: GLOBAL_VERSION,
  ssoLogin: false,
  ssoToken: '',
  signOnType: '',
  autosync: 1,
  remember: 1,
  autoSignOn: 1,
  lastCompanyID: 0,
  company: '',
  username: '',
  password: '',
  photoQuality: 70,
  databaseSync: 5200,
  satellite: 0,
  resize: 0,
  resizeWidth: 1600,
  resizeHeight: 1200,
  limitRepeatables: 1,
  limitRepeatablesAmount: 1,
  showBackedup: 0,
  timeFormat: 12,
  syncEnabled: 1,
  timezoneValue: 'Australia/Sydney',
  showNonPrimaryContacts: 0,
  showTaxiInAll: 1,
  showPhotoLibrary: 0,
  hasPassword: false,
  passwordLength: 0,
  calendarSettings: {},
});

export interface SessionRecord {
  companyID: Id;
  userID: Id;
  sessionID: Id;
  flags: number;
  crmFlags: number;
  companyFlags: number;
  userVars: Record<string, unknown>;
  companyVars: Record<string, unknown>;
  countryCode: string;
  geolocEnabled: Switch;
  hideIndicator: boolean;
  companyUsers: Record<string, unknown>;
  /** Hours east of UTC: the phone's until a sign-in tells the company's. */
  timezoneOffset: number;
  loggedIn?: boolean;
  pushID?: string;
  serverID?: Id;
  multiSessionPrevention?: Switch;
}

export const defaultSession = (): SessionRecord => ({
  companyID: 0,
  userID: 0,
  sessionID: 0,
  flags: 0,
  crmFlags: 0,
  companyFlags: 0,
  userVars: {},
  companyVars: {},
  countryCode: 'AU',
  geolocEnabled: 1,
  hideIndicator: false,
  companyUsers: {},
  timezoneOffset: -new Date().getTimezoneOffset() / 60,
});

/** As typed at the last sign-in; memory only. */
interface LoginDetails {
  company: string;
  username: string;
  password: string;
  token?: string;
}

interface Config {
  SESSION_KEY: 'sid';
  app_version: string;
  /** The company server's gateway, ending in "/". */
  server: string;
  nossl_server: string;
  version: number;
}

/** What the company has bought or switched on; tested with `companyFlags`. */
export const companyFlagBits = {
  FLAG_ACCESS_SCHEDULER: 0x1,
  FLAG_ACCESS_FORMEDITOR: 0x2,
  FLAG_ACCESS_COMPLIANCE: 0x4,
  FLAG_DONTDISPLAY_BUTTONS: 0x8,
  FLAG_ACCESS_CRM: 0x10,
  FLAG_ACCESS_HELP: 0x20,
  FLAG_ACCESS_FORM: 0x40,
  FLAG_ACCESS_JOB: 0x80,
  FLAG_ACCESS_RESOURCES: 0x100,
  FLAG_GEOLOCATION_DISABLED: 0x200,
  FLAG_WEBFORMS: 0x800,
  FLAG_ASSETS: 0x1000,
  FLAG_TRACKING: 0x8000,
  FLAG_FORM_SKETCH: 0x40000000,
} as const;

/** What the user may do; tested with `appFlags`, `PREVIEW` with `adminCan`. */
export const userFlagBits = {
  PHONE_FORMS: 0x1,
  PHONE_JOBS: 0x2,
  PHONE_RESOURCES: 0x4,
  PHONE_CONTACTS: 0x8,
  PHONE_CALENDAR: 0x10,
  PHONE_TIMESHEET: 0x20,
  PHONE_LEADS: 0x40,
  PHONE_TASKS: 0x80,
  PHONE_ACCOUNTS_INVOICES: 0x100,
  PHONE_ACCOUNTS_QUOTES: 0x200,
  PHONE_ACCOUNTS_EXPENSES: 0x400,
  PHONE_ACCOUNTS_EDITITEM: 0x800,
  PHONE_ACCOUNTS_EDITTAX: 0x1000,
  PHONE_ACCOUNTS_EDITACCOUNTS: 0x2000,
  PHONE_ACCOUNTS_EDITSETTINGS: 0x4000,
  PHONE_ACCOUNTS_PAYMENTS: 0x8000,
  PREVIEW: 0x10000,
  PHONE_CALENDAR_EDIT_OWN: 0x40000,
  PHONE_CALENDAR_VIEW_ALL: 0x80000,
  PHONE_CALENDAR_EDIT_ALL: 0x100000,
  PHONE_CALENDAR_DELETE: 0x200000,
} as const;

export interface MyNS {
  settings: Settings;
  /** Formats of the pickers, in date letters. */
  settingsHelper: { getTimeFormat(): string; getDateFormat(): string };
  config: Config;
  session: SessionRecord;
  loginDetails: LoginDetails;
  companyFlags: typeof companyFlagBits;
  flags: typeof userFlagBits;
  helper: {
    returnTimezone(): string;
    formatMobileNumber?: typeof formatMobileNumber;
  } & Partial<MapHelpers>;
}

export function defaultRecords(): MyNS {
  return {
    settings: defaultSettings(),
    settingsHelper: {
      getTimeFormat: () =>
        customDatePlugin && Number(myNS.settings.timeFormat) === 12 ? 'h:i a' : 'H:i',
      getDateFormat: () => (customDatePlugin ? 'd-M-Y' : 'Y-m-d'),
    },
    config: {
      SESSION_KEY: 'sid',
      app_version: BUILD_STAMP,
      server: SERVER_ADDRESS,
      nossl_server: SERVER_ADDRESS,
      version: GLOBAL_VERSION,
    },
    session: defaultSession(),
    loginDetails: { company: '', username: '', password: '' },
    companyFlags: companyFlagBits,
    flags: userFlagBits,
    helper: { returnTimezone },
  };
}
