/*
 * Signs workers in through the real code against a sample company server and checks what ends up
 * in `myNS`, on the device and in the commands sent. Nearly every test goes through `signIn`,
 * which turns the callbacks of `login` into one promise that resolves with `true` or with the
 * failure. `restart` empties the memory but not the storage, so a sign-in off line after it has to
 * rely on what an earlier one on line has stored. `company` and `announced` are shared by the
 * tests and replaced before each. Where the sample server's own answer won't do, a test sets the
 * reply first, often with `replyWith`.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { myNS, quillavenState } from '../../namespace';
import { dialogs } from '../../platform/dialogs';
import { filePath } from '../../platform/files/path';
import { secureStorage } from '../../platform/secure-storage';
import { defaultSession, defaultSettings } from '../../records/shared-records';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { fillDevice } from '../../testing/full-device';
import { rememberHash } from '../base/remember-hash';
import { config } from '../db/config';
import { transaction } from '../db/connection';
import { dataFiles } from '../file-tree/data-files';
import { type Failure, header } from './gateway';
import { logOut } from './log-out';
import { federatedLogin, login, loginResponse, requestSSOFederated } from './sign-in';
import { resetPassword } from './sign-in-steps';

// Runs before the imports are evaluated, so a module that reads the variable while it loads
// already finds it.
vi.hoisted(() => vi.stubEnv('VITE_TRUSTED_SERVER_DOMAINS', 'quillaven.example'));

let company: TestCompany;
let announced: string[];
/**
 * Kept as a constant because removing a listener takes the same function that was added. It pushes
 * into whichever array `announced` holds at that moment, so a new array is enough to start empty.
 */
const keepAnnouncement = ({ data }: MessageEvent): unknown => announced.push(data.type);

freshDevice();

beforeEach(async () => {
  restart();
  company = await sampleCompany();
  announced = [];
  window.addEventListener('message', keepAnnouncement);
});
afterEach(() => {
  window.removeEventListener('message', keepAnnouncement);
});

const sam = { username: 'sam', password: 'spanner', company: 'copperline' };

/** Signs in and tells how it ended: `true`, or the failure. */
function signIn({
  remember = true,
  offline = false,
  ...typed
}: Partial<typeof sam> & { remember?: boolean; offline?: boolean } = {}): Promise<unknown> {
  const { username, password, company: name } = { ...sam, ...typed };
  return new Promise((resolve) => {
    // A failure resolves too, so tests can compare it directly. A sign-in that was overtaken gives
    // `undefined`, which still differs from `true`.
    const failed = (failure?: Failure): void => resolve(failure);
    login(username, password, name, '', remember, offline, () => resolve(true), failed, false);
  });
}

/** Like a new start of the app: only what is stored is left. */
function restart(): void {
  // Both records become new objects: a reference to the settings or session taken earlier no
  // longer shows the current ones. `myNS.config` and `myNS.loginDetails` stay as they were.
  Object.assign(myNS, { settings: defaultSettings(), session: defaultSession() });
  quillavenState.offlineMode = false;
}

test('a worker signs in on line, and later off line on the same device', async () => {
  expect(await signIn()).toBe(true);
  const hash = await rememberHash(31, 4120, 'spanner');
  expect(myNS.settings).toMatchObject({ ...sam, password: hash, passwordLength: 7 });
  expect(myNS.session).toMatchObject({ userID: 31, companyID: 4120, loggedIn: true, serverID: 1 });
  expect(loginResponse()).toMatchObject({ userID: 31 });
  await vi.waitUntil(() => announced.includes('loginSuccess'));
  const { flags, crmFlags, companyFlags, userVars, countryCode } = myNS.session;

  // Off line the typed password and its hash must both work, since the settings hold the hash
  // after a remembered sign-in. Restarting in each pass stops the second from leaning on what the
  // first left in memory.
  for (const password of ['spanner', hash]) {
    restart();
    expect(await signIn({ offline: true, password })).toBe(true);
    expect(quillavenState.offlineMode).toBe(true);
    expect(myNS.session).toMatchObject({ userID: 31, companyID: 4120, countryCode, userVars });
    expect(myNS.session).toMatchObject({ flags, crmFlags, companyFlags, loggedIn: true });
    expect(myNS.settings.securityKey).toBe('2468');
  }
  // The one request is the sign-in on line; both sign-ins off line did without it.
  expect(await company.requests('auth')).toHaveLength(1);
});

