/*
 * Drives the sign-in page in a real browser against a test company server, from the fields to the
 * main menu or to the message that refuses. Each test begins with a new server, an emptied device
 * database and a fresh start of the page. The helpers share the `openMenu` spy: it counts as proof
 * that a sign-in went through, and is cleared after each menu so that the next one can be awaited.
 * What the server was asked is read back from its own records, which shows whether a typed
 * password, a kept credential or nothing at all was sent.
 */
import { beforeAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import '../../styles/app.css';
import { api } from '../../api';
import { downloader } from '../../api/background/downloader';
import { logOut } from '../../api/network/log-out';
import { logs } from '../../api/repair/submit-logs';
import { namedGlobals } from '../../named-globals';
import { myNS, quillaven, quillavenState } from '../../namespace';
import { indexPage } from '../../pages/sign-in/indexPage';
import { defaultSession, defaultSettings } from '../../records/shared-records';
import { onboard } from '../../shell/onboard/onboard';
import { quillavenInit } from '../../shell/start/start-up';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';

const openMenu = vi.fn();
const company = page.getByLabelText('Company');
const username = page.getByLabelText('Username');
/**
 * Anchored at the start, so that "New Password" and "Re-type Password" in the reset step don't
 * match as well.
 */
const password = page.getByLabelText(/^Password/);
const login = page.getByRole('button', { name: 'Login' });
/**
 * The button changes its name while a sign-in runs. `login` finds nothing then, and `submit` finds
 * it under both names.
 */
const submit = page.getByRole('button', { name: /Login|Signing in/ });
const offlineSwitch = page.getByRole('button', { name: 'Offline mode' });
const message = page.getByRole('alert');

/**
 * What goes to the server in place of a remembered password has to be 64 hexadecimal digits, so a
 * typed password such as "spanner" can't match.
 */
const KEPT_CREDENTIAL = expect.stringMatching(/^[0-9a-f]{64}$/);

let server: TestCompany;

beforeAll(() => {
  freshDevice();
  vi.spyOn(onboard, 'init').mockReturnValue();
  Object.assign(quillaven, { api, downloader });
  Object.assign(window, namedGlobals, { indexPage, dashboardPage: { open: openMenu } });
});

beforeEach(async () => {
  server = await sampleCompany();
  // A credential left by the test before would sign its worker in during `start`, before this test
  // has done anything.
  await api.db.destroy.promise();
  await start();
});

/** The page is loaded anew: only what the device has stored is left. */
async function start(): Promise<void> {
  openMenu.mockClear();
  indexPage.hasSignedOn = false;
  quillavenState.offlineMode = false;
  // Memory goes back to the defaults before the page opens, so that a remembered worker after this
  // can only come from the device's database.
  Object.assign(myNS, { settings: defaultSettings(), session: defaultSession() });
  indexPage.open();
  await quillavenInit();
}

/** On a fresh device, with a blank that the phone's keyboard has added. */
async function signIn(name = 'sam', typed = 'spanner'): Promise<void> {
  await company.fill('copperline ');
  // The field comes filled with "admin". Typing by keyboard, where `fill` would simply replace the
  // value, also checks that a click lets people type over it.
  await username.click();
  await userEvent.keyboard(name);
  await password.fill(typed);
  await login.click();
}

async function menuOpens(): Promise<void> {
  await vi.waitFor(() => expect(openMenu).toHaveBeenCalledOnce());
  // Without this the next wait would be met by the old call, or fail because two calls are not
  // "once".
  openMenu.mockClear();
}

function leave(): void {
  logOut();
  indexPage.open();
}

/**
 * The list grows through a test in the order of the requests, so its length also tells whether an
 * attempt reached the server.
 */
const sentPasswords = async (): Promise<unknown[]> =>
  (await server.requests('auth', 'login')).map(({ fields }) => fields.password);

test('a worker signs in, and from then on each start does, but not a log-out', async () => {
  await expect.element(username).toHaveValue('admin');
  await signIn();
  await menuOpens();

  await start();
  await menuOpens();

  leave();
  await expect.element(username).toHaveValue('sam');
  await expect.element(password).toHaveAttribute('placeholder', '*********');
  // The first entry is from the typed sign-in and the second from `start`, which signed in by
  // itself. Logging out and showing the form again sent nothing.
  expect(await sentPasswords()).toEqual(['spanner', KEPT_CREDENTIAL]);

  await login.click();
  await menuOpens();
  expect(await sentPasswords()).toEqual(['spanner', KEPT_CREDENTIAL, KEPT_CREDENTIAL]);
});

test('a typed password wins over the remembered one', async () => {
  await signIn();
  await menuOpens();
  leave();
  await password.fill('wrench');
  await login.click();
  await expect.element(message).toHaveTextContent('password is incorrect');
  expect(await sentPasswords()).toEqual(['spanner', 'wrench']);

  // Who empties the field goes on with the remembered one, on later days too.
  await password.fill('');
  await login.click();
  await menuOpens();
  await start();
  await menuOpens();
});

test('off line the device knows its workers by what was kept and by what they type', async () => {
  await signIn();
  await menuOpens();
  leave();
  // Offline mode stays on through the second `leave` below, so the switch is clicked only once.
  await offlineSwitch.click();
  await login.click();
  await menuOpens();

  leave();
  await password.fill('wrench');
  await login.click();
  await expect.element(message).toHaveTextContent('Incorrect password entered.');
  await password.fill('spanner');
  await login.click();
  await menuOpens();
  // Only the very first sign-in went to the server. The three attempts after it, with the kept
  // credential, "wrench" and "spanner", were decided on the device.
  expect(await sentPasswords()).toHaveLength(1);
});

const card = (name: string) => page.getByRole('dialog').getByRole('heading', { name });
const code = page.getByLabelText('Code');
const save = page.getByRole('button', { name: 'Save' });

test('a company may ask for a code, and trusts the device from then on', async () => {
  const alert = vi.spyOn(window, 'alert').mockReturnValue();
  await signIn('ravi', 'copper');
  // This worker is offered more than one way to get the code. The first is by text message, as the
  // recorded method "sms" shows further down.
  await page.getByRole('button', { name: 'Send code' }).first().click();
  await code.fill('000000');
  // No button is pressed after the code: filling it in is enough to have it checked.
  await vi.waitFor(() => expect(alert).toHaveBeenCalledWith('Unable to verify code.'));
  expect(openMenu).not.toHaveBeenCalled();
  await code.fill('123456');
  await menuOpens();
  expect((await server.requests('security', 'requestotp'))[0]?.fields.method).toBe('sms');

  const rows = await api.db.promiseExecuteQuery('SELECT * FROM "user_auth"');
  expect(rows).toEqual([{ userID: 33, token: '' }]);
  leave();
  await login.click();
  await menuOpens();
  // Still the one request from the first sign-in, so the second got to the menu without a code,
  // although the worker had logged out between them.
  expect(await server.requests('security', 'requestotp')).toHaveLength(1);
});

test('an expired password makes way for a new one, also off line', async () => {
  await signIn('lena', 'summer');
  const enter = async (text: string): Promise<void> => {
    await page.getByLabelText('New Password').fill(text);
    await page.getByLabelText('Re-type Password').fill(text);
  };
  await enter('ab');
  await expect.element(save).toBeDisabled();
  // A password that is refused only on saving: it contains "lena", though with a capital. "ab"
  // above doesn't even enable the button.
  await enter('Winter!Lena');
  await save.click();
  await expect.element(page.getByText('Password cannot contain username.')).toBeVisible();
  await enter('Winter!Coat');
  await save.click();
  await menuOpens();
  // "Winter!Coat" has 11 characters. The new password has to replace the old one in what the
  // device keeps, which the offline attempts below confirm: "summer" fails and the new one works.
  expect(myNS.settings).toMatchObject({ password: KEPT_CREDENTIAL, passwordLength: 11 });

  leave();
  await login.click();
  await menuOpens();
  leave();
  await offlineSwitch.click();
  await password.fill('summer');
  await login.click();
  await expect.element(message).toHaveTextContent('Incorrect password entered.');
  await password.fill('Winter!Coat');
  await login.click();
  await menuOpens();
});

test.each([
  ['ravi', 'copper', 'Verification code required'],
  ['lena', 'summer', 'Password expired'],
])('who leaves a step is signed out, and off line too: %s', async (name, typed, title) => {
  await signIn(name, typed);
  await expect.element(card(title)).toBeVisible();
  // Escape closes the drawer, which settles the step as not taken, and `useLogin` then logs out.
  await userEvent.keyboard('{Escape}');
  await expect.element(card(title)).not.toBeInTheDocument();
  expect(myNS.session).toMatchObject({ userID: '', companyID: '' });

  await offlineSwitch.click();
  await login.click();
  // The password was right for the server, yet a sign-in that stopped halfway must leave nothing
  // behind with which the worker could get in off line.
  await expect.element(message).toHaveTextContent('Incorrect password entered.');
  expect(openMenu).not.toHaveBeenCalled();
});

test('a new password comes before the code', async () => {
  // The flags are the number 1 here and `true` in the next test; both forms have to bring up the
  // step.
  const both = { userID: 33, companyID: 4120, two_fa_required: 1, reset_password: 1 };
  const two_fa_details = { status: { email: 'r***@copperline.example' } };
  await server.reply('auth', 'login', { body: { ...both, two_fa_details } });
  await signIn('ravi', 'copper');
  await page.getByLabelText('New Password').fill('brass');
  await page.getByLabelText('Re-type Password').fill('brass');
  await save.click();
  await page.getByRole('button', { name: 'Send code' }).click();
  // Checked between the two steps: a new password alone must not lead to the menu while a code is
  // still due.
  expect(openMenu).not.toHaveBeenCalled();
  await code.fill('123456');
  await menuOpens();
});

test('a code that can be sent nowhere ends the sign-in in words', async () => {
  // Without `two_fa_details` there is neither an email nor a phone number to offer, so no drawer
  // opens and the attempt ends in a logout.
  await server.reply('auth', 'login', { body: { userID: 33, two_fa_required: true } });
  await signIn('ravi', 'copper');
  await expect.element(message).toHaveTextContent('retrieving your two-factor details');
  expect(myNS.session).toMatchObject({ userID: '', companyID: '' });
});

test('who has no patience with a silent server changes the details or goes off line', async () => {
  await signIn();
  await menuOpens();
  leave();
  // One silence is for the remembered password and one for the typed one. With the first sign-in
  // that makes the three requests counted below.
  for (let i = 0; i < 2; i++) await server.reply('auth', 'login', { silence: true });
  await login.click();
  await expect.element(login).not.toBeInTheDocument();
  await password.fill('spanner');
  await submit.click();
  await vi.waitFor(async () => expect(await sentPasswords()).toHaveLength(3));
  // The same details are already on their way, so this tap must not send a fourth request.
  await submit.click();

  // Switching gives up the attempt that is under way, and the button is called "Login" again.
  await offlineSwitch.click();
  await login.click();
  await menuOpens();
  expect(await sentPasswords()).toHaveLength(3);
});

test('says what to do when the company server is out of reach', async () => {
  for (let attempt = 0; attempt < 5; attempt++) await server.reply('auth', 'login', { lost: true });
  await signIn();
  await expect.element(message).toHaveTextContent('switch on offline mode');
});

const PROBLEM = 'The server has a problem. Please try again.';

// Words meant for people are shown as they came, even with status 503. HTML pages and a record
// with only a code get the general sentence. The Wi-Fi page sets no error status, so its content
// has to give it away.
test.each([
  ['a record', { error: { message: 'Your account is locked.' } }, 'Your account is locked.'],
  ['a record without words', { error: { code: 7 } }, PROBLEM],
  ['the page of a proxy', { status: 502, html: '<html><h1>Bad gateway</h1></html>' }, PROBLEM],
  ['the page of a Wi-Fi log-in', { html: '<!doctype html><form>Accept' }, PROBLEM],
  ['a plain text', { status: 503, body: 'Closed until noon.' }, 'Closed until noon.'],
])('a refusal that comes as %s is told in words', async (_, reply, told) => {
  await server.reply('auth', 'login', reply);
  await signIn();
  await expect.element(message).toHaveTextContent(told);
});

test.each([
  [360, 640, 125],
  [320, 568, 100],
  [412, 860, 200],
  [360, 640, 200],
])(
  'a refusal is in sight each time: %i × %i, with text at %i per cent',
  async (width, height, text) => {
    const root = document.documentElement;
    await page.viewport(width, height);
    root.style.fontSize = `${text}%`;
    // Runs after a failure too, so that a small screen or large text doesn't carry over into the
    // next test.
    onTestFinished(async () => {
      root.style.fontSize = '';
      await page.viewport(412, 860);
    });
    const isInSight = (element: Element): boolean => {
      const { left, width, top, bottom } = element.getBoundingClientRect();
      // Probes the middle of the element 3 pixels inside its top and bottom, so one from 100 to
      // 140 is tested at 103 and 137. Outside the viewport `elementFromPoint` gives null, and
      // under a cover it gives another element; both count as out of sight.
      const edges = [top + 3, bottom - 3];
      return edges.every((y) => element.contains(document.elementFromPoint(left + width / 2, y)));
    };
    await signIn('sam', 'wrench');
    await expect.element(message).toHaveTextContent('password is incorrect');
    expect([message, login].map((part) => isInSight(part.element()))).toEqual([true, true]);

    await password.fill('spinner');
    await userEvent.keyboard('{Enter}');
    // The second refusal has the same text as the first, so waiting for the text would pass at
    // once. The request is counted instead.
    await expect.poll(sentPasswords).toHaveLength(2);
    await expect.poll(() => isInSight(message.element()) && isInSight(login.element())).toBe(true);
  },
);

test("a company's own words keep plain formatting and nothing else", async () => {
  const error = '<b>Closed</b> today.<img src="x" onerror="document.title = 1"><form><button>Go';
  await server.reply('auth', 'login', { error });
  await signIn();
  // This waits for the message to appear; the two checks after it look only once.
  await expect.element(message.getByText('Closed')).toBeVisible();
  expect(message.element().querySelector('b')).not.toBeNull();
  expect(message.element().querySelector('img, form')).toBeNull();
});

test('logs that are sent from here say whose they are, without the password', async () => {
  // Nobody signs in here, so the company and username in the note have to come from the fields as
  // they stand.
  await company.fill('copperline');
  await username.fill('sam');
  await password.fill('spanner');
  expect(await logs.submit('It refuses me.')).toBe(true);
  const [asked] = await server.requests('request', 'logSubmission');
  expect(asked?.fields.id).toEqual({
    note: 'It refuses me.\ncompany: copperline\nusername: sam',
  });
  // Searches the whole recorded request, so the password is noticed in whichever field it turns
  // up.
  expect(JSON.stringify(asked)).not.toContain('spanner');
});
