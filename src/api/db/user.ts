import type { Id } from '../../core/values';
import { DEFAULT_KIOSK_EXIT_CODE } from '../../deployment';
import { secureStorage } from '../../platform/secure-storage';
import { rememberHash } from '../base/remember-hash';
import { operation } from './operation';
import { type ColumnValues, replaceRows, updateColumns } from './rows/change-rows';

/** A worker who signed in on this device on line, as a sign-in off line gets to know them. */
interface StoredAccount {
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

/** Password and exit code live in protected storage; the columns of their names stay empty. */
export const placeOf = (userID: Id, credential: string): string => `user/${userID}/${credential}`;

/** A company without an exit code of its own gets the usual one: no kiosk opens to an empty entry. */
export const kioskExitCode = (securityKey: string | number): string =>
  String(securityKey || DEFAULT_KIOSK_EXIT_CODE);

/** What is kept of a worker who has signed in, for the next time without a signal. */
interface KeptUser
  extends Omit<StoredAccount, 'userID' | 'companyID' | 'securityKey' | 'timezone'> {
  id: Id;
  companyID: Id;
  companyName: string;
  username: string;
  securityKey: string | number;
  timezone: string | number;
  /** Without one, what is kept stays. */
  password?: string;
}

const keep = operation(
  async (tx, { password, securityKey, ...columns }: KeptUser): Promise<void> => {
    await replaceRows(tx, 'user', [{ ...columns, password: '', securityKey: '' }]);
    if (password !== undefined) await secureStorage.set(placeOf(columns.id, 'password'), password);
    await secureStorage.set(placeOf(columns.id, 'securityKey'), kioskExitCode(securityKey));
  },
);

/** The same with each value as an argument of its own. */
const save = operation(
  (
    tx,
    userID: Id,
    companyName: string,
    tradingName: string,
    companyID: Id,
    username: string,
    password: string | undefined,
    colourCode: string,
    securityKey: string | number,
    countryCode: string,
    userVars: string,
    companyVars: string,
    flags: number,
    crmFlags: number,
    companyFlags: number,
    timezone: string | number,
  ): Promise<void> =>
    keep.transaction(tx, {
      id: userID,
      companyID,
      companyName,
      username,
      password,
      tradingName,
      countryCode,
      colourCode,
      securityKey,
      userVars,
      companyVars,
      flags,
      crmFlags,
      companyFlags,
      timezone,
    }),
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
const update = operation(async (tx, userID: Id, columns: ColumnValues): Promise<void> => {
  const { password, securityKey, ...plain } = columns;
  await updateColumns(tx, 'user', plain, { id: userID });
  for (const [credential, value] of Object.entries({ password, securityKey })) {
    if (value === undefined) continue;
    await secureStorage.set(placeOf(userID, credential), String(value ?? ''));
  }
});

/** Everyone who has signed in on this device, for signing in off line. */
export const user = { keep, save, load, update };