test('a full device keeps nobody from signing in, on line or off', async () => {
  const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
  // Has to come before the device fills up: it leaves the user row that the sign-in off line
  // further down is checked against.
  await signIn();
  const free = await fillDevice();
  try {
    myNS.settings.tradingName = 'x'.repeat(5_000_000);
    expect(await signIn()).toBe(true);
    expect(await signIn({ offline: true })).toBe(true);
    expect(alert).toHaveBeenCalledExactlyOnceWith(expect.stringContaining('no room left'));
  } finally {
    // Runs even when an expectation above throws, so the full device doesn't outlast this test.
    await free();
  }
});

test('the device keeps the credentials of its users out of the table', async () => {
  await signIn();
  const rows = await transaction((tx) => tx.run('SELECT * FROM "user"'));
  // Matching against an array also checks its length, so there is exactly one row. The password
  // itself goes to secure storage, under a key such as `user/31/password`.
  expect(rows).toMatchObject([
    { id: 31, companyName: 'copperline', password: '', securityKey: '' },
  ]);
});

const unknown =
  'This user has not logged into this device before, please untick Offline mode and try again.';

// User name and company have to match letter for letter: "Sam" is an unknown user, not sam with a
// wrong password.
test.each([
  ['another password', { password: 'wrench' }, 'Incorrect password entered.'],
  ['no password', { password: '' }, 'Incorrect password entered.'],
  ['other letters', { username: 'Sam' }, unknown],
  ['another company', { company: 'Copperline' }, unknown],
])('off line the device refuses %s', async (_, typed, msg) => {
  await signIn();
  restart();
  expect(await signIn({ ...typed, offline: true })).toEqual({ error: 1, msg });
  expect(myNS.session.userID).toBe(0);
});

test('a password that nobody asked to keep is forgotten, here and in the user row', async () => {
  await signIn();
  // `credentialToKeep` looks at `remember` before `hasPassword`, so the hash of the first sign-in
  // is dropped although the settings still say that one is kept.
  await signIn({ remember: false });
  expect(myNS.settings).toMatchObject({ password: '', hasPassword: false, passwordLength: 0 });
  // The empty password is tried as well: once nothing is kept, typing nothing must not count as a
  // match.
  for (const password of ['spanner', '']) {
    expect(await signIn({ offline: true, password })).toMatchObject({
      msg: 'Incorrect password entered.',
    });
  }
});

test('signing in with the kept hash leaves it as it is', async () => {
  await signIn();
  const { password } = myNS.settings;
  // The settings still have `hasPassword` set, so `credentialToKeep` hands them back unchanged.
  // Otherwise the hash would be hashed again, and the length would become that of the hash instead
  // of the 7 letters of "spanner".
  expect(await signIn({ password })).toBe(true);
  expect(myNS.settings).toMatchObject({ password, passwordLength: 7 });
});

/** What the company says of Mia, who has no exit code, with some fields changed. */
const replyWith = (fields: object): Promise<void> =>
  company.reply('auth', 'login', {
    body: {
      userID: 32,
      companyID: 4120,
      __serverTime: 1_700_000_000.7,
      timezone: '10',
      tradingName: 'Copperline',
      securityKey: '',
      timezoneValue: 'Australia/Sydney',
      countryCode: 'NZ',
      flags: '0',
      crmFlags: '262399',
      companyFlags: '1',
      colourCode: '',
      userVars: '{"trade":"Electrician"}',
      companyVars: '[]',
      ...fields,
    },
  });

