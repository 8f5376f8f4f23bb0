/*
 * Keeps the devices of one worker aware of each other over a real-time channel. This device
 * announces itself on joining, when the worker goes on here, and at a focus or a `userActive`
 * message once the interval has passed; another device's announcement pauses it. The pause is read
 * back from storage, so `showPause` has to store it. Props and interval are read through `latest`
 * when needed, so new values apply without a new watch.
 */
import { getDeviceUuid } from '../../helpers/device-uuid';
import { hostPage } from '../../host-page';
import { refuseOffLine } from '../../network/company-server';
import type { Channel } from '../../network/realtime';
import { isPaused } from './pause';
import type { SessionListenerProps } from './SessionListener';

const ANNOUNCEMENT = 'client-user-active';
const LAST_ANNOUNCED = 'lastActiveTimestamp';
const ANSWERS_WITHIN = 60_000;

interface Latest {
  current: {
    props: SessionListenerProps;
    /** Seconds between two announcements that nobody asked for. */
    interval: number;
  };
}

interface Watch {
  /** The worker goes on with this device. */
  goOn(): void;
  end(): void;
}

/** Tells the worker's other devices that this one is in use, and hears it from them. */
export function watchDevices(latest: Latest, showPause: (shown: boolean) => void): Watch {
  let channel: Channel | undefined;
  let isOver = false;
  // A missing or unreadable time becomes 0, so the first focus announces.
  let lastAnnounced = Number.parseInt(localStorage.getItem(LAST_ANNOUNCED) ?? '', 10) || 0;

  const announce = (): void => channel?.send(ANNOUNCEMENT, { uuid: getDeviceUuid() });

  const announceNowAndThen = (): void => {
    const now = Date.now();
    // With an interval of 60, exactly 60000 ms is still too soon and 60001 is enough.
    if (
      isPaused(latest.current.props.pusherChannel) ||
      now - lastAnnounced <= 1000 * latest.current.interval
    )
      return;
    announce();
    lastAnnounced = now;
    localStorage.setItem(LAST_ANNOUNCED, String(now));
  };

  const hearDevice = (sender: unknown): void => {
    // `Object` turns null or undefined into an empty object, which has no uuid and is ignored.
    const { uuid } = Object(sender);
    if (uuid && uuid !== getDeviceUuid()) showPause(true);
  };

  const hearPage = ({ origin, data }: MessageEvent): void => {
    if (origin !== location.origin) return;
    if (data === 'userActive') announceNowAndThen();
    if (data === 'logoutSuccess') {
      // Dropped before the watch ends, so that the pause doesn't outlast the sign-out.
      showPause(false);
      end();
    }
  };

  const join = async (): Promise<void> => {
    const { joinChannel } = await import('../../network/realtime');
    // The watch may end while the module loads. Joining then would leave a channel that nobody
    // leaves.
    if (isOver) return;
    const { props } = latest.current;
    channel = joinChannel({
      key: props.pusherKey,
      cluster: props.pusherCluster,
      address: props.pusherAddress,
      name: props.pusherChannel,
      authorise: (connection) => authorise(connection, latest.current.props),
      // A paused device whose line comes back isn't in use.
      onJoined: () => isPaused(props.pusherChannel) || announce(),
      hear: { [ANNOUNCEMENT]: hearDevice, 'user-active': hearDevice },
    });
  };

  function end(): void {
    // A sign-out and the cleanup of the effect may both come here; the farewell is posted once.
    if (isOver) return;
    isOver = true;
    window.removeEventListener('message', hearPage);
    window.removeEventListener('focus', announceNowAndThen);
    channel?.leave();
    window.postMessage({ type: 'unmountSessionListener' }, location.origin);
  }

  window.addEventListener('message', hearPage);
  if (latest.current.props.listenForWindowFocus ?? true) {
    window.addEventListener('focus', announceNowAndThen);
  }
  join().catch(hostPage.log_error ?? console.error);
  return {
    goOn() {
      announce();
      showPause(false);
    },
    end,
  };
}

/** The company server signs the connection for a worker whom it knows. */
async function authorise(
  connection: { socket_id: string; channel_name: string },
  { domain = '', requestParams }: SessionListenerProps,
): Promise<{ auth: string }> {
  refuseOffLine();
  const command = { post: 'pusher_auth', type: 'universal', _ajax: 'true', global: 'true' };
  // Slashes at the end are cut, so "host//" becomes "host/", and an empty domain asks the page's
  // own origin.
  const response = await fetch(`${domain.replace(/\/+$/, '')}/`, {
    method: 'POST',
    body: new URLSearchParams({ ...connection, ...command, ...requestParams }),
    // A redirection would carry the worker's credentials to another host.
    redirect: 'error',
    signal: AbortSignal.timeout(ANSWERS_WITHIN),
  });
  // A body that isn't JSON, such as the empty one of a 502, already throws here.
  const proof = await response.json();
  if (!response.ok || !proof?.auth) throw new Error('The company server refused the channel.');
  return proof;
}
