/*
 * Plays the push service of a phone with a fake one and checks what registration and incoming
 * messages set off. `register` puts its handlers on the service, and the tests call those handlers
 * as the platform would. Session, service and notices are shared by the whole page, so they are
 * set up and cleared around each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { syncCommands } from '../api/network/catalogue/sync';
import { sync } from '../api/sync';
import { isMobile } from '../core/device-kind';
import { wait } from '../core/wait';
import { myNS, quillavenState } from '../namespace';
import { type PushService, push } from '../platform/push';
import { freshDevice } from '../testing/device';
import { qvNotifications } from './push-messages';

const sendPushID = vi.fn();
const perform = vi.fn();
const getJob = vi.fn();

/**
 * Allows everything that yields a token on a device other than Android; a test overrides just the
 * answers it is about.
 */
const service = (answers: Partial<PushService> = {}): PushService => ({
  isPermitted: async () => true,
  askPermission: async () => false,
  mayPost: async () => false,
  askToPost: async () => true,
  getToken: async () => 'token-1',
  ...answers,
});

const notices = (): (string | null)[] =>
  [...document.querySelectorAll('.notification-text')].map(({ textContent }) => textContent);

beforeEach(() => {
  freshDevice();
  Object.assign(myNS.session, { companyID: 42, userID: 31 });
  vi.spyOn(syncCommands, 'sendPushID').mockImplementation(sendPushID);
  vi.spyOn(sync, 'perform').mockImplementation(perform);
  // It has to return a promise, since the receiver calls `catch` on the result.
  vi.spyOn(sync.jobs, 'get').mockImplementation(getJob.mockResolvedValue({}));
});
afterEach(() => {
  push.service = undefined;
  document.querySelector('.notifications')?.remove();
  vi.restoreAllMocks();
  // The three mocks at the top outlive a test, so their counts must go back to zero.
  vi.clearAllMocks();
});

const no = async (): Promise<boolean> => false;

// `askToPost` says yes by default, so the rows that must not rest on it turn it into a no. In the
// second row Android is permitted, but both `mayPost` and `askToPost` are false, and no token is
// fetched.
test.each<[string, boolean, 'Android' | 'iOS' | 'Windows', Partial<PushService>]>([
  ['permitted', true, 'Windows', { askToPost: no }],
  ['permitted, but Android may not post', false, 'Android', { askToPost: no }],
  ['Android may post', true, 'Android', { mayPost: async () => true, askToPost: no }],
  ['Android is allowed to post when it asks', true, 'Android', { isPermitted: no }],
  ['an iPhone is refused', true, 'iOS', { isPermitted: no, askToPost: no }],
])('%s: the server gets the address of the phone: %s', async (_, isSent, phone, answers) => {
  vi.spyOn(isMobile, phone).mockReturnValue(true);
  push.service = service(answers);
  const getToken = vi.spyOn(push.service, 'getToken');
  qvNotifications.register();
  // `register` returns before the permission checks have ended, so they get time to finish.
  await wait();
  expect(getToken).toHaveBeenCalledTimes(isSent ? 1 : 0);
  expect(sendPushID).toHaveBeenCalledTimes(isSent ? 1 : 0);
  // Messages are listened for before permission is asked, so even a refusal leaves the handler in
  // place.
  expect(push.service.onMessage).toBeDefined();
});

test('a new address is told at once, or with the next sign-in', async () => {
  // No service is there yet, so this call must pass without an error.
  qvNotifications.register();
  push.service = service();
  qvNotifications.register();
  await vi.waitFor(() => expect(sendPushID).toHaveBeenCalledOnce());
  push.service.onToken?.('token-2');
  expect(sendPushID).toHaveBeenCalledTimes(2);
  // With nobody signed in the token is kept in the session but not sent, so the count stays at 2.
  myNS.session.userID = '';
  push.service.onToken?.('token-3');
  expect([myNS.session.pushID, sendPushID.mock.calls.length]).toEqual(['token-3', 2]);
});

test('each message is shown once, as text, until the next sign-in', () => {
  push.service = service();
  qvNotifications.register();
  qvNotifications.register();
  const { onMessage } = push.service;
  onMessage?.({ alert: 'Gate <b>4</b>', message: 'unused' });
  onMessage?.({ alert: '', message: 'Call the office' });
  onMessage?.({ type: 'other' });
  expect(notices()).toEqual(['Gate <b>4</b>', 'Call the office']);
  // Signing in closes the notices meant for whoever used the phone before.
  qvNotifications.register();
  expect(notices()).toEqual([]);
});

test('the office has jobs and lists brought anew, for its own company and on line', () => {
  push.service = service();
  qvNotifications.register();
  const send = (): void => {
    // The company id comes as text here while the session holds a number; the two must still
    // match.
    push.service?.onMessage?.({ type: 'syncJob', companyID: '42', jobID: 7, sync: ['jobs'] });
  };
  send();
  expect(getJob).toHaveBeenCalledExactlyOnceWith(7);
  expect(perform).toHaveBeenCalledExactlyOnceWith(['jobs']);

  // Company 43 is not the session's 42, so job 8 is not fetched.
  push.service.onMessage?.({ type: 'syncJob', companyID: 43, jobID: 8 });
  quillavenState.offlineMode = true;
  qvNotifications.callSync(['forms']);
  quillavenState.offlineMode = false;
  myNS.session.companyID = '';
  send();
  expect(getJob).toHaveBeenCalledOnce();
  expect(perform).toHaveBeenCalledOnce();
});
