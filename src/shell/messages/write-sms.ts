import { crmCommands } from '../../api/network/catalogue/crm';
import { errorAlert } from '../../api/network/catalogue/notices';
import { NO_CONNECTION } from '../../api/network/errors';
import { type Id, isOn, isSetId } from '../../core/values';
import { quillavenState } from '../../namespace';
import { find, GLOBAL_TOAST, type Popup } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { showSMSPopup } from './sms-popup';

interface SMSDraft extends SMSSubject {
  /** The number with its calling code, as `formatMobileNumber` writes it. */
  to?: string;
  /** Markup. */
  text?: string;
}

/** Whom and what the message is about. Whatever isn't an id names nothing. */
interface SMSSubject {
  contactID: Id;
  leadID?: Id | false | null;
  invoiceID?: Id | false | null;
  jobID?: Id | false | null;
}

/**
 * Lets people text a contact. The composer closes when the message has gone.
 *
 *     writeSMS({ to: '+61 412345678', contactID, jobID })
 */
export function writeSMS({ to = '', text, ...about }: SMSDraft): Popup {
  const popup = showSMSPopup(text, () => send(popup, about));
  numberField(popup.element).value = to;
  return popup;
}

const numberField = (composer: HTMLElement): HTMLInputElement => find(composer, '#smspopupTo');

async function send({ element, close }: Popup, { contactID, ...about }: SMSSubject): Promise<void> {
  const number = numberField(element).value.trim();
  const message = find(element, '#smsMessage');
  const problem = problemWith(number, message);
  if (problem) {
    void dialogs.alert(problem, 'Error');
    return;
  }
  const idOf = (id?: Id | false | null): Id => (isSetId(id) ? id : 0);
  const ids = [about.leadID, about.invoiceID, about.jobID].map(idOf) as [Id, Id, Id];
  const button = find<HTMLButtonElement>(element, '.smspopup-go');
  button.disabled = true;
  try {
    await crmCommands.sendSMS.promise(contactID, ...ids, number, message.innerHTML.trim());
    GLOBAL_TOAST.show('Sent SMS.');
    close();
  } catch (failure) {
    errorAlert(failure);
    button.disabled = false;
  }
}

function problemWith(number: string, message: HTMLElement): string | undefined {
  if (!number.startsWith('+')) {
    return 'Please ensure country code is added to the start of the mobile number with a + sign, eg +61XXXXXXX';
  }
  // An emptied box still holds a line break; a merge field may show no text of its own.
  if (!message.textContent?.trim() && !message.querySelector('[tvl]')) {
    return 'Please add a message body.';
  }
  if (isOn(quillavenState.offlineMode)) return NO_CONNECTION;
}