test('a password from device management is stored as its hash alone', async () => {
  // With `hasPassword` set, the plain password stays in the settings as it is. `credentialToStore`
  // then sees that it isn't 64 hex digits and hashes it for the user row.
  Object.assign(myNS.settings, { password: 'spanner', hasPassword: true });
  await signIn();
  expect(myNS.settings.password).toBe('spanner');
  const hash = await rememberHash(31, 4120, 'spanner');
  // The sign-in doesn't wait until the user row is written, so the stored hash may turn up a
  // little later.
  await vi.waitFor(async () => expect(await secureStorage.get('user/31/password')).toBe(hash));
  restart();
  expect(await signIn({ offline: true })).toBe(true);
});

test('of a typed password only the hash is kept, also when it looks like one', async () => {
  // These are 64 hex digits, just like a hash. It is hashed all the same, because `hasPassword` is
  // unset and the pattern is tested only on what `credentialToKeep` returned.
  const password = 'ab'.repeat(32);
  await replyWith({});
  await signIn({ password });
  expect(myNS.settings.password).toBe(await rememberHash(32, 4120, password));
});

test("fills in what a reply leaves open, never with another worker's details", async () => {
  await signIn();
  const { userVars } = myNS.session;
  await replyWith({ userVars: '', countryCode: '' });
  // Company and user name equal those in the settings, so variables that can't be read from the
  // reply are taken from the session. For mia below the name differs, and they start as an empty
  // record.
  await signIn();
  expect(myNS.session.userVars).toEqual(userVars);

  await replyWith({ userVars: '', countryCode: '' });
  await signIn({ username: 'mia' });
  const expected = { userVars: {}, countryCode: 'AU', serverID: 0 };
  expect(myNS.session).toMatchObject({ ...expected, multiSessionPrevention: false });
  expect(myNS.session.crmFlags).toBe(262399);
  expect(myNS.settings.securityKey).toBe('6284');
});

test('moves to the server that the reply names only when that is one of the company service', async () => {
  const { server } = myNS.config;
  // The trusted domain is only the beginning of this host name, which belongs to another domain,
  // so the server stays. A subdomain such as `au2` in front of the trusted domain is accepted
  // below.
  await replyWith({ secureServer: 'https://quillaven.example.thief.test/' });
  await signIn();
  expect(myNS.config.server).toBe(server);
  await replyWith({ secureServer: 'https://au2.quillaven.example/' });
  await signIn();
  expect(myNS.config.server).toBe('https://au2.quillaven.example/');
});

test("keeps the worker's signature until the reply takes it away", async () => {
  const path = filePath('user', 32, 'signature.base64');
  const signature = async (fields: object): Promise<string | undefined> => {
    await replyWith(fields);
    await signIn();
    // Without a file `kind` gives `undefined` and nothing is read. The file can be checked right
    // away, because a sign-in on line waits for `keepSignature`.
    return (await dataFiles.kind(path)) && (await dataFiles.read(path)).text();
  };
  expect(await signature({ signatureBase64: 'iVBOR' })).toBe('data:image/png;base64,iVBOR');
  expect(await signature({})).toBe('data:image/png;base64,iVBOR');
  expect(await signature({ signatureBase64: 'false' })).toBeUndefined();
});

test('a refusal reaches the caller in the words of the server', async () => {
  expect(await signIn({ password: 'wrench' })).toEqual({
    msg: 'The company, username or password is incorrect.',
    type: 'POST',
  });
  // The server's error may be an object instead of text; it has to arrive in `msg` untouched.
  const update = { force_update: 1, update_msg: 'Please update.' };
  await company.reply('auth', 'login', { error: update });
  expect(await signIn()).toMatchObject({ msg: update });
});

test("a worker of another company doesn't inherit whose jobs the diary shows", async () => {
  await signIn();
  const { calendarSettings } = myNS.settings;
  // `enterAccount` deletes the filter inside this same object, so the reference stays good.
  // Signing in to company 4120 again leaves the filter alone; the move to 5000 removes it and
  // keeps `defaultView`.
  Object.assign(calendarSettings, { defaultView: 'month', userFilter: { 32: 32 } });
  await signIn();
  expect(calendarSettings).toEqual({ defaultView: 'month', userFilter: { 32: 32 } });
  const other = { userID: 900, companyID: 5000, __serverTime: 1_700_000_000, timezone: '10' };
  await company.reply('auth', 'login', { body: other });
  await signIn({ company: 'harbour' });
  expect(calendarSettings).toEqual({ defaultView: 'month' });
});

