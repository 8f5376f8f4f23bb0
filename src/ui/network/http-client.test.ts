/*
 * Tests `post` and `get` against a sample company server that records what it receives and answers
 * as it was told. Each test starts with a new server, to which the host page's settings point.
 * Most checks read the recorded requests back, and some watch `window.fetch` for the address and
 * the headers.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { type Fields, hostPage } from '../host-page';
import { get, post } from './http-client';
import { createPayload } from './payloads';

let company: TestCompany;

beforeEach(async () => {
  company = await sampleCompany();
  hostPage.myNS = { config: { server: company.address } };
  hostPage.quillavenState = { offlineMode: false };
  // Adds the credentials to the very object it is given, so a command handed over without copying
  // would come back changed.
  const header = (fields: Fields): Fields =>
    Object.assign(fields, { mobile_version: 375, username: 'sam', password: 'spanner' });
  hostPage.quillaven = { api: { network: { request: { header } } } };
});

afterEach(() => {
  vi.useRealTimers();
  sessionStorage.removeItem('authJwt');
});

/**
 * Decodes the newest body into `name=value` texts in the order sent; without a request the list is
 * empty.
 */
const lastBody = async (): Promise<string[]> => {
  const { body } = (await company.requests()).at(-1) ?? { body: '' };
  return [...new URLSearchParams(body)].map((pair) => pair.join('='));
};

test('a command travels form-encoded, with the credentials behind its own fields', async () => {
  // With no type, the payload has no `type` field. Top-level `status` goes as `status[]` twice,
  // while the nested `groups` keeps its positions, so the null at 1 leaves 0 and 2. Both empty
  // lists send nothing.
  const command = createPayload(undefined, 'edit', {
    title: 'Site & check',
    open: true,
    missing: undefined,
    unset: null,
    status: [3, 5],
    none: [],
    'data[search][value]': 'pump',
    billing: { zip: 2000, lines: [], detail: { 0: { value: 'a', extra: null } } },
    contact: [{ firstName: 'Ann' }],
    user: { groups: [7, null, 9] },
  });
  const before = structuredClone(command);
  await post('/crm/client/', command);

  // The nonce is random, so only its shape can be checked: 36 hexadecimal digits and hyphens.
  const [nonce, ...fields] = await lastBody();
  expect(nonce).toMatch(/^__nonce=[\da-f-]{36}$/);
  expect(fields).toEqual([
    'post=edit',
    'title=Site & check',
    'open=true',
    'status[]=3',
    'status[]=5',
    'data[search][value]=pump',
    'billing[zip]=2000',
    'billing[detail][0][value]=a',
    'contact[0][firstName]=Ann',
    'user[groups][0]=7',
    'user[groups][2]=9',
    'mobile_version=375',
    'username=sam',
    'password=spanner',
    '_mobileShim=true',
  ]);
  expect(command).toEqual(before);
});

test('an authorisation of its own takes the place of the credentials', async () => {
  sessionStorage.setItem('authJwt', 'kept-token');
  const command = { type: 'user', post: 'whoAmI' };
  const sent = vi.spyOn(window, 'fetch');
  await post('/', command, { headers: { Authorization: 'Bearer own' } });
  // The three are the nonce, `type` and `post`, so no credentials were added.
  expect(await lastBody()).toHaveLength(3);
  await post('/', command);
  expect(await lastBody()).toContain('_mobileShim=true');
  const authorised = { headers: expect.objectContaining({ Authorization: 'Bearer kept-token' }) };
  expect(sent).toHaveBeenCalledWith(expect.anything(), expect.objectContaining(authorised));
  sent.mockRestore();
});

test('a failed request is repeated after 1, 2 and 3 seconds, then fails without what was sent', async () => {
  // One reply for the first attempt and one for each of the three repetitions.
  for (let i = 0; i < 4; i++) await company.reply('user', 'whoAmI', { status: 500, body: '' });
  // Only `setTimeout` is faked, so the test controls the pauses while the requests themselves run
  // on.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  // The catch is attached at once, or the rejection would count as unhandled while the clock is
  // being moved.
  const failure = post('/', { type: 'user', post: 'whoAmI' }).catch((error: Error) => error);

  for (const pause of [1000, 2000, 3000]) {
    // A waiting timer shows that the attempt has failed and `send` has begun its pause.
    await vi.waitUntil(() => vi.getTimerCount() === 1, { interval: 0 });
    const sent = (await company.requests()).length;
    await vi.advanceTimersByTimeAsync(pause - 1);
    expect(vi.getTimerCount()).toBe(1);
    await vi.advanceTimersByTimeAsync(1);
    expect(vi.getTimerCount()).toBe(0);
    // Before the pause of 2000 ms two requests have gone out, and so on for the others.
    expect(sent).toBe(pause / 1000);
  }
  const error = await failure;
  expect(error).toMatchObject({ message: expect.stringContaining('500') });
  // An error's message isn't enumerable, so an empty list means that no request or body hangs on
  // the error.
  expect(Object.keys(error as Error)).toEqual([]);

  const nonces = (await company.requests()).map(({ fields }) => fields.__nonce);
  expect(nonces).toHaveLength(4);
  // `post` makes the nonce before `send` begins its loop, so four attempts share one.
  expect(new Set(nonces).size).toBe(1);
});

test('reads carry no credentials, and off line nothing is sent at all', async () => {
  const sent = vi.spyOn(window, 'fetch');
  const logged = await get('/~/requests?a=1', { type: 'user' }, {}, true);
  expect(logged).toMatchObject({ status: 200, data: [] });
  // The path has a `?` already, so the parameters follow after `&`. The end of the pattern rules
  // out further fields.
  expect(sent.mock.lastCall?.[0]).toMatch(/requests\?a=1&type=user$/);
  sent.mockRestore();

  // `send` checks for this outside its `try`, so the refusal comes at once, without the pauses.
  hostPage.quillavenState = { offlineMode: '1' };
  await expect(post('/', { type: 'user', post: 'whoAmI' })).rejects.toThrow('offline mode');
  expect(await company.requests()).toEqual([]);
});
