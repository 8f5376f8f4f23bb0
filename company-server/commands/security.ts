import type { Command, Family } from '../types.ts';
import { workerOf } from '../worker.ts';

/** The one-time code that every text message and e-mail of the sample company brings. */
const CODE = '123456';

const verify: Command = (fields, company) => {
  if (fields.code !== CODE) return { error: 'This code is not valid.' };
  return { userID: workerOf(fields, company).id, token: crypto.randomUUID() };
};

export const security: Family = {
  /** Whether the account is limited to one device at a time. */
  sessionProtection: () => ({ data: false }),
  /** Whether a device's token still spares it the code. */
  check: () => ({ success: true }),
  requestotp: () => ({}),
  verifyotp: verify,
};
