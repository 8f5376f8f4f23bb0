import { log_error } from '../api/base/log-error';
import { syncCommands } from '../api/network/catalogue/sync';
import { sync as synchronisation } from '../api/sync';
import { isMobile } from '../core/device-kind';
import { isOn, isSetId, sameId } from '../core/values';
import { myNS, quillavenState } from '../namespace';
import { type Notification, showNotification } from '../page-kit';
import { type PushMessage, type PushService, push } from '../platform/push';

/** Texts that nobody has tapped away yet. */
const unread = new Set<Notification>();

/** Messages by which the company server reaches a worker's phone. */
export const qvNotifications = {
  /** Call it after every sign-in: the server addresses the phone by the worker who holds it. */
  register(): void {
    // They were for whoever held it before.
    for (const notice of unread) notice.close();
    unread.clear();
    const { service } = push;
    if (!service) return;
    service.onMessage = receive;
    fetchToken(service).catch(log_error);
  },

  /** A token that comes while nobody is signed in travels with the next sign-in. */
  successToken(token: string): void {
    myNS.session.pushID = token;
    if (isSetId(myNS.session.userID)) syncCommands.sendPushID();
  },

  /** Brings these types anew. Off line, where no answer comes, the next synchronisation does. */
  callSync(types: readonly string[]): void {
    if (!isSetId(myNS.session.companyID) || isOn(quillavenState.offlineMode)) return;
    void synchronisation.perform(types);
  },
};

async function fetchToken(service: PushService): Promise<void> {
  if (!(await isAllowed(service))) return;
  service.onToken = qvNotifications.successToken;
  service.onTokenFailure = log_error;
  qvNotifications.successToken(await service.getToken());
}

async function isAllowed(service: PushService): Promise<boolean> {
  const isPermitted = await service.isPermitted();
  if (isPermitted && !isMobile.Android()) return true;
  if (!isMobile.iOS()) return (await service.mayPost()) || service.askToPost();
  // An iPhone gives a token either way, and messages without a text arrive.
  await service.askPermission();
  return true;
}

function receive({ alert, message, type, companyID, jobID, sync }: PushMessage): void {
  const text = alert || message;
  if (text) unread.add(showNotification({ text: String(text), hint: 'Tap to close' }));
  if (type === 'syncJob' && isOwnCompany(companyID) && isSetId(jobID)) {
    synchronisation.jobs.get(jobID).catch(log_error);
  }
  if (sync) qvNotifications.callSync(Object.values(sync));
}

/** Jobs of another company stay off the device, and so do all while nobody is signed in. */
const isOwnCompany = (companyID: unknown): boolean =>
  isSetId(companyID) && sameId(companyID, myNS.session.companyID);
