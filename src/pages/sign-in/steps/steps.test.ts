/*
 * Runs the code and password panels in a browser page against a sample company that answers
 * requests and keeps a record of them. Each test starts with an emptied database, a new company
 * and the sign-in page open. Most then sign in through `signIn` and work the panels by taps and
 * keys. Results are read from the page, from the recorded requests and from what the app has
 * stored.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { api } from '../../../api';
import { auth as tokens } from '../../../api/db/auth';
import { login } from '../../../api/network/sign-in';
import { settingsSave } from '../../../api/settings';
import { myNS } from '../../../namespace';
import { sampleCompany, type TestCompany } from '../../../testing/company';
import { freshDevice } from '../../../testing/device';
import { indexPage } from '../indexPage';
import { auth } from './auth';
import { passwordreset } from './password-reset';

const openMenu = vi.fn();
/**
 * Without `exact`, a name would also match buttons that merely contain it.
 */
const tap = (name: string) => page.getByRole('button', { name, exact: true }).click();
const heading = (name: string) => page.getByRole('heading', { name });
/**
 * Empty boxes add nothing to the joined text, so its length tells how many are filled.
 */
const boxes = () =>
  [...document.querySelectorAll('.security-codebox')]
    .map(({ textContent }) => textContent)
    .join('');

let company: TestCompany;

freshDevice();
Object.assign(window, { dashboardPage: { open: openMenu } });

// The menu's mock is shared by the tests. Without the clearing, calls from an earlier test would
// count in `toHaveBeenCalledOnce`.
beforeEach(async () => {
  openMenu.mockClear();
  await api.db.destroy.promise();
  company = await sampleCompany();
  indexPage.open();
});

/** As after a sign-in with another provider's account. */
async function signIn(username: string, password: string, prompts = {}): Promise<void> {
  // The prompts must be in place before the login request goes out, as they are the body of its
  // reply. Without prompts the company answers in its usual way.
  if (Object.keys(prompts).length) await company.reply('auth', 'login', { body: prompts });
  await login.promise(username, password, 'copperline', '', true, false, false);
  // Not awaited, because the test has to work the panels while the process is running.
  void indexPage.loginProcess();
}

async function askForCode(): Promise<void> {
  await tap('via sms');
  await tap('send');
  // `force` skips the check that the field can be clicked normally. The click gives it the focus,
  // which the keyboard calls that follow rely on.
  await page.getByLabelText('Verification code').click({ force: true });
}

const sentCodes = async (): Promise<unknown[]> =>
  (await company.requests('security', 'verifyotp')).map(({ fields }) => fields.code);

test('the code goes off with its last digit', async () => {
  await signIn('ravi', 'copper');
  await tap('via email');
  await expect.element(page.getByText('r***@copperline.example')).toBeVisible();
  await tap('go back');
  await askForCode();

  // The letter and the dash are dropped, which leaves 12345, and Backspace takes off the 5. The
  // "50" typed next fills the six boxes with 123450, and that alone sends the code.
  await userEvent.keyboard('1a-2345');
  await userEvent.keyboard('{Backspace}');
  expect(boxes()).toBe('1234');
  await userEvent.keyboard('50');
  await expect.element(page.getByRole('alert')).toHaveTextContent('This code is not valid.');
  // A seventh digit finds no free box and changes nothing on show, yet the list of sent codes then
  // holds 123450 twice.
  await userEvent.keyboard('7');
  expect(boxes()).toBe('123450');
  await vi.waitFor(async () => expect(await sentCodes()).toEqual(['123450', '123450']));

  // Five digits are too few to verify, so the button is disabled. The 6 completes 123456, which is
  // accepted and opens the menu.
  await userEvent.keyboard('{Backspace}');
  await expect.element(page.getByRole('button', { name: 'verify' })).toBeDisabled();
  await userEvent.keyboard('6');
  await vi.waitFor(() => expect(openMenu).toHaveBeenCalledOnce());
  expect(document.getElementById('login-page-2fa')?.hidden).toBe(true);
  // The token is stored under 33, the ID that ravi also has in the reply further down. Nothing is
  // stored under 31, which yields false.
  expect(await tokens.getToken(33)).toMatch(/^[0-9a-f-]{36}$/);
  expect(await tokens.getToken(31)).toBe(false);
});

test('digits of a keyboard on the screen count one by one; a paste does not', async () => {
  await signIn('ravi', 'copper');
  await tap('via sms');
  await tap('send');
  // `element()` throws while the field is not there yet, so the call is repeated until the panel
  // has been drawn.
  const field = await vi.waitFor(() => page.getByLabelText('Verification code').element());
  // Only a single digit counts. "123456" is too long, null is what an event without text carries,
  // and "x" is no digit, which leaves 4 and 2.
  for (const data of ['4', '123456', null, 'x', '2'])
    field.dispatchEvent(new InputEvent('input', { data }));
  expect(boxes()).toBe('42');
});

