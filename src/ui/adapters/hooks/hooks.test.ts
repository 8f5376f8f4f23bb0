/*
 * Tries the adapter hooks in a browser page, on adapters that a test registers on the host page or
 * on replies that it lays ready at a test company. The company, the reported errors and the
 * environment are set anew before each test, because they are shared state that would outlive it.
 * `useAdapter` looks its adapter up at the time of an operation, so a test must register one
 * before it calls the hook, and may swap it halfway.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { sampleCompany, type TestCompany } from '../../../testing/company';
import { showHook } from '../../../testing/show-screen';
import { useNotifications } from '../../hooks/useNotifications';
import { hostPage } from '../../host-page';
import { ENVIRONMENT_APP, setEnvironment } from '../adapter';
import useAdapter from './useAdapter';
import useAuthentication from './useAuthentication';
import useDevice from './useDevice';
import useEnvironmentFlag from './useEnvironmentFlag';

let company: TestCompany;
let reported: unknown[];

beforeEach(async () => {
  company = await sampleCompany();
  reported = [];
  setEnvironment(ENVIRONMENT_APP);
  hostPage.myNS = { config: { server: company.address }, session: {} };
  // `useAdapter` prefers this reporter to `console.error`, so `reported` holds the errors that
  // were caught while an operation ran.
  hostPage.log_error = (error) => reported.push(error);
});

/**
 * Replaces all that was registered before, so just one record type is there at a time. The key
 * `app` has to match the environment set above.
 */
const register = (type: string, app: object): void => {
  hostPage.qlv = { adapters: { [type]: { app } } };
};

test('a reply with an error text is shown, reported and passed on', async () => {
  register('job', { close: async () => ({ error: 'The job is locked.' }) });
  const hook = await showHook(() => useAdapter('job'));
  const close = (job: object) => (job as { close(): Promise<unknown> }).close();
  await expect(hook.current.withAdapter(close)).rejects.toThrow('The job is locked.');
  await expect.element(page.getByText('The job is locked.')).toBeVisible();
  expect(reported).toHaveLength(1);
  // A failure resets neither flag: `loading` stays true and `ready` false until the next operation
  // succeeds.
  await vi.waitUntil(() => hook.current.loading && !hook.current.ready);

  // An empty `error` text is no failure, and the reply comes back as the same object.
  const fine = { error: '', done: true };
  expect(await hook.current.withAdapter(async () => fine)).toBe(fine);
  await vi.waitUntil(() => hook.current.ready && !hook.current.loading);
});

test('a record type without an adapter fails in silence', async () => {
  // Without an adapter the lookup throws before the flags are touched and outside the `try`, hence
  // no report and both flags still false.
  hostPage.qlv = undefined;
  const hook = await showHook(() => useAdapter('group'));
  await expect(hook.current.withAdapter(async () => 1)).rejects.toThrow('group');
  expect(reported).toEqual([]);
  expect(hook.current).toMatchObject({ ready: false, loading: false });
});

test('a refused sign-in is an answer, and the offline switch follows the app', async () => {
  // There is no `error` text in it, so it passes as a result and `success` alone decides about
  // `loggedIn`.
  const refusal = { success: false, message: 'Incorrect password entered.' };
  register('authentication', { login: async () => refusal });
  const authentication = await showHook(useAuthentication);
  const sam = { company: 'copperline', username: 'sam', password: 'x' };
  const details = { ...sam, remember: true, autoSignOn: false };
  expect(await authentication.current.login(details)).toBe(refusal);
  expect(authentication.current.loggedIn).toBe(false);
  expect(reported).toEqual([]);

  register('device', { readOffline: async () => true, toggleOffline: async () => false });
  const device = await showHook(useDevice);
  await device.current.readOffline();
  await vi.waitUntil(() => device.current.offline);
  expect(await device.current.toggleOffline()).toBe(false);
  await vi.waitUntil(() => !device.current.offline);
  // The device may stay as it is.
  expect(await device.current.toggleOffline()).toBe(false);
});

test('two screens that ask for the same flags send one request', async () => {
  await company.reply('system', 'environmentFlag', { body: { MULTI_SESSION_PREVENTION: 1 } });
  const flags = ['MULTI_SESSION_PREVENTION', 'MULTI_SESSION_PREVENTION_DEBOUNCE'];
  const first = await showHook(() => useEnvironmentFlag(flags));
  // The second hook must start after the answer is there, as the test is about sharing an answer
  // that has already come.
  await vi.waitUntil(() => first.current.data);
  const second = await showHook(() => useEnvironmentFlag(flags));
  expect(second.current.data).toMatchObject({ MULTI_SESSION_PREVENTION: 1 });
  // The array has to match in length too, so a second request would fail here.
  expect(await company.requests('system')).toMatchObject([{ fields: { flag: flags } }]);
});

test('a server that is not well is asked for them as often as for anything else', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true, advanceTimeDelta: 500 });
  // Gives the real clock back even when the test fails, or later tests would run on the fake one.
  onTestFinished(() => void vi.useRealTimers());
  for (let time = 0; time < 4; time += 1) {
    await company.reply('system', 'environmentFlag', { status: 503 });
  }
  // No other test here asks for this flag, so no earlier answer can be shared in its place.
  const hook = await showHook(() => useEnvironmentFlag('UNWELL'));
  await vi.waitUntil(() => !hook.current.isLoading);
  expect(hook.current).toMatchObject({ error: expect.any(Error), data: undefined });
});

test('a message of success can be dismissed', async () => {
  const { current } = await showHook(useNotifications);
  current.onSavedSuccessfully();
  await page.getByRole('button', { name: 'Dismiss' }).click();
  await expect.element(page.getByText('Saved successfully')).not.toBeInTheDocument();
});
