import type { Id } from '../core/values';
import { REALTIME_KEYS } from '../deployment';
import { myNS } from '../namespace';

/** Where the devices of one worker hear of each other. */
interface RealtimeConfig {
  appKey: string;
  cluster: string;
  channel: string;
  /** The company server, which lets a device into the channel. */
  domain: string;
}

const DEVELOPMENT_SERVERS = [999, -1];

export function getRealtimeConfig(serverID: number, userID: Id): RealtimeConfig {
  const environment = DEVELOPMENT_SERVERS.includes(serverID) ? 'DEV' : 'PROD';
  return {
    appKey: REALTIME_KEYS[serverID] ?? REALTIME_KEYS.other ?? '',
    cluster: 'ap4',
    channel: `private-user-${userID}-environment-${environment}`,
    domain: myNS.config.server,
  };
}
