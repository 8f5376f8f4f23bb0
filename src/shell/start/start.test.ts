/*
 * Runs the whole start, from stored settings, device management and federated links to the call
 * that mounts the sign-in screen. Each test begins with the database destroyed and default
 * settings in memory, so it counts as a new device unless it saves settings first. The company
 * answers requests and records them, while spies take the place of the tour, the dialogs and the
 * sign-in page's methods.
 */
import { afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { api } from '../../api';
import { settingsSave } from '../../api/settings';
import { wait } from '../../core/wait';
import { myNS } from '../../namespace';
import { pages } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { files } from '../../platform/files';
import { filePath } from '../../platform/files/path';
import { managedConfiguration } from '../../platform/managed-configuration';
import { defaultSettings } from '../../records/shared-records';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { onboard } from '../onboard/onboard';
import { clearTempFolder, handleOpenURL, quillavenInit } from './start-up';

const LINK = 'quillaven://federatedsignon?type=federatedLogin&u=code&a=token';

const tour = vi.fn();
const mountScreen = vi.fn();
const account = { u: 'sam', p: 'spanner', c: 'copperline', t: 'token', provider: 'Microsoft' };
const federatedLoginResponse = vi.fn();
const openSignIn = vi.fn();
let company: TestCompany;

beforeAll(() => {
  freshDevice();
  const indexPage = { hasSignedOn: false, open: openSignIn, federatedLoginResponse };
  Object.assign(window, { mountScreen, indexPage });
});
beforeEach(async () => {
  // Without this, quillavenInit would find the database of the test before and load its settings
  // over those a test puts into memory.
  await api.db.destroy.promise();
  myNS.settings = defaultSettings();
  company = await sampleCompany();
  vi.spyOn(onboard, 'init').mockImplementation(tour);
});
afterEach(() => {
  vi.restoreAllMocks();
  vi.clearAllMocks();
});

// This test must run before any other that calls quillavenInit: `started` resolves once for the
// module, and from then on a link no longer waits. The tour still starts, because ssoLoginAttempt
// looks at the page's own start parameters and not at the address given to handleOpenURL.
it('starts the tour on a fresh device and lets a link sign in only afterwards', async () => {
  await company.reply('auth', 'federatedLogin', { body: account });
  handleOpenURL(LINK);
  // If the link were handled too early, this expectation would throw inside offerSignIn and so
  // make quillavenInit reject.
  mountScreen.mockImplementation(() => expect(federatedLoginResponse).not.toHaveBeenCalled());
  await quillavenInit();
  expect(tour).toHaveBeenCalledOnce();
  expect(mountScreen).toHaveBeenCalledExactlyOnceWith('login', { signInOnMount: false });
  await vi.waitFor(() =>
    expect(federatedLoginResponse).toHaveBeenCalledWith(expect.objectContaining(account)),
  );
  const [request] = await company.requests('auth', 'federatedLogin');
  // The link's `u` is sent as urlCode and its `a` as token.
  expect(request?.fields).toMatchObject({ urlCode: 'code', token: 'token' });
});

it('signs a returning worker in', async () => {
  const known = { company: 'copperline', username: 'sam', password: 'kept', hasPassword: true };
  Object.assign(myNS.settings, known, { lastCompanyID: 4120 });
  await new Promise<void>(settingsSave);
  // The settings in memory go back to their defaults, so what the sign-in decision sees can only
  // have come from the database.
  myNS.settings = defaultSettings();
  await quillavenInit();
  expect(tour).not.toHaveBeenCalled();
  expect(mountScreen).toHaveBeenCalledExactlyOnceWith('login', { signInOnMount: true });
});

// Each row gives what device management sets and what the settings must then be. The password
// 'voltage' brings a passwordLength of 7. A company alone leaves the typed name and password
// standing, and without a company the other two values aren't even asked for.
it.each([
  [
    { company: 'copperline', username: 'mia', password: 'voltage' },
    { company: 'copperline', username: 'mia', password: 'voltage', passwordLength: 7 },
  ],
  [{ company: 'copperline' }, { company: 'copperline', username: 'sam', password: 'kept' }],
  [
    { username: 'mia', password: 'voltage' },
    { company: '', username: 'sam', password: 'kept' },
  ],
])('takes from device management %o', async (managed: Record<string, string>, settings) => {
  Object.assign(myNS.settings, { username: 'sam', password: 'kept' });
  vi.spyOn(managedConfiguration, 'get').mockImplementation(async (key) => managed[key] ?? '');
  await quillavenInit();
  expect(myNS.settings).toMatchObject(settings);
});

// The first start has a managed password and may sign in by itself. The second finds the saved
// settings but no managed values: the password comes back empty, so offerSignIn sets hasPassword
// to false and the decision turns to no.
it('tries no sign-in with a password that went with device management', async () => {
  Object.assign(myNS.settings, { lastCompanyID: 4120, username: 'mia' });
  const managed: Record<string, string> = { company: 'copperline', password: 'voltage' };
  const get = vi.spyOn(managedConfiguration, 'get');
  get.mockImplementation(async (key) => managed[key] ?? '');
  await quillavenInit();
  expect(mountScreen).toHaveBeenLastCalledWith('login', { signInOnMount: true });
  await new Promise<void>(settingsSave);

  myNS.settings = defaultSettings();
  get.mockResolvedValue('');
  await quillavenInit();
  expect(mountScreen).toHaveBeenLastCalledWith('login', { signInOnMount: false });
  expect(myNS.settings).toMatchObject({ company: 'copperline', hasPassword: false });
});

// The first link has the wrong path and is dropped by handleOpenURL; the second has the wrong type
// and is dropped by tryUrlParams.
it.each([
  'quillaven://job?type=federatedLogin&u=code&a=token',
  'quillaven://federatedsignon?type=other&u=code&a=token',
])('ignores the link %s', async (link) => {
  handleOpenURL(link);
  await wait();
  expect(await company.requests()).toEqual([]);
});

it('says so when a federated sign-in fails', async () => {
  const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
  await company.reply('auth', 'federatedLogin', { error: 'expired' });
  handleOpenURL(LINK);
  await vi.waitFor(() =>
    expect(alert).toHaveBeenCalledWith('Issue with sign in, please try again.'),
  );
  expect(federatedLoginResponse).not.toHaveBeenCalled();
});

it('asks before a link takes the place of a worker who is at work', async () => {
  // With a page other than 'index' active, tryUrlParams takes somebody to be at work and asks
  // first.
  pages.open('joblist', '<div class="page"></div>');
  // The buttons are 'Yes,No' and count from 1, so 2 is No and 1, further down, is Yes.
  const confirm = vi.spyOn(dialogs, 'confirm').mockResolvedValue(2);
  handleOpenURL(LINK);
  await vi.waitFor(() => expect(confirm).toHaveBeenCalledOnce());
  expect(await company.requests('auth')).toEqual([]);

  await company.reply('auth', 'federatedLogin', { body: account });
  confirm.mockResolvedValue(1);
  handleOpenURL(LINK);
  await vi.waitFor(() => expect(federatedLoginResponse).toHaveBeenCalledOnce());
  // The sign-in page is opened only because a worker was at work; otherwise it would just get the
  // reply.
  expect(openSignIn).toHaveBeenCalledOnce();
  expect(myNS.session.userID).toBe('');
});

it('clears the temporary files and leaves folders', async () => {
  await files.temporary.write(filePath('photo.jpg'), 'a');
  // This file lies one level down. Only files directly in the temporary folder are removed, so
  // 'work' stays.
  await files.temporary.write(filePath('work', 'part.zip'), 'b');
  await clearTempFolder();
  expect(await files.temporary.list()).toEqual([{ name: 'work', kind: 'folder' }]);
});
