import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { myNS, quillaven } from '../../namespace';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { api } from '..';
import { downloader } from '../background/downloader';
import { close } from '../db/connection';

let company: TestCompany;

beforeAll(() => {
  freshDevice();
  Object.assign(myNS.session, { companyID: 4120, userID: 31 });
  Object.assign(quillaven, { api, downloader });
});
beforeEach(async () => {
  company = await sampleCompany();
});
afterAll(close);

test.each([
  { type: 'jobs', post: 'jobV9', body: { data: null } },
  { type: 'jobs', post: 'jobV9', body: {} },
  { type: 'leadStatus', post: 'leadStatus', body: { data: null, pipelines: null } },
  { type: 'resource_cat', post: 'resourceCategory', body: { resource: null, resourceCat: null } },
] as const)('a reply about $type with $body has nothing new', async ({ type, post, body }) => {
  await company.reply('sync', post, { body: { ...body, syncTime: 70 } });
  const run = await api.sync.perform([type, 'jobType']);
  expect([await run?.brings(type), await run?.brings('jobType')]).toEqual([true, true]);
  expect((await api.timestamp.get())[type]).toBe(70);
});

test('what a proxy has turned away is still to come', async () => {
  const html = '<html><h1>502 Bad Gateway</h1></html>';
  await company.reply('sync', 'formV8', { status: 502, html });
  const run = await api.sync.perform(['forms', 'jobType']);
  expect([await run?.brings('forms'), await run?.brings('jobType')]).toEqual([false, true]);
  expect(api.sync.isInterrupted).toBe(true);
});