test('the code comes before the new password, and leaving either signs out', async () => {
  // One reply asks for both steps, so the order seen here comes from `takeSteps` and not from the
  // company.
  const both = { userID: 33, companyID: 4120, two_fa_required: 1, reset_password: 1, pw_length: 4 };
  await signIn('ravi', 'copper', both);
  await expect.element(page.getByText('Request a verification code')).toBeVisible();
  await tap('via sms');
  await expect.element(page.getByText('{{HIDDEN}}')).toBeVisible();
  await tap('send');
  await page.getByLabelText('Verification code').click({ force: true });
  await userEvent.keyboard('123456');

  await expect.element(heading('Your password has expired')).toBeVisible();
  // The accepted code alone must not open the menu while the password step is still open.
  expect(openMenu).not.toHaveBeenCalled();
  await tap('go back');
  await vi.waitFor(() => expect(myNS.session.userID).toBe(''));
  // Going back has to undo the local sign-in as well: the password that worked a moment ago no
  // longer opens the user's stored record. Polled, since this may finish after the session has
  // been emptied.
  await expect
    .poll(() => api.db.user.load.promise('copperline', 'ravi', 'copper').catch(({ msg }) => msg))
    .toBe('Incorrect password entered.');
});

test('without a panel on show a device can be checked all the same', async () => {
  await company.reply('security', 'check', { error: 'Too old.' });
  expect(await auth.checkToken('old')).toBe(false);
  // A failed check has two forms: plain false for the refusal arranged above, and here an object
  // whose `success` is false.
  expect(await auth.checkToken('old')).toMatchObject({ success: false });
});

test('the older panel has words of its own for what is wrong with a new password', async () => {
  const container = document.createElement('div');
  document.body.append(container);
  container.innerHTML = passwordreset.generateHTML();
  const done = vi.fn();
  const options = {
    userID: 34,
    companyID: 4120,
    username: 'lena',
    pw_length: '8',
    pw_complexity: 7,
  };
  passwordreset.registerEvents(container, options, done);
  // No sign-in has run in this test, so the details and settings that a reset updates are filled
  // in by hand.
  myNS.loginDetails = { company: 'copperline', username: 'lena', password: 'summer' };
  Object.assign(myNS.settings, { company: 'copperline', username: 'lena', hasPassword: false });

  // Each password passes the rules before the one it breaks, which also pins their order.
  // "Wint!er" has 7 characters where 8 are asked, "My!LENA123" contains lena whatever the case,
  // and neither "-" nor "?" is among the accepted symbols. The complexity 7 is 1 + 2 + 4, so all
  // three bits are set.
  const attempts: [string, string, string][] = [
    ['   ', '   ', 'Password can not be empty.'],
    ['Winter', 'Summer', 'Password do not match.'],
    ['Wint!er', 'Wint!er', 'Password must be longer than 8 characters.'],
    ['My!LENA123', 'My!LENA123', 'Password can not contain username.'],
    ['winter!école', 'winter!école', 'Password requires 1 upper-case character.'],
    ['Winter-2027?', 'Winter-2027?', 'Password requires 1 special character.'],
  ];
  for (const [password, repeated, told] of attempts) {
    await page.getByPlaceholder('New Password').fill(password);
    await page.getByPlaceholder('Re-type Password').fill(repeated);
    await tap('reset');
    await expect.element(page.getByText(told)).toBeVisible();
  }
  // None of the six attempts may have reached the server.
  expect(await company.requests('user', 'reset')).toEqual([]);

  await page.getByPlaceholder('New Password').fill(' Winter!8 ');
  await page.getByPlaceholder('Re-type Password').fill('Winter!8');
  await tap('reset');
  await vi.waitFor(() => expect(done).toHaveBeenCalledOnce());
  expect((await company.requests('user', 'reset'))[0]?.fields.pw).toBe('Winter!8');
  container.remove();

  // It serves this run. Somebody who didn't want it remembered finds nothing of it later.
  expect(myNS.loginDetails.password).toMatch(/^[0-9a-f]{64}$/);
  expect(myNS.settings.password).toBe(myNS.loginDetails.password);
  // `settingsSave` reports through a callback. The promise makes sure that saving is over before
  // the stored settings are read.
  await new Promise<void>(settingsSave);
  expect(Object.values(await api.db.config.load.promise())).not.toContain(myNS.settings.password);
});
