/*
 * Checks in a browser page how screens get into the slots of older pages, and how the session
 * guard's element comes and goes with sign-in, a second step, offline mode and log-out. The sample
 * screen `greeting` reports its removal through `gone`, so replaced and dropped screens can be
 * counted. Each test gets a new company and an open page, while `mountables` and the shared
 * records last for the whole run.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { logOut } from '../api/network/log-out';
import { credentialFor, stepTaken } from '../api/network/steps-left';
import { wait } from '../core/wait';
import { myNS, quillaven, quillavenState } from '../namespace';
import { pages } from '../page-kit';
import { switchOfflineMode } from '../shell/offline-mode';
import { sampleCompany, type TestCompany } from '../testing/company';
import { freshDevice } from '../testing/device';
import { mountables, mountScreen } from './app';

const gone = vi.fn();
let company: TestCompany;

/** The workers for whom this device has joined the others, in order. */
const joined = async (): Promise<unknown[]> =>
  (await company.requests('universal', 'pusher_auth')).map(({ fields }) => fields.username);
const guard = (): HTMLElement | null => document.getElementById('session-listener');

beforeAll(() => {
  freshDevice();
  Object.assign(window, { myNS, quillavenState });
  mountables.greeting = {
    slot: '#greeting',
    load: async () => {
      const { useEffect } = await import('react');
      return function Greeting({ name }: { name?: string }) {
        // The effect returns `gone` as its cleanup, so it is called when the screen is removed and
        // not when it is drawn again.
        useEffect(() => gone, []);
        return <p>Hello {name}</p>;
      };
    },
  };
});
beforeEach(async () => {
  company = await sampleCompany();
  gone.mockClear();
  pages.open('front', '<div class="page"><div id="greeting"></div></div>');
});

test('a screen stands in its slot until it is replaced or its page goes', async () => {
  await mountScreen('greeting', { name: 'Sam' });
  // The slot is taken and `replace` is false, so this call ends without drawing and Sam stays.
  await mountScreen('greeting', { name: 'Mia' }, false);
  await expect.element(page.getByText('Hello Sam')).toBeVisible();

  await mountScreen('greeting', { name: 'Mia' });
  await expect.element(page.getByText('Hello Mia')).toBeVisible();
  // Mia's screen takes the place of Sam's. Had the old one merely received a new name, the count
  // would still be 0.
  expect(gone).toHaveBeenCalledOnce();

  pages.open('next', '<div class="page"></div>');
  await vi.waitFor(() => expect(gone).toHaveBeenCalledTimes(2));
});

test('of two calls in a row the last one counts', async () => {
  // Both calls mark the slot before either has loaded. When Sam's code arrives, the slot wants
  // Mia's props, so Sam is never drawn and has no cleanup to run.
  await Promise.all(['Sam', 'Mia'].map((name) => mountScreen('greeting', { name })));
  await expect.element(page.getByText('Hello Mia')).toBeVisible();
  expect(gone).not.toHaveBeenCalled();
});

test('a screen that breaks is reported and leaves a way out', async () => {
  const submitError = vi.fn();
  Object.assign(quillaven, { api: { network: { request: { submitError } } } });
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  mountables.broken = {
    slot: '#greeting',
    load: async () => () => {
      throw new Error('torn data');
    },
  };
  await mountScreen('broken');
  await expect.element(page.getByRole('button', { name: 'Back to App' })).toBeVisible();
  expect(submitError).toHaveBeenCalledWith(expect.stringContaining('torn data'));
  log.mockRestore();

  // The slot can be used again after a failure.
  await mountScreen('greeting', { name: 'Sam' });
  await expect.element(page.getByText('Hello Sam')).toBeVisible();
});

test('an unknown key is the caller’s mistake', () => {
  // `mountScreen` throws during the call instead of returning a failed promise, so the call is
  // wrapped in a function.
  expect(() => mountScreen('help')).toThrow('mountableKey not found in mountables array');
});

test('devices of one worker hear of each other from sign-in to log-out, by our own messages', async () => {
  Object.assign(myNS.session, { userID: 31, serverID: 999, multiSessionPrevention: true });
  myNS.loginDetails = { company: 'copperline', username: 'sam', password: 'spanner' };

  const frame = document.createElement('iframe');
  frame.srcdoc = `<script>parent.postMessage({ type: 'loginSuccess' }, '*')</script>`;
  const arrived = new Promise((resolve) => window.addEventListener('message', resolve));
  document.body.append(frame);
  // Without this wait the next check would pass simply because the frame's message had not come
  // yet.
  await arrived;
  expect(guard()).toBeNull();

  window.postMessage({ type: 'loginSuccess' });
  await expect.poll(joined).toEqual(['sam']);
  window.postMessage('unmountSessionListener');
  await expect.poll(guard).toBeNull();

  window.postMessage({ type: 'loginSuccess' });
  await expect.poll(joined).toEqual(['sam', 'sam']);
  // Another worker signs in while Sam's guard still stands. It has to make way: a third joining
  // follows, and one element remains.
  myNS.session.userID = 35;
  Object.assign(myNS.loginDetails, { username: 'tom', password: 'washer' });
  window.postMessage({ type: 'loginSuccess' });
  await expect.poll(joined).toEqual(['sam', 'sam', 'tom']);
  expect(document.querySelectorAll('#session-listener')).toHaveLength(1);

  // Off line they can't hear of each other.
  switchOfflineMode(true);
  await expect.poll(guard).toBeNull();
  switchOfflineMode(false);
  // Three joinings came before, so the return to the network makes the fourth.
  await expect.poll(joined).toHaveLength(4);
  logOut();
  await expect.poll(guard).toBeNull();
  frame.remove();
});

test('a password alone pauses no other device: the guard waits for the code', async () => {
  Object.assign(myNS.session, { userID: 31, serverID: 999, multiSessionPrevention: true });
  myNS.loginDetails = { company: 'copperline', username: 'sam', password: 'spanner' };
  // Leaves the code as an open step for worker 31, so the message of success alone must not bring
  // the guard.
  credentialFor({ userID: 31, two_fa_required: 1 }, 'spanner');
  window.postMessage({ type: 'loginSuccess' });
  // Polling for null would succeed at once; a fixed wait gives a wrongly started guard time to
  // appear.
  await wait(200);
  expect(guard()).toBeNull();

  await stepTaken('two_fa_required', 31);
  await expect.poll(joined).toEqual(['sam']);

  // Going off line in the same moment leaves nothing behind.
  switchOfflineMode(true);
  // The guard that this call may start must not turn up after the next one has gone off line
  // again.
  switchOfflineMode(false);
  switchOfflineMode(true);
  await wait(200);
  expect(guard()).toBeNull();
  switchOfflineMode(false);
  logOut();
});
