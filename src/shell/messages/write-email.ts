import { failureText } from '../../api/network/catalogue/notices';
import type { Failure } from '../../api/network/gateway';
import { GLOBAL_TOAST, type Popup } from '../page-kit';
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
  /**
   * Hands the e-mail to the server's command, with what it calls in the end. The answer false keeps the
   * composer open.
   */
  send(email: Email, sent: () => void, failed: (failure?: Failure) => void): unknown;
}

/**
 * Lets people write an e-mail and tells them whether it went. Rows of your own go before
 * `li_email_message` of the popup that comes back.
 *
 *     writeEmail({ to, send: ({ to, subject, content, bcc }, sent, failed) =>
 *       crm.sendEmail(contactID, leadID, to, subject, content, bcc, sent, failed) })
 */
export function writeEmail({ to = '', subject, message, copyTo, send }: EmailDraft): Popup {
  const popup = showEmailPopup(
    message,
    subject,
    () =>
      send(
        readEmail(popup.element),
        () => GLOBAL_TOAST.show('Email sent.'),
        (failure) => GLOBAL_TOAST.show(failureText(failure)),
      ),
    null,
    copyTo,
  );
  (popup.element.querySelector('#emailpopupTo') as HTMLTextAreaElement).value = to;
  return popup;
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
