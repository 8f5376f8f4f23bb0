import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { logOut } from '../api/network/log-out';
import { credentialFor, stepTaken } from '../api/network/steps-left';
import { myNS, quillaven } from '../namespace';
import { pages } from '../page-kit';
import { freshDevice } from '../testing/device';
import type { SessionListenerProps } from '../ui/components/session/SessionListener';
import { mountables, mountScreen } from './app';
import { switchOfflineMode } from './offline-mode';

vi.mock('../ui/components/session/SessionListener', async () => {
  const { useEffect } = await import('react');
  return {
    SessionListener({ pusherChannel, requestParams }: SessionListenerProps) {
      useEffect(() => () => window.postMessage({ type: 'unmountSessionListener' }), []);
      return <p>{`${pusherChannel} for ${requestParams?.username}`}</p>;
    },
  };
});

const gone = vi.fn();

beforeAll(() => {
  freshDevice();
  mountables.greeting = {
    slot: '#greeting',
    load: async () => {
      const { useEffect } = await import('react');
      return function Greeting({ name }: { name?: string }) {
        useEffect(() => gone, []);
        return <p>Hello {name}</p>;
      };
    },
  };
});
beforeEach(() => {
  gone.mockClear();
  pages.open('front', '<div class="page"><div id="greeting"></div></div>');
});

test('a screen stands in its slot until it is replaced or its page goes', async () => {
  await mountScreen('greeting', { name: 'Sam' });
  await mountScreen('greeting', { name: 'Mia' }, false);
  await expect.element(page.getByText('Hello Sam')).toBeVisible();

  await mountScreen('greeting', { name: 'Mia' });
  await expect.element(page.getByText('Hello Mia')).toBeVisible();
  expect(gone).toHaveBeenCalledOnce();

  pages.open('next', '<div class="page"></div>');
  await vi.waitFor(() => expect(gone).toHaveBeenCalledTimes(2));
});

test('of two calls in a row the last one counts', async () => {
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

  await mountScreen('greeting', { name: 'Sam' });
  await expect.element(page.getByText('Hello Sam')).toBeVisible();
});

test('an unknown key is the caller’s mistake', () => {
  expect(() => mountScreen('help')).toThrow('mountableKey not found in mountables array');
});

test('devices of one worker hear of each other from sign-in to log-out, by our own messages', async () => {
  const listener = page.getByText('private-user-42-environment-DEV for sam');
  Object.assign(myNS.session, { userID: 42, serverID: 999, multiSessionPrevention: true });
  myNS.loginDetails = { company: 'copperline', username: 'sam', password: 'spanner' };

  const frame = document.createElement('iframe');
  frame.srcdoc = `<script>parent.postMessage({ type: 'loginSuccess' }, '*')</script>`;
  const arrived = new Promise((resolve) => window.addEventListener('message', resolve));
  document.body.append(frame);
  await arrived;
  expect(document.getElementById('session-listener')).toBeNull();

  window.postMessage({ type: 'loginSuccess' });
  await expect.element(listener).toBeVisible();
  window.postMessage('unmountSessionListener');
  await expect.element(listener).not.toBeInTheDocument();

  window.postMessage({ type: 'loginSuccess' });
  await expect.element(listener).toBeVisible();
  myNS.loginDetails.username = 'mia';
  window.postMessage({ type: 'loginSuccess' });
  const next = page.getByText('private-user-42-environment-DEV for mia');
  await expect.element(next).toBeVisible();
  await expect.element(listener).not.toBeInTheDocument();
  expect(next.elements()).toHaveLength(1);

  // Off line they can't hear of each other.
  switchOfflineMode(true);
  await expect.element(next).not.toBeInTheDocument();
  switchOfflineMode(false);
  await expect.element(next).toBeVisible();
  logOut();
  await expect.element(next).not.toBeInTheDocument();
  frame.remove();
});

test('a password alone pauses no other device: the guard waits for the code', async () => {
  const listener = page.getByText('for sam');
  Object.assign(myNS.session, { userID: 42, serverID: 999, multiSessionPrevention: true });
  myNS.loginDetails = { company: 'copperline', username: 'sam', password: 'spanner' };
  credentialFor({ userID: 42, two_fa_required: 1 }, 'spanner');
  window.postMessage({ type: 'loginSuccess' });
  await new Promise((resolve) => setTimeout(resolve, 200));
  expect(listener.elements()).toEqual([]);

  await stepTaken('two_fa_required', 42);
  await expect.element(listener).toBeVisible();

  // Going off line in the same moment leaves nothing behind.
  switchOfflineMode(true);
  switchOfflineMode(false);
  switchOfflineMode(true);
  await new Promise((resolve) => setTimeout(resolve, 200));
  expect(document.getElementById('session-listener')).toBeNull();
  switchOfflineMode(false);
  logOut();
});
