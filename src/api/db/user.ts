import type { Parameter } from '../../platform/database/types';
import { secureStorage } from '../../platform/secure-storage';
import { DEFAULT_KIOSK_EXIT_CODE } from '../../settings';
import { rememberHash } from '../remember-hash';
import { operation } from './operation';
import { quoteIdentifier } from './quote-identifier';

/** A worker who signed in on this device on line, as a sign-in off line gets to know them. */
export interface StoredAccount {
  userID: number;
  companyID: number;
  userVars: string;
  companyVars: string;
  colourCode: string;
  tradingName: string;
  timezone: string;
  countryCode: string;
  securityKey: string;
  flags: number;
  crmFlags: number;
  companyFlags: number;
}

interface UserRow extends Omit<StoredAccount, 'userID' | 'securityKey'> {
  id: number;
}

/** Both live in protected storage; the columns of their names stay empty. */
type Credential = 'password' | 'securityKey';

const isCredential = (column: string): column is Credential =>
  column === 'password' || column === 'securityKey';

const placeOf = (userID: string | number, credential: Credential): string =>
  `user/${userID}/${credential}`;

/** A company without an exit code of its own gets the usual one: no kiosk opens to an empty entry. */
export const kioskExitCode = (securityKey: string | number): string =>
  String(securityKey || DEFAULT_KIOSK_EXIT_CODE);

const save = operation(
  async (
    tx,
    userID: string | number,
    companyName: string,
    tradingName: string,
    companyID: string | number,
    username: string,
    password: string,
    colourCode: string,
    securityKey: string | number,
    countryCode: string,
    userVars: string,
    companyVars: string,
    flags: number,
    crmFlags: number,
    companyFlags: number,
    timezone: string | number,
  ): Promise<void> => {
    await tx.run(
      `REPLACE INTO "user" ("id", "companyName", "tradingName", "companyID", "username", "password",
        "colourCode", "securityKey", "countryCode", "userVars", "companyVars", "flags", "crmFlags",
        "companyFlags", "timezone") VALUES (?, ?, ?, ?, ?, '', ?, '', ?, ?, ?, ?, ?, ?, ?)`,
      [
        ...[userID, companyName, tradingName, companyID, username, colourCode, countryCode],
        ...[userVars, companyVars, flags, crmFlags, companyFlags, timezone],
      ],
    );
    await secureStorage.set(placeOf(userID, 'password'), password);
    await secureStorage.set(placeOf(userID, 'securityKey'), kioskExitCode(securityKey));
  },
);

/** Checks a sign-in off line. The password may be the kept hash of one; a refusal carries its `msg`. */
const load = operation(
  async (tx, companyName: string, username: string, password: string): Promise<StoredAccount> => {
    const rows = await tx.run<UserRow>(
      'SELECT * FROM "user" WHERE "companyName" = ? AND "username" = ?',
      [companyName, username],
    );
    for (const row of rows) if (await isPasswordOf(row, password)) return accountOf(row);
    throw {
      error: 1,
      msg: rows.length
        ? 'Incorrect password entered.'
        : 'This user has not logged into this device before, please untick Offline mode and try again.',
    };
  },
);

async function isPasswordOf({ id, companyID }: UserRow, password: string): Promise<boolean> {
  const kept = await secureStorage.get(placeOf(id, 'password'));
  if (!kept) return false;
  return kept === password || kept === (await rememberHash(id, companyID, password));
}

async function accountOf(row: UserRow): Promise<StoredAccount> {
  return {
    userID: row.id,
    companyID: row.companyID,
    userVars: row.userVars,
    companyVars: row.companyVars,
    colourCode: row.colourCode,
    tradingName: row.tradingName,
    timezone: row.timezone,
    countryCode: row.countryCode || 'AU',
    securityKey: kioskExitCode((await secureStorage.get(placeOf(row.id, 'securityKey'))) ?? ''),
    flags: Number(row.flags),
    crmFlags: Number(row.crmFlags),
    companyFlags: Number(row.companyFlags),
  };
}

/** Changes single columns of a user, such as `password` once the server has taken a new one. */
const update = operation(
  async (tx, userID: string | number, columns: Record<string, Parameter>): Promise<void> => {
    const changes = Object.entries(columns);
    const plain = changes.filter(([column]) => !isCredential(column));
    if (plain.length) {
      const assignments = plain.map(([column]) => `${quoteIdentifier(column)} = ?`).join(', ');
      const values = plain.map(([, value]) => value);
      await tx.run(`UPDATE "user" SET ${assignments} WHERE "id" = ?`, [...values, userID]);
    }
    for (const [column, value] of changes) {
      if (!isCredential(column)) continue;
      await secureStorage.set(placeOf(userID, column), String(value ?? ''));
    }
  },
);

/** Everyone who has signed in on this device, for signing in off line. */
export const user = { save, load, update };
