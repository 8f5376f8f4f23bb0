/*
 * Checks that nothing of a former worker gets into commands after a log-out, and that the replies
 * don't bring anybody back. Before each test sam signs in with a token and logs out again, so
 * there are real credentials that could linger. The table of commands then runs through one shared
 * test, which compares the fields sent and the records before and after.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { myNS, quillaven } from '../../namespace';
import { preloader } from '../../page-kit';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { api } from '..';
import { logOut } from './log-out';

const { request } = api.network;
/**
 * Some of these commands are refused; here only what was sent counts, so the failure is dropped.
 */
const heard = (ask: Promise<unknown>): Promise<unknown> => ask.catch(() => {});

let company: TestCompany;

beforeAll(() => {
  freshDevice();
  quillaven.api = api;
});
beforeEach(async () => {
  company = await sampleCompany();
  await request.login.promise('sam', 'spanner', 'copperline', 'sso-sam', true, false, false);
  // Makes sure that there was a session to end; otherwise the empty fields below would prove
  // nothing.
  expect(myNS.session).toMatchObject({ userID: 31, loggedIn: true });
  logOut();
});

const signIn = (password: string): Promise<void> =>
  request.login.promise('mia', password, 'copperline', '', true, false, false);

/** The company answers each of them with the ids of whoever it takes for the sender. */
const commands: [string, type: string, post: string, send: () => unknown][] = [
  ['a command', 'job', 'fetch', () => heard(request.fetchJob.promise(7))],
  ['one with the details alone', 'sync', 'leadStatus', () => request.sync.leadStatus.promise(0)],
  ['a report of an error', 'request', 'submitError', () => request.submitError('Broken')],
  [
    'a request to take logs',
    'request',
    'logSubmission',
    () => api.upload.requestLogUpload.promise({ note: '' }),
  ],
  [
    'a wrong login code',
    'auth',
    'requestSSOFederated',
    () => heard(request.requestSSOFederated('elsewhere')),
  ],
  [
    "another provider's worker",
    'auth',
    'federatedLogin',
    () => heard(request.federatedLogin('copperline', 'nobody')),
  ],
];

test.each(commands)('after a log-out %s speaks for nobody', async (_, type, post, send) => {
  // A deep copy, because the records are changed in place and would otherwise be compared with
  // themselves.
  const left = structuredClone({ settings: myNS.settings, session: myNS.session });
  expect(left.session).toMatchObject({ userID: '', companyID: '', flags: 0, crmFlags: 0 });
  await send();
  const sent = await vi.waitUntil(async () => (await company.requests(type, post)).at(-1));
  // `hideIndicator` belongs to the session compared below, so it has to be off again first.
  await vi.waitUntil(() => !myNS.session.hideIndicator);
  const { username = '', password = '', company: name = '', sid = '' } = sent?.fields ?? {};
  expect({ username, password, name, sid }).toEqual({
    username: '',
    password: '',
    name: '',
    sid: '',
  });
  expect(myNS).toMatchObject(left);
  // The last reply is still remembered after a log-out, but `loginResponse` gives it out only
  // while somebody is signed in.
  expect(request.loginResponse).toBeUndefined();
});

test('a refused sign-in ends the session before, and leaves none', async () => {
  await signIn('voltage');
  const { settings } = structuredClone({ settings: myNS.settings });
  await expect(signIn('wrench')).rejects.toMatchObject({ type: 'POST' });
  // The refusal ends mia's session but leaves her settings as her own sign-in made them.
  expect(myNS.settings).toEqual(settings);
  expect(myNS.session).toMatchObject({ userID: 0, companyID: 0, crmFlags: 0, companyFlags: 0 });
  await heard(request.fetchJob.promise(7));
  expect((await company.requests('job', 'fetch'))[0]?.fields).toMatchObject({ password: '' });
  expect(myNS.session).toMatchObject({ userID: 0, companyID: 0 });
});

test('nobody signs in behind the wait of a worker who has been signed out', () => {
  preloader.show('Saving...');
  logOut();
  // Checked without waiting, so the log-out has to remove the preloader before it returns.
  expect(document.querySelector('.preloader')).toBeNull();
});
