import { allStepsTaken } from '../api/network/steps-left';
import { Latest } from '../core/latest';
import { isOwnMessage } from '../core/own-message';
import { isOn, isSetId } from '../core/values';
import { myNS, quillavenState } from '../namespace';
import { currentSession } from '../records/session';
import { OFFLINE_MODE_SWITCHED } from '../shell/offline-mode';
import { forgetPause } from '../ui/components/session/pause';
import { getRealtimeConfig } from './keys';

let endGuard = (): void => {};
/** Of several guards that are about to begin, the last one does. */
const beginning = new Latest();

/** Keeps an eye on the other devices of a worker whose company allows one at a time. */
export function watchSignIns(): void {
  window.addEventListener('message', (message: MessageEvent) => {
    if (!isOwnMessage(message)) return;
    const type = message.data?.type ?? message.data;
    if (type === 'loginSuccess') void beginGuard();
    if (type === 'unmountSessionListener') endGuard();
  });
  // Off line the devices can't hear of each other.
  window.addEventListener(OFFLINE_MODE_SWITCHED, () => {
    endGuard();
    void beginGuard();
  });
}

/** A guard lasts as long as the session, however that ends. */
async function beginGuard(): Promise<void> {
  const session = currentSession();
  const signal = beginning.begin(session.signal);
  const { multiSessionPrevention, serverID = 1, userID } = myNS.session;
  if (multiSessionPrevention !== true || !isSetId(userID)) return;
  if (isOn(quillavenState.offlineMode)) return;

  const signOut = (): void => {
    endGuard();
    forgetPause();
  };
  session.signal.addEventListener('abort', signOut, { once: true });
  // Only who has also taken the steps after the password may pause the worker's other devices.
  await allStepsTaken();
  if (signal.aborted) return;
  const { appKey, cluster, channel, domain } = getRealtimeConfig(Number(serverID), userID);
  const { company, username, password } = myNS.loginDetails;
  const [{ SessionListener }, { clearSlot, drawScreen }] = await Promise.all([
    import('../ui/components/session/SessionListener'),
    import('./draw-screen'),
  ]);
  if (signal.aborted) return;
  endGuard();
  await farewellHeard();
  if (signal.aborted) return;

  const slot = document.createElement('div');
  slot.id = 'session-listener';
  document.body.append(slot);
  endGuard = () => {
    clearSlot(slot);
    slot.remove();
  };
  drawScreen(
    slot,
    <SessionListener
      pusherKey={appKey}
      pusherCluster={cluster}
      pusherChannel={channel}
      // Without a key to the hosted service, the company server runs one itself.
      pusherAddress={appKey ? undefined : domain}
      domain={domain}
      listenForWindowFocus
      requestParams={{ company, username, password }}
    />,
  );
}

/**
 * Waits until the message has arrived by which the guard before says that it has gone: it would end
 * the next guard. Messages arrive in order, so this one comes after it.
 */
function farewellHeard(): Promise<void> {
  const last = crypto.randomUUID();
  return new Promise((resolve) => {
    window.addEventListener('message', function hear({ data }) {
      if (data !== last) return;
      window.removeEventListener('message', hear);
      resolve();
    });
    window.postMessage(last);
  });
}
