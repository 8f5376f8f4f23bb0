import type { Id } from '../../core/values';
import type { Transaction } from '../../platform/database/types';
import { secureStorage } from '../../platform/secure-storage';
import { log_error } from '../base/log-error';
import { register } from './modules';
import { operation } from './operation';
import { replaceRows } from './rows/change-rows';
import { placeOf } from './user';

/** A token lives in protected storage; the column of its name stays empty. */
export const placeOfToken = (userID: Id): string => placeOf(userID, 'deviceToken');

const save = operation(async (tx, userID: Id, token: string): Promise<void> => {
  await replaceRows(tx, 'user_auth', [{ userID, token: '' }]);
  await secureStorage.set(placeOfToken(userID), token);
});

/** The tokens that spare workers the verification code on this device, one for each worker. */
export const auth = {
  async populate(tx: Transaction): Promise<void> {
    await tx.run(
      'CREATE TABLE IF NOT EXISTS "user_auth" ("userID" INTEGER PRIMARY KEY NOT NULL, "token" TEXT NOT NULL)',
    );
  },

  /** False without a token, and when it can't be read: then the worker is asked for a code. */
  async getToken(userID: Id): Promise<string | false> {
    const token = await secureStorage.get(placeOfToken(userID)).catch(log_error);
    return token || false;
  },

  save,
};

register('auth', auth);
