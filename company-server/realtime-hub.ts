/*
 * Relays messages between the open pages of one company over WebSockets. A page is told its socket
 * id on connecting, joins a channel by showing a proof made for that id, and from then on its
 * `client-` events reach the channel's other members. All hubs share one WebSocket server, but
 * each keeps its own channels.
 */
import { createHmac, randomInt } from 'node:crypto';
import type { IncomingMessage } from 'node:http';
import type { Duplex } from 'node:stream';
import { type WebSocket, WebSocketServer } from 'ws';
import type { SampleCompany } from './types.ts';

interface Message {
  event: string;
  channel?: string;
  data?: { channel?: string; auth?: string };
}

/**
 * Opens no port itself: `connect` hands it the upgrade requests that another HTTP server has
 * received.
 */
const server = new WebSocketServer({ noServer: true });

/** The company's word that a connection may join a channel. */
export const channelProof = ({ sid }: SampleCompany, socketID: unknown, channel: unknown): string =>
  `sample:${createHmac('sha256', sid).update(`${socketID}:${channel}`).digest('hex')}`;

/** The real-time service of one company: what a page sends into a channel, the others there hear. */
export class RealtimeHub {
  /**
   * The connections that have joined, by channel name.
   */
  private readonly channels = new Map<string, Set<WebSocket>>();

  constructor(private readonly company: SampleCompany) {}

  connect(request: IncomingMessage, socket: Duplex, head: Buffer): void {
    server.handleUpgrade(request, socket, head, (page) => {
      const socketID = `${randomInt(1e9)}.${randomInt(1e9)}`;
      // `data` is JSON text inside the JSON message, so it is encoded twice.
      const hello = JSON.stringify({ socket_id: socketID, activity_timeout: 120 });
      page.send(JSON.stringify({ event: 'pusher:connection_established', data: hello }));
      page.on('message', (text) => this.hear(page, socketID, JSON.parse(String(text))));
      page.on('close', () => {
        // A page may have joined several channels; a closed one must leave them all, or later
        // messages would still be sent to it.
        for (const members of this.channels.values()) members.delete(page);
      });
    });
  }

  private hear(page: WebSocket, socketID: string, message: Message): void {
    const { event, data } = message;
    // Client events name their channel at the top, subscriptions inside `data`.
    const channel = message.channel ?? data?.channel ?? '';
    const members = this.channels.get(channel) ?? new Set();
    this.channels.set(channel, members);
    if (event === 'pusher:ping') page.send(JSON.stringify({ event: 'pusher:pong', data: {} }));
    if (event === 'pusher:unsubscribe') members.delete(page);
    // The proof covers both socket id and channel, so one made for another connection or channel
    // doesn't match, and the request goes unanswered.
    if (
      event === 'pusher:subscribe' &&
      data?.auth === channelProof(this.company, socketID, channel)
    ) {
      members.add(page);
      const joined = { event: 'pusher_internal:subscription_succeeded', channel, data: '{}' };
      page.send(JSON.stringify(joined));
    }
    // Only a page that has joined may send, and it doesn't hear its own message.
    if (event.startsWith('client-') && members.has(page)) {
      for (const other of members) if (other !== page) other.send(JSON.stringify(message));
    }
  }
}
