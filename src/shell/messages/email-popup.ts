import { errorAlert } from '../../api/network/catalogue/notices';
import { cleanMessage } from '../../core/clean-markup';
import { isOn } from '../../core/values';
import { quillavenState } from '../../namespace';
import { closePopup, find, on, openPopup, type Popup } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { decodeHTML, sendConvertToHTML } from './message-markup';
import { offerTemplates } from './offer-templates';
import { emailAddExtra } from './recipient-list';
import { addressesIn } from './recipients';
import tEmailPopup from './tEmailPopup.hbs';

declare global {
  interface Window {
    /** The e-mail composer that is open, and what it tells its caller. */
    MODAL_emailpopup?: Popup | null;
    EMAIL_SUCCESS?: (() => unknown) | null;
    EMAIL_CANCEL?: (() => void) | null;
  }
}

/**
 * Opens the e-mail composer; its texts are markup. `writeEmail` is the short way to it.
 *
 * A caller may fill `emailpopupTo` and put rows of its own before `li_email_message`. `onSend` reads
 * the fields and sends them; the composer closes without waiting for the outcome, unless the answer
 * is false: then it stays open with its text.
 */
export function showEmailPopup(
  defaultText = '',
  subjectText = '',
  onSend: Window['EMAIL_SUCCESS'] = null,
  onCancel: Window['EMAIL_CANCEL'] = null,
  bcc = '',
): Popup {
  closePopup('generic-email-popup');
  const popup = openPopup(tEmailPopup({ bcc }));
  window.MODAL_emailpopup = popup;
  window.EMAIL_SUCCESS = onSend;
  window.EMAIL_CANCEL = onCancel;

  const { element } = popup;
  const subject = find(element, '#emailpopupSubject');
  const message = find(element, '#emailpopupContent');
  subject.innerHTML = cleanMessage(subjectText);
  message.innerHTML = cleanMessage(defaultText);
  void offerTemplates(find(element, '#emailpopupTemplate'), 'email', ({ content, extra }) => {
    message.innerHTML = sendConvertToHTML(decodeHTML(content));
    subject.innerHTML = sendConvertToHTML(decodeHTML(extra));
  });

  on(element, 'click', '#emailAdd', emailAddExtra);
  on(element, 'click', '.email-close', closeEmailPopup);
  on(element, 'click', '.emailpopup-go', () => send(find(element, '#emailpopupTo')));
  return popup;
}

/** What "Cancel" does. */
export function closeEmailPopup(): void {
  close();
  window.EMAIL_CANCEL?.();
}

function send(to: HTMLTextAreaElement): void {
  to.value = addressesIn(to.value).join(', ');
  if (to.value === '') {
    void dialogs.alert('No email address has been specified.', 'Warning');
  } else if (isOn(quillavenState.offlineMode)) {
    errorAlert();
  } else if (window.EMAIL_SUCCESS?.() !== false) {
    close();
  }
}

function close(): void {
  window.MODAL_emailpopup?.close();
  window.MODAL_emailpopup = null;
}
