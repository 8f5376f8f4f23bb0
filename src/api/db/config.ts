import type { Transaction } from '../../platform/database/types';
import { secureStorage } from '../../platform/secure-storage';
import { log_error } from '../log-error';
import { operation } from './operation';
import { recordIn } from './record-in';

type Settings = Record<string, unknown>;

/** Kept in protected storage under the same names, never in the table. */
const credentials = ['password', 'ssoToken', 'securityKey'];
const numbers = ['satellite', 'limitRepeatables', 'limitRepeatablesAmount'];

/** Writes the members that the record has. What it lacks stays as it was stored. */
const save = operation(async (tx, record: object): Promise<void> => {
  const members = Object.entries(record);
  await tx.runEach(
    'REPLACE INTO "config" ("key", "value") VALUES (?, ?)',
    members
      .filter(([key]) => !credentials.includes(key))
      .map(([key, value]) => [key, asText(value)]),
  );
  for (const [key, value] of members) {
    if (credentials.includes(key)) await secureStorage.set(key, String(value ?? ''));
  }
});

/** Nearly everything comes back as text. Settings that can't be read are none: the defaults hold. */
const load = operation(async (tx): Promise<Settings> => {
  try {
    await protectCredentials(tx);
    const rows = await tx.run<{ key: string; value: string }>(
      'SELECT "key", "value" FROM "config" WHERE "key" NOT IN (?, ?, ?)',
      credentials,
    );
    const settings = Object.fromEntries(rows.map(({ key, value }) => [key, fromText(key, value)]));
    for (const key of credentials) {
      const kept = await secureStorage.get(key);
      if (kept !== undefined) settings[key] = kept;
    }
    return settings;
  } catch (error) {
    log_error(error);
    return {};
  }
});

/** Older builds kept the credentials in the table. */
async function protectCredentials(tx: Transaction): Promise<void> {
  const readable = await tx.run<{ key: string; value: string }>(
    `SELECT "key", "value" FROM "config" WHERE "value" <> '' AND "key" IN (?, ?, ?)`,
    credentials,
  );
  for (const { key, value } of readable) {
    // One that is protected already is newer.
    if ((await secureStorage.get(key)) === undefined) await secureStorage.set(key, value);
    await tx.run(`UPDATE "config" SET "value" = '' WHERE "key" = ?`, [key]);
  }
}

const asText = (value: unknown): string =>
  typeof value === 'object' && value ? JSON.stringify(value) : String(value);

function fromText(key: string, text: string): unknown {
  if (key === 'calendarSettings') return recordIn(text);
  // "true" and "false" hold no number and stay what they are.
  if (numbers.includes(key) && text !== '' && !Number.isNaN(Number(text))) return Number(text);
  return text;
}

/** The device's settings, one row for each. */
export const config = { save, load };
