import { isOwnMessage } from '../core/own-message';
import { myNS } from '../namespace';
import { endUnwatchedSession } from '../pages/sign-in/missing-steps';
import { sideScreens } from './components/side-screens';
import { getRealtimeConfig } from './keys';

const SLOT = 'session-listener';

/** Keeps an eye on the other devices of a worker whose company allows one at a time. */
export function watchSignIns(): void {
  window.addEventListener('message', (message: MessageEvent) => {
    if (!isOwnMessage(message)) return;
    const type = message.data?.type ?? message.data;
    if (type === 'loginSuccess') void beginGuard();
    if (type === 'unmountSessionListener') void endGuard();
  });
}

async function beginGuard(): Promise<void> {
  const { sessionListener: SessionListener } = sideScreens;
  const { multiSessionPrevention, serverID = 1, userID } = myNS.session;
  if (multiSessionPrevention !== true) return;
  if (!SessionListener) return endUnwatchedSession();

  const { appKey, cluster, channel, domain } = getRealtimeConfig(Number(serverID), userID);
  const { company, username, password } = myNS.loginDetails;
  const { drawScreen } = await import('./draw-screen');
  drawScreen(
    document.getElementById(SLOT) ?? addSlot(),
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

async function endGuard(): Promise<void> {
  const slot = document.getElementById(SLOT);
  if (!slot) return;
  const { clearSlot } = await import('./draw-screen');
  clearSlot(slot);
  slot.remove();
}

function addSlot(): HTMLElement {
  const slot = document.createElement('div');
  slot.id = SLOT;
  document.body.append(slot);
  return slot;
}
