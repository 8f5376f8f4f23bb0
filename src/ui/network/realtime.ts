import Pusher, { type ChannelAuthorizationCallback, type Options } from 'pusher-js';

/** A private channel of the real-time service. */
export interface ChannelSettings {
  /** Opens the service to this deployment. */
  key: string;
  /** The service's region. */
  cluster: string;
  /** A service of the deployment's own, which speaks the same protocol. */
  address?: string;
  name: string;
  /** Gets the company server's word that this page may join. */
  authorise(connection: { socket_id: string; channel_name: string }): Promise<{ auth: string }>;
  /** The page has joined, for the first time or again after the line broke. */
  onJoined(): void;
  /** What others in the channel send, by the names of their events. */
  hear: Record<string, (payload: unknown) => void>;
}

export interface Channel {
  /** Only those who are in the channel are heard. */
  send(event: string, payload: object): void;
  leave(): void;
}

/** Milliseconds after a first refusal; each further one doubles the wait, up to the longest. */
const ASK_AGAIN_AFTER = 1000;
const LONGEST_WAIT = 5 * 60_000;

/** Stays in the channel until it is left, however often the line breaks or the company can't be asked. */
export function joinChannel(settings: ChannelSettings): Channel {
  const { key, cluster, address, name, authorise, onJoined, hear } = settings;
  const client = new Pusher(key, {
    cluster,
    ...(address && placeOf(new URL(address))),
    // Other ways would load scripts from elsewhere.
    enabledTransports: ['ws', 'wss'],
    channelAuthorization: {
      customHandler({ socketId, channelName }, done: ChannelAuthorizationCallback) {
        authorise({ socket_id: socketId, channel_name: channelName }).then(
          (proof) => done(null, proof),
          (refusal) => done(refusal, null),
        );
      },
    },
  });
  const channel = client.subscribe(name);
  let pause = ASK_AGAIN_AFTER;
  let next: ReturnType<typeof setTimeout> | undefined;
  channel.bind('pusher:subscription_succeeded', () => {
    pause = ASK_AGAIN_AFTER;
    onJoined();
  });
  channel.bind('pusher:subscription_error', () => {
    next = setTimeout(() => client.subscribe(name), pause);
    pause = Math.min(2 * pause, LONGEST_WAIT);
  });
  for (const [event, listener] of Object.entries(hear)) channel.bind(event, listener);
  return {
    send(event, payload) {
      if (channel.subscribed) channel.trigger(event, payload);
    },
    leave() {
      clearTimeout(next);
      channel.unbind();
      client.unsubscribe(name);
      client.disconnect();
    },
  };
}

const placeOf = ({ protocol, hostname, port, pathname }: URL): Partial<Options> => ({
  wsHost: hostname,
  wsPort: Number(port) || 80,
  wssPort: Number(port) || 443,
  wsPath: pathname.replace(/\/$/, ''),
  forceTLS: protocol === 'https:',
});
