/*
 * Runs the sign-in page against a sample company and judges it by where the worker ends up: in the
 * main menu, at the app store, or still signed out. The menu and the window opener are mocks,
 * because opening the menu is the last thing that beginning work does, and leading to the store
 * opens a window. A test either hands over another provider's account, which signs in and goes on
 * by itself, or signs in first and then calls the next stage directly. Settings, session and pages
 * are shared with the code under test.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { endContiniousSync } from '../../api/continuous-send-back';
import { time } from '../../api/db/job/time';
import { login, type SignedIn } from '../../api/network/sign-in';
import { myNS, quillavenState } from '../../namespace';
import { dialogs } from '../../platform/dialogs';
import { isSignedIn } from '../../records/session';
import { writeSMS } from '../../shell/messages/write-sms';
import { switchOfflineMode } from '../../shell/offline-mode';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { formsNLPage } from '../forms/formsNLPage';
import { joblistPage } from '../job-list/joblistPage';
import { doLogin } from './do-login';
import { indexPage } from './indexPage';

/**
 * Told when a reply forces the update without bringing a text; the second row of the table below
 * shows that update_msg takes its place.
 */
const FORCED = 'There is an update available, you will now be redirected to the app-store.';
const openMenu = vi.fn();
const openStore = vi.fn();

freshDevice();
// beginWork calls the menu with optional chaining, so without this object a sign-in that succeeded
// would leave no trace to check.
Object.assign(window, { dashboardPage: { open: openMenu }, open: openStore });
vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('Android');

let company: TestCompany;
const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
const confirm = vi.spyOn(dialogs, 'confirm');

beforeEach(async () => {
  // Only the recorded calls go, while the return values given above stay; the counts below would
  // otherwise include earlier tests.
  vi.clearAllMocks();
  company = await sampleCompany();
});

/** The company takes a worker in and adds these fields to its reply. */
async function signInWith(fields: Partial<SignedIn>): Promise<void> {
  const body = {
    userID: 31,
    companyID: 4120,
    __serverTime: 1_700_000_000,
    timezone: '10',
    userVars: '{}',
    companyVars: '{}',
    ...fields,
  };
  // The answer has to stand ready before login asks for it.
  await company.reply('auth', 'login', { body });
  await login.promise('sam', 'spanner', 'copperline', '', false, false, false);
}

const sam = { u: 'sam', p: 'spanner', c: 'copperline', t: 'sso-sam', provider: 'Microsoft' };

test("another provider's account signs in and is remembered", async () => {
  void indexPage.federatedLoginResponse(sam);
  await vi.waitFor(() => expect(openMenu).toHaveBeenCalledOnce());
  expect(indexPage.hasSignedOn).toBe(true);
  // These settings are written before the company is asked, and stay because the sign-in succeeds.
  expect(myNS.settings).toMatchObject({ ssoLogin: true, signOnType: 'Microsoft', username: 'sam' });
  expect((await company.requests('auth', 'login'))[0]?.fields.token).toBe('sso-sam');
});

test('one that has no password is remembered too', async () => {
  const body = { userID: 31, companyID: 4120, __serverTime: 1_700_000_000, timezone: '10' };
  await company.reply('auth', 'login', { body });
  await indexPage.federatedLoginResponse({ ...sam, p: '' });
  // Without a credential the next start wouldn't sign in by itself.
  expect(myNS.settings.password).not.toBe('');
});

test('people hear why such a sign-in was refused, and nothing of the account is left', async () => {
  // All four differ from what the attempt writes, hasPassword for example going from true to
  // false, so finding them again proves that they were put back.
  const before = { ssoLogin: false, ssoToken: '', signOnType: '', hasPassword: true };
  Object.assign(myNS.settings, before);
  void indexPage.federatedLoginResponse({ ...sam, p: 'wrench' });
  await vi.waitFor(() =>
    expect(alert).toHaveBeenCalledWith('The company, username or password is incorrect.'),
  );
  // The page restores the settings before it shows the alert, so they can be checked as soon as
  // the alert has been seen.
  expect(myNS.settings).toMatchObject(before);
  expect(isSignedIn()).toBe(false);
});

// Each row gives a name, the notice, the button pressed in the question, the alerts told, and
// whether the store or the menu opens. Button 1 accepts: with update 1 it leads to the store,
// while 2 leads to work. The last row also answers 1 and still gets to work, because the text '0'
// counts as no notice.
test.each<[string, Partial<SignedIn>, number, string[], boolean, boolean]>([
  ['must update', { force_update: 1, update: 1 }, 0, [FORCED], true, false],
  [
    'must, in its words',
    { force_update: '1', update_msg: 'Too old.' },
    0,
    ['Too old.'],
    true,
    false,
  ],
  ['may, and does', { update: 1 }, 1, [], true, false],
  ['may, and does not', { update: 1 }, 2, [], false, true],
  ['need not', { update: '0' }, 1, [], false, true],
])('a worker who %s', async (_, notice, answer, told, goesToStore, goesToWork) => {
  confirm.mockResolvedValue(answer);
  await signInWith(notice);
  // It reads the reply that signInWith has left, and would return at once without one.
  await indexPage.loginProcess();
  expect(alert.mock.calls.flat()).toEqual(told);
  expect(openStore).toHaveBeenCalledTimes(goesToStore ? 1 : 0);
  expect(openMenu).toHaveBeenCalledTimes(goesToWork ? 1 : 0);
  // Going to the store ends the session, so a worker is signed in here exactly when the menu
  // opened.
  expect(isSignedIn()).toBe(goesToWork);

  // The same notice now comes as the reason of a refusal; the count starts afresh so that the
  // first visit to the store isn't counted twice.
  openStore.mockClear();
  await indexPage.loginFail({ msg: notice });
  expect(openStore).toHaveBeenCalledTimes(goesToStore ? 1 : 0);
});

test('what one worker has looked for is not asked for in the name of the next', async () => {
  const { complete } = joblistPage.jobList;
  // Filters are cleared only on pages that are loaded already, so both must be in place before
  // doLogin.
  Object.assign(window, { joblistPage, formsNLPage });
  Object.assign(complete, { filterData: { clientID: 7 }, searchAssignedTo: [31] });
  formsNLPage.filterData = { status: '3' };
  await doLogin();
  expect(complete).toMatchObject({ filterData: {}, searchAssignedTo: [] });
  expect(formsNLPage.filterData).toEqual({});
});

test('who has signed in off line tells the office of their work once they leave that mode', async () => {
  await signInWith({});
  // Set before doLogin, so that beginWork stops the continuous sync instead of starting it and the
  // time entry waits on the phone.
  quillavenState.offlineMode = true;
  await doLogin();
  await time.add.promise(2101, 1, 61, 'drive', '', '', '', '', '', '', '');
  // The listener that sends the work comes with begin-work, which doLogin has loaded, and it acts
  // only for somebody who is signed in.
  switchOfflineMode(false);
  await vi.waitFor(async () => expect(await company.requests('sync', 'timeData')).toHaveLength(1));
  endContiniousSync();
});

test('a message that somebody was writing is gone when the next worker signs in', () => {
  writeSMS({ to: '+61 491 570 156', contactID: 7, text: 'The code of the gate is 4711' });
  // Opening the page closes the popups, the unfinished message among them, before it draws itself.
  indexPage.open();
  expect(document.body.textContent).not.toContain('4711');
});
