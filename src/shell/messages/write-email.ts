import { errorAlert, failureText } from '../../api/network/catalogue/notices';
import { isUnconfirmed } from '../../api/network/gateway';
import { find, GLOBAL_TOAST, type Popup } from '../../page-kit';
import { showEmailPopup } from './email-popup';

interface Email {
  /** One or more addresses, separated by commas. */
  to: string;
  /** Markup, merge fields included. */
  subject: string;
  content: string;
  /** Whether the writer wants a copy. */
  bcc: boolean;
  /** The contacts among the recipients by address, as JSON text. */
  toExtra: string;
}

interface EmailDraft {
  to?: string;
  /** Markup, as the message is. */
  subject?: string;
  message?: string;
  /** The writer's own address: offers a copy to it. */
  copyTo?: string;
  /** Settles when it has gone. False: it was not sent, and the writer knows why. */
  send(email: Email): Promise<unknown>;
}

/**
 * Lets people write an e-mail and tells them whether it went. The composer closes when it has gone.
 * Rows of your own go before `li_email_message` of the popup that comes back.
 *
 *     writeEmail({ to, send: ({ to, subject, content, bcc }) =>
 *       crmCommands.sendEmail.promise(contactID, leadID, to, subject, content, bcc) })
 */
export function writeEmail({ to = '', subject, message, copyTo, send }: EmailDraft): Popup {
  const popup = showEmailPopup(
    message,
    subject,
    () => {
      void sendFrom(popup, send);
      // The composer stays open: what somebody wrote is kept until it has gone.
      return false;
    },
    null,
    copyTo,
  );
  find<HTMLTextAreaElement>(popup.element, '#emailpopupTo').value = to;
  return popup;
}

async function sendFrom({ element, close }: Popup, send: EmailDraft['send']): Promise<void> {
  const button = find<HTMLButtonElement>(element, '.emailpopup-go');
  button.disabled = true;
  try {
    if ((await send(readEmail(element))) !== false) {
      GLOBAL_TOAST.show('Email sent.');
      close();
    }
  } catch (failure) {
    // A toast may go unseen, and who finds the composer open would send the e-mail a second time.
    if (isUnconfirmed(failure)) errorAlert(failure);
    else GLOBAL_TOAST.show(failureText(failure));
  }
  button.disabled = false;
}

function readEmail(composer: HTMLElement): Email {
  const input = (id: string): HTMLInputElement | null => composer.querySelector(`#${id}`);
  const markup = (id: string): string => composer.querySelector(`#${id}`)?.innerHTML ?? '';
  return {
    to: input('emailpopupTo')?.value ?? '',
    subject: markup('emailpopupSubject'),
    content: markup('emailpopupContent'),
    bcc: input('emailpopupEmail')?.checked ?? false,
    toExtra: input('emailpopupToExtraID')?.value ?? '{}',
  };
}
