import { cleanMessage } from '../../core/clean-markup';
import { find, on, openPopup, type Popup } from '../../page-kit';
import { decodeHTML, sendConvertToHTML } from './message-markup';
import { offerTemplates } from './offer-templates';
import tSmsPopup from './tSmsPopup.hbs';

declare global {
  interface Window {
    /** The SMS composer that is open, and what it tells its caller. */
    MODAL_smspopup?: Popup | null;
    SMS_SUCCESS?: (() => void) | null;
    SMS_CANCEL?: (() => void) | null;
  }
}

/**
 * Opens the SMS composer; its text is markup. `writeSMS` is the short way to it.
 *
 * The caller fills `smspopupTo`. `onSend` reads the fields, and closes the composer when the message
 * has gone.
 */
export function showSMSPopup(
  defaultText = '',
  onSend: Window['SMS_SUCCESS'] = null,
  onCancel: Window['SMS_CANCEL'] = null,
): Popup {
  window.MODAL_smspopup?.close();
  const popup = openPopup(tSmsPopup());
  window.MODAL_smspopup = popup;
  window.SMS_SUCCESS = onSend;
  window.SMS_CANCEL = onCancel;

  const { element } = popup;
  const message = find(element, '#smsMessage');
  message.innerHTML = cleanMessage(defaultText);
  void offerTemplates(find(element, '#smspopupTemplate'), 'sms', ({ content }) => {
    message.innerHTML = sendConvertToHTML(decodeHTML(content));
  });

  on(element, 'click', '.sms-close', closeSMSPopup);
  on(element, 'click', '.smspopup-go', () => (window.SMS_SUCCESS ?? closeSMSPopup)());
  return popup;
}

export function closeSMSPopup(): void {
  window.MODAL_smspopup?.close();
  window.MODAL_smspopup = null;
  window.SMS_CANCEL?.();
}
