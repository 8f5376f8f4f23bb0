import { transactionError } from '../../api/db/error-report';
import { failureText } from '../../api/network/catalogue/notices';
import { isUnconfirmed } from '../../api/network/gateway';
import { oneAtATime } from '../../core/one-at-a-time';
import { preloader } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { currentSession, type Session } from '../../records/session';
import { LOOKS_FIRST } from '../../shell/send-once';

const alone = oneAtATime();

/**
 * Sends what people have entered in a form and stores the answer, one tap at a time. When the server refuses or
 * the device can't keep it, they are told and have their form as it is.
 */
export const saveOnce = (
  form: HTMLElement,
  work: (session: Session) => Promise<void>,
  tellRefusal: (text: string) => unknown = (text) => dialogs.alert(`Database Error: ${text}`),
): Promise<void> =>
  alone(async () => {
    const session = currentSession();
    const done = preloader.show('Saving...');
    try {
      await work(session);
    } catch (failure) {
      if (session.signal.aborted) return;
      const text = failureText(failure);
      if (failure instanceof Error) transactionError(failure);
      else if (text === LOOKS_FIRST || isUnconfirmed(failure)) void dialogs.alert(text);
      else tellRefusal(text);
    } finally {
      done();
    }
  }, form);
