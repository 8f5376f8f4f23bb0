/*
 * Checks how settings pass through config.save and config.load, which divide them between the
 * config table and protected storage. Each test starts with a fresh device and no stored
 * credentials, and closes the database afterwards. Some tests read the table directly, because
 * load merges both places and wouldn't show where a value is kept.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { secureStorage } from '../../platform/secure-storage';
import { freshDevice } from '../../testing/device';
import { config } from './config';
import { close, promiseExecuteQuery } from './connection';
import { user } from './user';

beforeEach(async () => {
  freshDevice();
  // A credential left behind would turn up in the next test's load, which asks protected storage
  // whatever the table holds.
  for (const name of await secureStorage.keys()) await secureStorage.remove(name);
});
afterEach(close);

const stored = async () => {
  const rows = await promiseExecuteQuery('SELECT "key", "value" FROM "config"');
  return Object.fromEntries(rows.map(({ key, value }) => [key, value]));
};

test('settings come back as text, the calendar as its record, credentials from protection', async () => {
  expect(await config.load.promise()).toEqual({});
  const calendarSettings = { days: [1, 2], defaultView: 'week' };
  await config.save.promise({
    autoSignOn: 1,
    ssoLogin: false,
    timezoneValue: 'Australia/Sydney',
    satellite: true,
    limitRepeatables: 0,
    calendarSettings,
    password: 'a hash',
    ssoToken: '',
  });
  expect(await stored()).toEqual({
    autoSignOn: '1',
    ssoLogin: 'false',
    timezoneValue: 'Australia/Sydney',
    satellite: 'true',
    limitRepeatables: '0',
    calendarSettings: JSON.stringify(calendarSettings),
  });
  // Only listed keys become numbers: limitRepeatables turns from '0' into 0, while autoSignOn
  // stays '1'. The satellite key is listed too, but 'true' is no number and stays text. An empty
  // ssoToken comes back, since only undefined is left out.
  expect(await config.load.promise()).toEqual({
    autoSignOn: '1',
    ssoLogin: 'false',
    timezoneValue: 'Australia/Sydney',
    satellite: 'true',
    limitRepeatables: 0,
    calendarSettings,
    password: 'a hash',
    ssoToken: '',
  });
});

test('what a save leaves out stays as it was', async () => {
  await config.save.promise({ company: 'Acme', username: 'jo', password: 'first' });
  await config.save.promise({ username: 'sam' });
  expect(await config.load.promise()).toEqual({
    company: 'Acme',
    username: 'sam',
    password: 'first',
  });
});

test('credentials out of reach do not cost the other settings', async () => {
  await config.save.promise({ company: 'Acme', password: 'a hash' });
  const get = vi.spyOn(secureStorage, 'get').mockRejectedValue(new Error('key lost'));
  expect(await config.load.promise()).toEqual({ company: 'Acme' });
  get.mockRestore();
});

test('credentials that an older build left readable move to protection', async () => {
  // Written by statement, because save would put the credentials into protected storage at once.
  // The empty satellite must not become 0, and the broken calendar is read as an empty record.
  await promiseExecuteQuery(
    `INSERT INTO "config" VALUES ('password', 'old hash'), ('securityKey', '1234'),
     ('company', 'Acme'), ('satellite', ''), ('calendarSettings', '{broken')`,
  );
  await promiseExecuteQuery(
    `INSERT INTO "user" ("id", "companyName", "username", "password") VALUES (3, 'Acme', 'jo', 'her hash')`,
  );
  // Already protected, so this value wins over the '1234' in the table.
  await secureStorage.set('securityKey', '9999');
  const loaded = { company: 'Acme', satellite: '', calendarSettings: {} };
  expect(await config.load.promise()).toEqual({
    ...loaded,
    password: 'old hash',
    securityKey: '9999',
  });
  // The rows remain, with their values emptied.
  expect(await stored()).toMatchObject({ password: '', securityKey: '' });
  expect(await secureStorage.get('password')).toBe('old hash');
  expect(await promiseExecuteQuery('SELECT "password" FROM "user"')).toEqual([{ password: '' }]);
  // The column is empty by now, yet the same hash still finds her.
  expect(await user.load.promise('Acme', 'jo', 'her hash')).toMatchObject({ userID: 3 });
});
