import type { Transaction } from '../../platform/database/types';
import { secureStorage } from '../../platform/secure-storage';
import { placeOfToken } from './auth';
import { placeOf } from './user';

/** Moves what older builds kept readable in tables to protected storage. */
export async function protectCredentials(tx: Transaction): Promise<void> {
  const settings = await tx.run<{ key: string; value: string }>(
    `SELECT "key", "value" FROM "config"
     WHERE "key" IN ('password', 'ssoToken', 'securityKey') AND "value" <> ''`,
  );
  for (const { key, value } of settings) {
    await protect(key, value);
    await tx.run(`UPDATE "config" SET "value" = '' WHERE "key" = ?`, [key]);
  }

  // Very old tables lack columns, so they can't be asked for by name.
  for (const { id, password, securityKey } of await tx.run('SELECT * FROM "user"')) {
    for (const [name, value] of Object.entries({ password, securityKey })) {
      if (!value) continue;
      await protect(placeOf(Number(id), name), String(value));
      await tx.run(`UPDATE "user" SET "${name}" = '' WHERE "id" = ?`, [id]);
    }
  }

  const tokens = await tx.run<{ userID: number; token: string }>(
    `SELECT "userID", "token" FROM "user_auth" WHERE "token" <> ''`,
  );
  for (const { userID, token } of tokens) {
    await protect(placeOfToken(userID), token);
    await tx.run(`UPDATE "user_auth" SET "token" = '' WHERE "userID" = ?`, [userID]);
  }
}

/** A value that is protected already is newer. */
async function protect(place: string, value: string): Promise<void> {
  if ((await secureStorage.get(place)) === undefined) await secureStorage.set(place, value);
}
