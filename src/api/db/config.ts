import { recordIn } from '../../core/values';
import type { Transaction } from '../../platform/database/types';
import { secureStorage } from '../../platform/secure-storage';
import { log_error } from '../base/log-error';
import { operation } from './operation';
import { protectCredentials } from './protect-credentials';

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

/**
 * Nearly everything comes back as text. What can't be read is left out, and the defaults hold:
 * credentials out of reach cost a sign-in, not the settings.
 */
const load = operation(async (tx): Promise<Settings> => {
  await protectCredentials(tx).catch(log_error);
  const settings = (await readRows(tx).catch(log_error)) ?? {};
  for (const key of credentials) {
    const kept = await secureStorage.get(key).catch(log_error);
    if (kept !== undefined) settings[key] = kept;
  }
  return settings;
});

async function readRows(tx: Transaction): Promise<Settings> {
  const rows = await tx.run<{ key: string; value: string }>(
    'SELECT "key", "value" FROM "config" WHERE "key" NOT IN (?, ?, ?)',
    credentials,
  );
  return Object.fromEntries(rows.map(({ key, value }) => [key, fromText(key, value)]));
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
