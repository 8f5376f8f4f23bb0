/*
 * Tests the requests to the list scripts, from the exact body that is sent to the callbacks that
 * hear the outcome, and the small converters beside them. Each test starts with a new sample
 * company, whose address the host page's settings name. Replies are set before the call that is to
 * receive them, and the requests that arrived are read afterwards.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { hostPage } from '../host-page';
import { DbTableHelpers } from './dbtable-helpers';

let company: TestCompany;

beforeEach(async () => {
  company = await sampleCompany();
  hostPage.myNS = { config: { server: company.address } };
  // This function writes into the object it is given, which lets a test see whether the caller's
  // own data stays untouched.
  hostPage.quillaven = {
    api: { network: { request: { header: (fields) => Object.assign(fields, { sid: 'k1' }) } } },
  };
});

const lastBody = async (): Promise<string | undefined> =>
  decodeURIComponent((await company.requests()).at(-1)?.body ?? '');

test('a list request sends its fields in their order, as plain text', async () => {
  await company.reply('dbtable', 'joblist', { body: { data: [{ id: 4 }], recordsFiltered: '1' } });
  const data = { 'data[search][value]': 'pump', ids: [3, 5], unset: null };
  const reply = await DbTableHelpers.fetchJson({ post: 'joblist', url: '/', length: '20', data });
  expect(reply).toMatchObject({ data: [{ id: 4 }], recordsFiltered: '1' });
  // The length of 20 replaces the default while the start stays 0, the list is joined with a
  // comma, and `unset` is left out because it is null.
  expect(await lastBody()).toBe(
    'post=joblist&type=dbtable&_ajax=true&data[start]=0&data[length]=20' +
      '&data[search][value]=pump&ids=3,5&sid=k1&_mobileShim=true&global=true',
  );
  expect(data).not.toHaveProperty('sid');

  // False is turned into undefined, which the form leaves out, so the field is missing rather than
  // sent as "false".
  await DbTableHelpers.fetchAsync({ post: 'joblist', global: false });
  expect(await lastBody()).not.toContain('global');
});

test('an action names its rows and tells its outcome to its callbacks', async () => {
  const told: string[] = [];
  const action = {
    post: 'crm_client_action',
    action: 'delete',
    ids: [9, 3],
    extraPayloadData: { reason: 'double' },
    errorMessage: 'Still in use',
    onSuccess: () => told.push('success'),
    // Written as a method because it reads the message from `this`; an arrow function would not
    // get the action object there.
    onError(this: { errorMessage?: string }, failure: unknown) {
      told.push(`${this.errorMessage}: ${(failure as { error?: string }).error ?? 'no answer'}`);
    },
    onFinally: () => told.push('end'),
  };
  await company.reply('dbtable', 'crm_client_action', { body: {} });
  await company.reply('dbtable', 'crm_client_action', { error: 'Locked' });
  await company.reply('dbtable', 'crm_client_action', { html: '<h1>Busy</h1>' });
  expect(await DbTableHelpers.actionAsync(action)).toBeDefined();
  // Each id is part of its field's name. Such names are no integer keys, so the order of the ids
  // is kept: 9 before 3.
  expect(await lastBody()).toContain('&action=delete&ids[9]=9&ids[3]=3&reason=double&');
  expect(await DbTableHelpers.actionAsync(action)).toMatchObject({ error: 'Locked' });
  // HTML can't be parsed as JSON, so there is no reply to return. The failure is the parsing
  // error, which has no `error` member, hence "no answer" below.
  expect(await DbTableHelpers.actionAsync(action)).toBeUndefined();
  expect(told).toEqual([
    'success',
    'end',
    'Still in use: Locked',
    'end',
    'Still in use: no answer',
    'end',
  ]);
});

test('a refused list request fails in the words of the server', async () => {
  await company.reply('dbtable', 'joblist', { error: 'No access to jobs' });
  await expect(DbTableHelpers.fetchJson({ post: 'joblist' })).rejects.toThrow('No access to jobs');
  const onSuccess = vi.fn();
  await company.reply('dbtable', 'joblist', { body: '{"data":[]}', cut: true });
  // Unlike `fetchJson`, this settles without throwing when the reply can't be read.
  await DbTableHelpers.fetch({ post: 'joblist', onSuccess });
  expect(onSuccess).not.toHaveBeenCalled();
});

test('nested filters become flat fields, and list texts lists', () => {
  const filters = {
    extra: { filters: [{ id: 1 }], order: [], searchContacts: true, note: null },
    search: { value: 'a' },
    status: [1, 2],
    page: 0,
  };
  // A nested list becomes JSON text, while one at the top stays a list. Null is dropped, but 0 is
  // a value and stays.
  expect(DbTableHelpers.convertJSON(filters)).toEqual({
    'extra[filters]': '[{"id":1}]',
    'extra[order]': '[]',
    'extra[searchContacts]': true,
    'search[value]': 'a',
    status: [1, 2],
    page: 0,
  });
  expect(DbTableHelpers.stringArrayToArray('[4,7]')).toEqual(['4', '7']);
  // A known reference is decoded even without its semicolon, as with "&copy"; "&x" is none and
  // stays.
  expect(DbTableHelpers.replaceHtmlEntities('<b>Fish &amp; Chips&#39;</b> &copy 5 &x')).toBe(
    "<b>Fish & Chips'</b> © 5 &x",
  );
});

test("the worker's credentials follow no redirection", async () => {
  const other = await sampleCompany();
  await company.reply('dbtable', 'joblist', { movedTo: other.address });
  await expect(DbTableHelpers.fetchAsync({ post: 'joblist' })).rejects.toThrow();
  // The rejection alone would not show that nothing was passed on, so the second company is asked
  // as well.
  expect(await other.requests()).toEqual([]);
});
