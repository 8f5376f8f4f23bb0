import { isOwnMessage } from '../core/own-message';
import { myNS } from '../namespace';
import { currentSession } from '../records/session';
import { sideScreens } from './components/side-screens';
import { getRealtimeConfig } from './keys';

let endGuard = (): void => {};

/** Keeps an eye on the other devices of a worker whose company allows one at a time. */
export function watchSignIns(): void {
  window.addEventListener('message', (message: MessageEvent) => {
    if (!isOwnMessage(message)) return;
    const type = message.data?.type ?? message.data;
    if (type === 'loginSuccess') void beginGuard();
    if (type === 'unmountSessionListener') endGuard();
  });
}

/** A guard lasts as long as the session, however that ends. */
async function beginGuard(): Promise<void> {
  const { sessionListener: SessionListener } = sideScreens;
  const { multiSessionPrevention, serverID = 1, userID } = myNS.session;
  if (multiSessionPrevention !== true || !SessionListener) return;

  const session = currentSession();
  const { appKey, cluster, channel, domain } = getRealtimeConfig(Number(serverID), userID);
  const { company, username, password } = myNS.loginDetails;
  const { clearSlot, drawScreen } = await import('./draw-screen');
  endGuard();
  await farewellHeard();
  if (session.signal.aborted) return;

  const slot = document.createElement('div');
  slot.id = 'session-listener';
  document.body.append(slot);
  endGuard = () => {
    clearSlot(slot);
    slot.remove();
  };
  session.signal.addEventListener('abort', endGuard, { once: true });
  drawScreen(
    slot,
    <SessionListener
      pusherKey={appKey}
      pusherCluster={cluster}
      pusherChannel={channel}
      domain={domain}
      listenForWindowFocus
      requestParams={{ company, username, password }}
    />,
  );
}

/** A guard that goes says so in a message, which isn't meant for the next one. Messages keep their order. */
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
