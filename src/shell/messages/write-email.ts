import { failureText } from '../../api/network/catalogue/notices';
import type { Failure } from '../../api/network/gateway';
import { find, GLOBAL_TOAST, type Popup } from '../../page-kit';
import { showEmailPopup } from './email-popup';

export interface Email {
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
  /** Hands the e-mail to the server's command, with what it calls in the end. False: it was not sent. */
  send(email: Email, sent: () => void, failed: (failure?: Failure) => void): unknown;
}

/**
 * Lets people write an e-mail and tells them whether it went. The composer closes when it has gone.
 * Rows of your own go before `li_email_message` of the popup that comes back.
 *
 *     writeEmail({ to, send: ({ to, subject, content, bcc }, sent, failed) =>
 *       crm.sendEmail(contactID, leadID, to, subject, content, bcc, sent, failed) })
 */
export function writeEmail({ to = '', subject, message, copyTo, send }: EmailDraft): Popup {
  const popup = showEmailPopup(message, subject, () => sendFrom(popup, send), null, copyTo);
  find<HTMLTextAreaElement>(popup.element, '#emailpopupTo').value = to;
  return popup;
}

/** The answer leaves the composer open: what somebody wrote is kept until it has gone. */
function sendFrom({ element, close }: Popup, send: EmailDraft['send']): false {
  const button = find<HTMLButtonElement>(element, '.emailpopup-go');
  const sent = (): void => {
    GLOBAL_TOAST.show('Email sent.');
    close();
  };
  const failed = (failure?: Failure): void => {
    GLOBAL_TOAST.show(failureText(failure));
    button.disabled = false;
  };
  button.disabled = true;
  if (send(readEmail(element), sent, failed) === false) button.disabled = false;
  return false;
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