test('no command carries the session id of a former worker', async () => {
  await signIn();
  const { sid } = header<{ sid?: unknown }>({});
  expect(sid).toBeTruthy();
  logOut();
  expect(header({})).toMatchObject({ sid: '' });
  await signIn({ offline: true });
  expect(header({})).toMatchObject({ sid: '' });
  await signIn();
  expect(header({})).toMatchObject({ sid });
});

// All of these are valid JSON without a `userID`, so the sign-in has to stop before `enterAccount`
// sets `loggedIn` and before anything is announced.
test.each(['{}', '[]', '5', 'null', '"Closed"'])(
  'a reply without a user, %s, signs nobody in',
  async (body) => {
    vi.spyOn(dialogs, 'alert').mockResolvedValue();
    await company.reply('auth', 'login', { body });
    expect(await signIn()).toMatchObject({ msg: 'The server has a problem. Please try again.' });
    expect(myNS.session.loggedIn).toBeUndefined();
    expect(announced).toEqual([]);
  },
);

test('a new password that nobody asked to keep is kept once somebody does', async () => {
  const lena = { username: 'lena', password: 'summer' };
  // Leaves `hasPassword` false, so `resetPassword` takes the branch that doesn't save the new hash
  // in the settings.
  await signIn({ ...lena, remember: false });
  await resetPassword(34, 4120, 'Winter!Coat', false);
  logOut();
  expect(await signIn({ ...lena, password: 'Winter!Coat' })).toBe(true);
  const { password } = await config.load.promise();
  expect(password).toBe(await rememberHash(34, 4120, 'Winter!Coat'));
});

test('a reply that comes after a log-out signs nobody in', async () => {
  // Not awaited: the log-out has to come while the reply is still under way. The ids then stay ''
  // as the log-out left them, where a failed sign-in leaves 0.
  const ended = signIn();
  logOut();
  expect(await ended).toBeUndefined();
  expect(myNS.session).toMatchObject({ userID: '', companyID: '' });
  expect(myNS.session.loggedIn).toBeUndefined();
});

test('after a sign-in off line the server may still limit the account to this device', async () => {
  await signIn();
  restart();
  // Takes out the announcement of the sign-in on line, so that the wait below can end only with a
  // new one. Off line that comes once the server has answered about session protection.
  await vi.waitUntil(() => announced.pop());
  await company.reply('security', 'sessionProtection', { body: { data: '1' } });
  await signIn({ offline: true });
  await vi.waitUntil(() => announced.includes('loginSuccess'));
  expect(myNS.session.multiSessionPrevention).toBe(true);
});

// An ordinary sign-in keeps its hash, one with `remember` off loses the password alone, and a
// federated one loses company and user name too.
test.each([
  ['a password sign-in', {}, { ...sam, password: 'hash', hasPassword: true }],
  ['one that was not to be kept', { remember: '0' }, { ...sam, password: '', hasPassword: false }],
  [
    'a federated one',
    { ssoLogin: true, signOnType: 'Microsoft', ssoToken: 'token' },
    { company: '', username: '', password: '', hasPassword: false, ssoLogin: false, ssoToken: '' },
  ],
])('logging out after %s keeps what it may', (_, settings, left) => {
  Object.assign(myNS.settings, sam, { password: 'hash', hasPassword: true }, settings);
  logOut();
  expect(myNS.settings).toMatchObject(left);
});

test('a federated sign-in turns a token into credentials that sign in', async () => {
  await expect(requestSSOFederated('elsewhere')).rejects.toMatchObject({ type: 'POST' });
  await requestSSOFederated('copperline');
  const { u, p, c, t } = await federatedLogin('copperline', 'sam');
  // `signIn` passes an empty token, but a sign-in on line prefers the `ssoToken` of the settings,
  // which is how "sso-sam" reaches the server.
  Object.assign(myNS.settings, { ssoToken: t });
  expect(await signIn({ username: u, password: p, company: c } as typeof sam)).toBe(true);
  expect((await company.requests('auth', 'login'))[0]?.fields.token).toBe('sso-sam');
});
