import { transactionError } from '../../api/db/error-report';
import { failureText } from '../../api/network/catalogue/notices';
import { isUnconfirmed } from '../../api/network/gateway';
import { sync } from '../../api/sync';
import { oneAtATime } from '../../core/one-at-a-time';
import { preloader } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { currentSession, type Session } from '../../records/session';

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
      // Without a failure people would rather not send it again.
      if (session.signal.aborted || !failure) return;
      const text = failureText(failure);
      if (failure instanceof Error) transactionError(failure);
      else if (isUnconfirmed(failure)) {
        // The server may have the record: then the device gets it, for people who look for it.
        void sync.perform(['tables']);
        void dialogs.alert(text);
      } else tellRefusal(text);
    } finally {
      done();
    }
  }, form);
