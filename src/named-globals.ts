/**
 * What people at a debugger and other frames call by name. It loads behind the sign-in screen: inside
 * the app, whoever needs something imports it.
 */

import { log_error, log_form_error } from './api/base/log-error';
import * as sendBack from './api/continuous-send-back';
import { FileStorage } from './api/file-storage';
import { settingsLoad, settingsSave } from './api/settings';
import { countryCodeToCurrency, gCurrencyList } from './core/currencies';
import * as dates from './core/dates';
import * as deviceKind from './core/device-kind';
import { formatMobileNumber, gPhoneList } from './core/dialling-codes';
import * as chains from './core/life-cycle-chains';
import { cleanByValue } from './core/lists';
import { getSaveDate, updateLoginDate } from './core/login-clock';
import { strtotime } from './core/strtotime';
import { generateGuid, nth } from './core/text';
import * as timeZone from './core/time-zone';
import { myNS, quillaven, quillavenState } from './namespace';
import {
  createPicker,
  GLOBAL_TOAST,
  mainView,
  myApp,
  SimpleGesture,
  selectValueOrFirst,
} from './page-kit';
import { formloader } from './pages/form-loader';
import { sso } from './pages/sign-in/sso';
import { auth } from './pages/sign-in/steps/auth';
import { passwordreset } from './pages/sign-in/steps/password-reset';
import { dialogs } from './platform/dialogs';
import * as permissions from './records/permissions';
import { mountables, mountScreen, showHelp } from './screens/app';
import { attachments } from './shell/attachments';
import { AttachmentUploader } from './shell/attachments/attachment-uploader';
import { backButtonRouter } from './shell/back-button/back-button';
import { accordionToggle } from './shell/collapsible-sections';
import { addColour } from './shell/company-colour';
import './shell/every-page';
import { createVirtualListPopup, VLISTRENDER } from './shell/list-popup/virtual-list-popup';
import { map, mapHelpers } from './shell/maps';
import { closeEmailPopup, showEmailPopup } from './shell/messages/email-popup';
import { decodeHTML, sendConvertToHTML } from './shell/messages/message-markup';
import { emailAddExtra, emailExtraCallback } from './shell/messages/recipient-list';
import { closeSMSPopup, showSMSPopup } from './shell/messages/sms-popup';
import { onboard } from './shell/onboard/onboard';
import { createCCExpiryPicker } from './shell/payment/card-expiry-picker';
import { closePaymentpopup, createPaymentpopup } from './shell/payment/payment-popup';
import { closeDialogPopup, showDialogPopup } from './shell/popups/dialog-popup';
import { generatePopup } from './shell/popups/generic-popup';
import { spawnSecurityPad } from './shell/popups/security-pad';
import { qvNotifications } from './shell/push-messages';
import { recordPickers } from './shell/record-pickers';
import {
  clearTempFolder,
  handleOpenURL,
  onBodyLoad,
  onDeviceReady,
  quillavenInit,
  ssoLoginAttempt,
  tryUrlParams,
} from './shell/start/start-up';
import { syncbar } from './shell/syncbar/syncbar';
import * as templates from './shell/templates';

/**
 * The names and values shared with `window`, gathered in one object when this module is first
 * imported. Each entry is copied at that moment, so an export that its module reassigned later
 * would keep its old value here. Spreading a module such as `dates` or `permissions` turns each of
 * its exports into an entry, so a new export there becomes a global without a change here. Where
 * two entries have the same name the later one wins, which makes the order of the spreads matter.
 */
export const namedGlobals = {
  quillaven,
  myNS,
  quillavenState,

  // The start of the page, and what the phone tells it.
  onBodyLoad,
  onDeviceReady,
  quillavenInit,
  clearTempFolder,
  ssoLoginAttempt,
  handleOpenURL,
  tryUrlParams,
  backButtonRouter,
  ...chains,
  ...sendBack,
  qvNotifications,

  // Pages, and the newer screens that stand on them.
  mountables,
  mountScreen,
  showHelp,
  myApp,
  mainView,

  // Popups and other pieces of screen furniture.
  GLOBAL_TOAST,
  createPicker,
  createCCExpiryPicker,
  generatePopup,
  createVirtualListPopup,
  VLISTRENDER,
  spawnSecurityPad,
  showDialogPopup,
  closeDialogPopup,
  showEmailPopup,
  closeEmailPopup,
  emailAddExtra,
  emailExtraCallback,
  showSMSPopup,
  closeSMSPopup,
  sendConvertToHTML,
  decodeHTML,
  createPaymentpopup,
  closePaymentpopup,
  AttachmentUploader,
  accordionToggle,
  selectValueOrFirst,
  SimpleGesture,
  ...templates,

  // Settings and rights.
  settingsLoad,
  settingsSave,
  addColour,
  updateLoginDate,
  getSaveDate,
  ...permissions,

  FileStorage,
  log_error,
  log_form_error,
  // Callers give only the message; the title is fixed here. `dialogs.alert` is looked up at each
  // call, not when the object is built, and its promise is handed back so that a caller can wait
  // for it.
  errorAlert: (message: string): Promise<void> => dialogs.alert(message, 'Error'),

  // Values and texts.
  ...deviceKind,
  ...dates,
  ...timeZone,
  strtotime,
  dateFromUTC: dates.zoneDate,
  calculateProperUnixtimestampReverse: dates.calculateProperUnixtimestamp,
  gCurrencyList,
  countryCodeToCurrency,
  gPhoneList,
  nth,
  generateGuid,
  ArrayCleanByValue: cleanByValue,
};

/**
 * Taken from the object itself, so a new entry is typed on `window` at once. `namespace.ts`
 * imports it as a type only, which leaves no circular import at run time, and makes each name
 * optional there because it is missing until `giveNames` has run.
 */
export type NamedGlobals = typeof namedGlobals;

/** Services with screens of their own, beside those in `api`. */
const shellServices = {
  ...attachments,
  client: recordPickers,
  auth,
  formloader,
  onboard,
  passwordreset,
  sso,
  syncbar,
};

/**
 * Copies everything in one synchronous go, after the imports above have run. Both `helper` objects
 * must exist by then, since `Object.assign` throws on an undefined target. A second call writes
 * the same values again.
 */
export function giveNames(): void {
  // Names that `main.ts` has already put on `window`, such as `log_error` and `showHelp`, are
  // written again from the same exports.
  Object.assign(window, namedGlobals);
  // Adds to the existing `api` object instead of replacing it, so members such as `network` stay
  // and references held elsewhere see the new services.
  Object.assign(quillaven.api, shellServices);
  // A step of its own because `Object.assign` is shallow: a `helper` among the services above
  // would replace the whole object and lose what it already holds.
  Object.assign(quillaven.api.helper, { map });
  // This is the `helper` of the records, not the one of `api`. `formatMobileNumber` comes last and
  // would win over a map helper of the same name.
  Object.assign(myNS.helper, mapHelpers, { formatMobileNumber });
}
