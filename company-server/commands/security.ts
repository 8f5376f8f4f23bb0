import { channelProof } from '../realtime-hub.ts';
import type { Command, Family } from '../types.ts';
import { workerOf } from '../worker.ts';
import { signedIn } from './auth.ts';

/** The one-time code that every text message and e-mail of the sample company brings. */
const CODE = '123456';

const verify: Command = (fields, company) => {
  if (fields.code !== CODE) return { error: 'This code is not valid.' };
  const user = workerOf(fields, company);
  const token = crypto.randomUUID();
  user.trusted = [...(user.trusted ?? []), token];
  return { userID: user.id, token };
};

export const security: Family = {
  /** Whether the account is limited to one device at a time. */
  sessionProtection: ({ userID }, { data }) => ({
    data:
      data.users.find(({ id }) => id === Number(userID))?.prompts?.multiSessionPrevention ?? false,
  }),
  /** Whether a device's token still spares it the code. */
  check: (fields, company) => ({
    success: workerOf(fields, company).trusted?.includes(String(fields.token)) ?? false,
  }),
  requestotp: () => ({}),
  verifyotp: verify,
};

/** Lets a device into the channel of its own worker. */
const authoriseChannel: Command = (fields, company) => {
  const { socket_id, channel_name } = fields;
  const user = signedIn(fields, company);
  const isOwn = user && String(channel_name).startsWith(`private-user-${user.id}-`);
  return isOwn
    ? { auth: channelProof(company, socket_id, channel_name) }
    : { error: 'This channel belongs to somebody else.' };
};

export const universal: Family = { pusher_auth: authoriseChannel };
