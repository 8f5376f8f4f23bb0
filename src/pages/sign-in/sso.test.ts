/*
 * Plays both sides of a sign-in through the company's page: the in-app window is a mock, and the
 * tests call the listener that it was given, as if the page had posted something. Each test must
 * therefore open the window through sso before it posts. What follows shows in the closed window,
 * the account handed to the index page, or one of two alerts.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { myNS } from '../../namespace';
import { dialogs } from '../../platform/dialogs';
import { inAppBrowser, type PageMessage } from '../../platform/in-app-browser';
import { beginSession, endSession } from '../../records/session';
import { allHeard } from '../../testing/all-heard';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { sso } from './sso';

const close = vi.fn();
const goOn = vi.fn();
const federatedLoginResponse = vi.fn();
/**
 * Since a window is returned, the app never has to give its own place to the sign-in page.
 */
const open = vi.spyOn(inAppBrowser, 'converse').mockReturnValue({ close });
const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
/**
 * A login code that is refused is told by this one; whatever fails after the page has posted goes
 * through dialogs.
 */
const plainAlert = vi.spyOn(window, 'alert').mockReturnValue();

let company: TestCompany;

freshDevice();
Object.assign(window, { indexPage: { federatedLoginResponse } });

beforeEach(async () => {
  vi.clearAllMocks();
  company = await sampleCompany();
});

/** What the window shows sends this. */
const post = (data: unknown, from = myNS.config.server): void =>
  open.mock.lastCall?.[1]({ data, from } satisfies PageMessage);

const signOn = { action: 'signOn', u: 'copperline', a: 'sam' };

test("the company's page opens with the login code, and its word signs in", async () => {
  await company.reply('auth', 'requestSSOFederated', { body: {} });
  await sso.handleMicrosoftSignIn('my code & co', true, goOn);
  const [address, , options] = open.mock.lastCall ?? [];
  expect(await address).toBe(
    `${company.address}appsignin/?betatemplate=true&version=v2&platform=unknown&loginUrlCode=my%20code%20%26%20co&loginType=Microsoft`,
  );
  expect(options).toEqual({ clearCache: true });
  const { host, protocol } = new URL(company.address);
  // None of these has the company's origin: 'null' is no address at all, and the last merely
  // begins with the company's host, which a comparison of prefixes would let through.
  for (const from of ['null', 'https://provider.example', `${protocol}//${host}.example/`]) {
    post(signOn, from);
  }
  expect(close).not.toHaveBeenCalled();

  // The same news as text this time, which is read like an object.
  post(JSON.stringify(signOn));
  // The callback runs after the account has been handed over, so nothing else needs waiting for.
  await vi.waitFor(() => expect(goOn).toHaveBeenCalledOnce());
  expect(close).toHaveBeenCalledOnce();
  expect(federatedLoginResponse).toHaveBeenCalledWith(expect.objectContaining({ u: 'sam' }));
});

test('a code that the company refuses leads nowhere', async () => {
  // Not awaited yet: the window opens at once with a promise of the address, and that promise is
  // what fails.
  const asked = sso.handleMicrosoftSignIn('elsewhere');
  await expect(open.mock.lastCall?.[0]).rejects.toBeTruthy();
  await asked;
  expect(plainAlert).toHaveBeenCalledWith('Unknown login code.');
});

test('other news closes the window; a token that has expired is told', async () => {
  await sso.handleMicrosoftSignIn('copperline');
  post({ action: 'cancel' });
  expect(close).toHaveBeenCalledOnce();
  post({ ...signOn, a: 'nobody' });
  await vi.waitFor(() => expect(alert).toHaveBeenCalledWith('The sign-in has expired.'));
  // One request for two posts: the cancel closed the window without asking the company anything.
  expect(await company.requests('auth', 'federatedLogin')).toHaveLength(1);
  expect(federatedLoginResponse).not.toHaveBeenCalled();
});

test('a sign-in that is given up for another one signs nobody out', async () => {
  await sso.handleMicrosoftSignIn('copperline');
  beginSession();
  myNS.session.loggedIn = true;
  // Registered before the checks, so that the session ends even if one of them fails.
  onTestFinished(() => void endSession());
  post(signOn);
  expect(close).toHaveBeenCalledOnce();
  // That nothing was called means something only once the work under way has had time to finish.
  await allHeard();
  expect(federatedLoginResponse).not.toHaveBeenCalled();
});
