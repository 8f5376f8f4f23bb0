import { beforeEach, expect, test, vi } from 'vitest';
import { api } from '../../api';
import type { SignedIn } from '../../api/network/sign-in';
import { myNS, quillaven } from '../../namespace';
import { dialogs } from '../../platform/dialogs';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { indexPage } from '.';

const FORCED = 'There is an update available, you will now be redirected to the app-store.';
const openMenu = vi.fn();
const openStore = vi.fn();

freshDevice();
Object.assign(window, {
  dashboardPage: { open: openMenu },
  open: openStore,
  settingsSave: (done?: () => void) => done?.(),
});
vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('Android');

let company: TestCompany;
const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
const confirm = vi.spyOn(dialogs, 'confirm');

beforeEach(async () => {
  vi.clearAllMocks();
  company = await sampleCompany();
  Object.assign(quillaven, { api });
});

const sam = { u: 'sam', p: 'spanner', c: 'copperline', t: 'sso-sam', provider: 'Microsoft' };

test("another provider's account signs in and is remembered", async () => {
  indexPage.federatedLoginResponse(sam);
  await vi.waitFor(() => expect(openMenu).toHaveBeenCalledOnce());
  expect(indexPage.hasSignedOn).toBe(true);
  expect(myNS.settings).toMatchObject({ ssoLogin: true, signOnType: 'Microsoft', username: 'sam' });
  expect((await company.requests('auth', 'login'))[0]?.fields.token).toBe('sso-sam');
});

test('people hear why such a sign-in was refused', async () => {
  indexPage.federatedLoginResponse({ ...sam, p: 'wrench' });
  await vi.waitFor(() =>
    expect(alert).toHaveBeenCalledWith('The company, username or password is incorrect.'),
  );
});

test('a worker with a step left to take is signed out before an update is offered', async () => {
  Object.assign(myNS.session, { userID: 31, companyID: 4120 });
  const reply = { userID: 31, companyID: 4120, two_fa_required: 1, update: 1 };
  const request = { ...api.network.request, loginResponse: reply };
  quillaven.api = { ...api, network: { ...api.network, request } };
  confirm.mockImplementation(async () => {
    expect(myNS.session.userID).toBe('');
    return 2;
  });
  await indexPage.loginProcess();
  expect(alert).toHaveBeenCalledWith(expect.stringContaining('verification code'));
  expect(openMenu).not.toHaveBeenCalled();
});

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
  const request = {
    ...api.network.request,
    loginResponse: { userID: 31, companyID: 1, ...notice },
  };
  quillaven.api = { ...api, network: { ...api.network, request } };

  await indexPage.loginProcess();
  expect(alert.mock.calls.flat()).toEqual(told);
  expect(openStore).toHaveBeenCalledTimes(goesToStore ? 1 : 0);
  expect(openMenu).toHaveBeenCalledTimes(goesToWork ? 1 : 0);

  openStore.mockClear();
  await indexPage.loginFail({ msg: notice });
  expect(openStore).toHaveBeenCalledTimes(goesToStore ? 1 : 0);
});
