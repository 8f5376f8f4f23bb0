import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { myNS, quillaven, quillavenState } from '../../namespace';
import { myApp, preloader } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { endSession } from '../../records/session';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { api } from '..';
import { isAnswered, isOfLine, NO_CONNECTION, TIMED_OUT } from './errors';
import { type CanRetry, type Failure, header, OUTCOME_UNKNOWN, post, postPromise } from './gateway';

let company: TestCompany;

beforeEach(async () => {
  freshDevice();
  quillaven.api = api;
  company = await sampleCompany();
  vi.spyOn(dialogs, 'alert').mockResolvedValue();
  vi.spyOn(dialogs, 'confirm').mockResolvedValue(2);
  // Only the clock of the app: the sample company keeps its own.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
});

afterEach(() => {
  vi.advanceTimersByTime(90_000);
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const jobs = (): { type: string; post: string; page: number } => ({
  type: 'job',
  post: 'list',
  page: 0,
});

/** Sends a command and tells what its caller hears: a reply, a failure or nothing. */
function outcome({ preloader = false, canRetry = true as CanRetry } = {}): Promise<unknown> {
  return new Promise((resolve) => {
    post(jobs(), resolve, (failure?: Failure) => resolve({ failure }), preloader, '', canRetry);
  });
}

async function answers(count: number, reply: Parameters<TestCompany['reply']>[2]): Promise<void> {
  for (let i = 0; i < count; i++) await company.reply('job', 'list', reply);
}

const sent = async (): Promise<number> => (await company.requests('job', 'list')).length;

const preloaderShown = (): boolean => document.querySelector('.preloader') !== null;

test('completes a command in place and keeps its fields in order', async () => {
  Object.assign(myNS.settings, { username: 'sam', company: 'copperline' });
  myNS.loginDetails = { company: 'other', username: 'sam', password: 'spanner', token: 'sso' };
  Object.assign(myNS.session, { sessionID: 'before', loggedIn: true });
  await company.reply('job', 'list', { body: { sid: 'after', userID: 0 } });
  const cmd = header({ ...jobs(), token: 'edit' });
  await new Promise<unknown>((resolve) => post(cmd, resolve));

  expect(cmd).toMatchObject({ password: 'spanner', _mobile: true, _ajax: true });
  const [request] = await company.requests();
  expect(request?.body).toBe(
    'type=job&post=list&page=0&token=edit&mobile_version=375&username=sam&password=spanner&company=copperline&sid=before&_mobile=true&_ajax=true',
  );
  expect(myNS.session).toMatchObject({ sessionID: 'after', userID: 0, companyID: 4120 });
});

test.each([
  ['the words of the server', { error: 'Not yours.' }, { msg: 'Not yours.', type: 'POST' }],
  ['the text of an error page', { status: 500, body: 'Overloaded' }, { msg: 'Overloaded' }],
  ['a page where JSON is expected', { html: '<p>Busy</p>' }, { msg: '<p>Busy</p>' }],
  ['no words when the answer has no body', { status: 204 }, { msg: '' }],
])('fails at once with %s', async (_, reply, failure) => {
  await answers(1, reply);
  expect(await outcome({ preloader: true })).toMatchObject({ failure });
  expect(await sent()).toBe(1);
  expect(preloaderShown()).toBe(false);
});

test('an error reply still refreshes the session, an empty error is none', async () => {
  myNS.session.loggedIn = true;
  await answers(1, { body: { error: 'No.', sid: 'fresh' } });
  await outcome();
  expect(myNS.session.sessionID).toBe('fresh');
  await answers(1, { body: { error: '', rows: 3 } });
  expect(await outcome()).toMatchObject({ rows: 3 });
});

test('retries a lost connection without a word, then asks the worker', async () => {
  await answers(5, { lost: true });
  await answers(1, { body: { rows: 3 } });
  vi.mocked(dialogs.confirm).mockResolvedValueOnce(1);
  expect(await outcome({ preloader: true })).toMatchObject({ rows: 3 });
  expect(dialogs.confirm).toHaveBeenCalledExactlyOnceWith('Network problem. Re-try?', '', 'Yes,No');
  expect(await sent()).toBe(6);
  expect(preloaderShown()).toBe(false);
});

test.each([
  ['the status of empty answers', { status: 500, body: '' }, { msg: 500, type: 'TRANSPORT' }],
  [
    'a line that is down',
    { lost: true },
    { msg: 'No network connection could be established.', type: 'NO_NETWORK' },
  ],
])('in the end reports %s', async (_, reply, failure) => {
  await answers(10, reply);
  expect(await outcome({ preloader: true })).toEqual({ failure });
  expect(dialogs.confirm).toHaveBeenCalledTimes(1);
  expect(await outcome({ preloader: true, canRetry: false })).toEqual({ failure });
  expect(dialogs.confirm).toHaveBeenCalledTimes(1);
  expect(await sent()).toBe(10);
});

test('silent commands share the count of retries and end without a message', async () => {
  const recovers = async (): Promise<void> => {
    await answers(3, { lost: true });
    await answers(1, { body: {} });
    await outcome();
  };
  await recovers();
  await answers(2, { lost: true });
  expect(await outcome()).toEqual({ failure: undefined });
  expect(await sent()).toBe(6);

  await recovers();
  vi.advanceTimersByTime(90_000);
  await answers(4, { lost: true });
  await answers(1, { body: { rows: 3 } });
  expect(await outcome()).toMatchObject({ rows: 3 });
});

test('a failure ends the wait that callers from outside began, and nobody else’s', async () => {
  const saved = preloader.show('Saving...');
  myApp.showPreloader('Loading Sheet');
  const waits = (): string | undefined =>
    document.querySelector('.preloader-title')?.textContent ?? undefined;
  expect(waits()).toBe('Loading Sheet');
  await answers(1, { error: 'No.' });
  await outcome();
  expect(waits()).toBe('Saving...');
  await answers(5, { lost: true });
  await outcome();
  expect(waits()).toBe('Saving...');
  saved();
});

/** Lets a minute pass as soon as the company has the request in hand. */
async function letTimeOut(requests: number): Promise<void> {
  await vi.waitUntil(async () => (await sent()) === requests);
  vi.advanceTimersByTime(60_000);
}

test('gives up waiting after a minute, five times', async () => {
  await answers(5, { silence: true });
  const heard = outcome({ preloader: true });
  for (let request = 1; request <= 5; request++) await letTimeOut(request);
  expect(await heard).toEqual({ failure: { msg: TIMED_OUT, type: 'TRANSPORT' } });
});

test('a line that hangs holds nobody: after a moment people may stop waiting', async () => {
  const wayOut = (): HTMLElement | null => document.querySelector('.preloader button');
  for (const [canRetry, msg] of [
    [true, TIMED_OUT],
    ['never', OUTCOME_UNKNOWN],
  ] as const) {
    await answers(1, { silence: true });
    const before = await sent();
    const heard = outcome({ preloader: true, canRetry });
    await vi.waitUntil(async () => (await sent()) > before);
    expect(wayOut()).toBeNull();
    vi.advanceTimersByTime(10_000);
    wayOut()?.click();
    expect(await heard).toEqual({ failure: { msg, type: 'TRANSPORT' } });
    expect([preloaderShown(), await sent()]).toEqual([false, before + 1]);
  }
});

test.each([
  ['a time-out', { silence: true }],
  ['a lost connection', { lost: true }],
  ['an empty answer', { status: 502, body: '' }],
  ["a proxy's page", { status: 504, body: 'Gateway time-out' }],
  ['a page where JSON is expected', { html: '<p>Busy</p>' }],
  ['an answer without a body', { status: 204 }],
])(
  'what may not happen twice is sent once, and nobody knows whether it happened: %s',
  async (_, reply) => {
    for (const preloader of [true, false]) {
      await answers(1, reply);
      const before = await sent();
      const heard = outcome({ preloader, canRetry: 'never' });
      if ('silence' in reply) await letTimeOut(before + 1);
      expect(await heard).toMatchObject({ failure: { msg: OUTCOME_UNKNOWN } });
      expect(await sent()).toBe(before + 1);
    }
    expect(dialogs.confirm).not.toHaveBeenCalled();
  },
);

test('callers from outside hear of a fault in the program too', async () => {
  const endless: Record<string, unknown> = {};
  endless.self = endless;
  const heard = vi.fn();
  post({ ...jobs(), endless }, undefined, heard, false);
  await vi.waitFor(() => expect(heard).toHaveBeenCalledWith(expect.any(RangeError)));
});

test('an answer that refuses such a command is shown in its own words', async () => {
  await answers(1, { status: 403, body: 'Not from here.' });
  expect(await outcome({ canRetry: 'never' })).toMatchObject({
    failure: { msg: 'Not from here.' },
  });
});

test.each([
  [{ status: 503, body: '' }, true],
  [{ status: 503, body: 'Busy' }, true],
  [{ lost: true }, false],
])('the failure after %j tells whether the line has held: %s', async (reply, isHeld) => {
  await answers(5, reply);
  const failure = await postPromise(jobs(), false).catch((thrown) => thrown);
  expect([isOfLine(failure), isAnswered(failure)]).toEqual([true, isHeld]);
});

test('the log hears of the first error page that answers a command, without what it says', async () => {
  const report = vi.spyOn(api.network.request, 'submitError').mockReturnValue();
  await answers(3, { status: 507, body: '{"sid":"b36e", "rows' });
  for (let times = 0; times < 3; times++) await outcome();
  expect(report).toHaveBeenCalledExactlyOnceWith(
    expect.stringContaining('"job list","status":507'),
  );
  expect(report).not.toHaveBeenCalledWith(expect.stringContaining('b36e'));
});

test('a caller that breaks on its reply ends in a code that support can find', async () => {
  const reported = vi.spyOn(api.network.request, 'submitError').mockReturnValue();
  vi.spyOn(console, 'error').mockReturnValue();
  const failed = vi.fn();
  await answers(1, { body: {} });
  const broken = (): void => {
    throw new Error('Row without id');
  };
  post(jobs(), broken, failed);
  await vi.waitUntil(() => vi.mocked(dialogs.alert).mock.calls.length);
  const [text, title] = vi.mocked(dialogs.alert).mock.lastCall ?? [];
  const code = /with the following code "([a-z0-9]{5})"$/.exec(text ?? '')?.[1];
  expect(title).toBe('Error');
  expect(JSON.parse(reported.mock.lastCall?.[0] ?? '')).toMatchObject({
    message: 'Row without id',
    ERRORCODE: code,
  });
  expect(failed).not.toHaveBeenCalled();
  expect(preloaderShown()).toBe(false);
});

test('an answer that is null is reported, and fails the command', async () => {
  vi.spyOn(api.network.request, 'submitError').mockReturnValue();
  vi.spyOn(console, 'error').mockReturnValue();
  await answers(3, { body: null });
  const failure = { msg: 'The server has a problem. Please try again.', type: 'POST' };
  expect(await outcome({ preloader: true })).toEqual({ failure });
  expect(dialogs.alert).toHaveBeenCalledWith(expect.stringContaining('following code'), 'Error');
  expect(preloaderShown()).toBe(false);
  await expect(postPromise(jobs())).rejects.toEqual(failure);
  expect(await outcome({ canRetry: 'never' })).toMatchObject({ failure: { msg: OUTCOME_UNKNOWN } });
});

test('without a signal people hear that, and not that a payment may have gone through', async () => {
  myNS.config.server = 'https://company.example/';
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  const failure = { msg: NO_CONNECTION, type: 'NO_NETWORK' };
  expect(await outcome({ canRetry: 'never' })).toEqual({ failure });
  post(jobs(), undefined, undefined, false, '', 'never');
  await vi.waitFor(() => expect(dialogs.alert).toHaveBeenCalledExactlyOnceWith(NO_CONNECTION));
});

test('off line nothing is sent and nobody is called', async () => {
  quillavenState.offlineMode = '1';
  const called = vi.fn();
  expect(post(jobs(), called, called)).toBe(false);
  expect(preloaderShown()).toBe(false);
  expect(await sent()).toBe(0);
  expect(called).not.toHaveBeenCalled();
});

test('off line a promise rejects, also when the mode changes before a retry', async () => {
  const unreachable = { msg: NO_CONNECTION, type: 'NO_NETWORK' };
  await answers(1, { held: true, lost: true });
  const underWay = expect(postPromise(jobs())).rejects.toEqual(unreachable);
  await vi.waitFor(async () => expect(await sent()).toBe(1));
  quillavenState.offlineMode = true;
  await company.release();
  await underWay;
  await expect(postPromise(jobs())).rejects.toEqual(unreachable);
  expect(await sent()).toBe(1);
  expect(preloaderShown()).toBe(false);
});

test.each([false, true])('shows that the app is busy, hidden: %s', async (hideIndicator) => {
  const isBusy = (): boolean => document.documentElement.classList.contains('talks-to-server');
  myNS.session.hideIndicator = hideIndicator;
  const ended = outcome();
  expect(isBusy()).toBe(!hideIndicator);
  await ended;
  await vi.waitUntil(() => !isBusy());
});

test('an aborted command calls nobody', async () => {
  const called = vi.fn();
  const request = post(jobs(), called, called);
  expect(preloaderShown()).toBe(true);
  if (request) request.abort();
  await vi.waitUntil(() => !preloaderShown());
  await sent();
  expect(called).not.toHaveBeenCalled();
});

test('an answer from before a log-out leaves the next session alone', async () => {
  await answers(1, { body: { rows: 3 } });
  myNS.session.loggedIn = true;
  const heard = outcome();
  endSession();
  Object.assign(myNS.session, { userID: 32, loggedIn: true });
  expect(await heard).toMatchObject({ rows: 3 });
  expect(myNS.session.userID).toBe(32);
});

test('a broken command is repeated as it was, though somebody else has signed in', async () => {
  await answers(1, { held: true, lost: true });
  const heard = outcome();
  await vi.waitFor(async () => expect(await sent()).toBe(1));
  const next = await sampleCompany();
  myNS.loginDetails = { company: 'other', username: 'mia', password: 'wrench', token: 'sso' };
  await company.release();
  await heard;
  const [first, second] = await company.requests();
  expect(second?.body).toBe(first?.body);
  expect(await next.requests()).toEqual([]);
});
