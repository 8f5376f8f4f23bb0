/*
 * Runs network calls against a test company whose answers can be replaced, and checks that a web
 * page in the place of a reply fails with `NO_REPLY` instead of passing for success. Each test
 * gets its own company, which is entered as the page's server before anything is sent.
 */
import { beforeEach, expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { showHook } from '../../testing/show-screen';
import { setEnvironment } from '../adapters/adapter';
import useUsers from '../adapters/hooks/useUsers';
import { hostPage } from '../host-page';
import { NO_REPLY } from './answers';
import { clientPortal } from './clientPortal';
import { fetchList } from './lists';
import { postResource } from './resource';
import * as zones from './zone';

let company: TestCompany;

beforeEach(async () => {
  company = await sampleCompany();
  // The server's address is read anew for every request, so setting it here is enough.
  hostPage.myNS = { config: { server: company.address }, session: {} };
  setEnvironment('network');
});

test.each<[string, type: string, post: string, ask: () => Promise<unknown>]>([
  ['a new record', 'crm/location', 'editZone', () => zones.create({ value: 'Attic' }, 4)],
  ['a deletion', 'dbtable', 'crm_client_location_zones_action', () => zones.del([7])],
  [
    'an invitation',
    'clientportal/invite',
    'create',
    () => clientPortal.create({ clientID: 4, contactIDs: [9] }),
  ],
  ['a document', '', 'edit', () => postResource({ post: 'edit' })],
  ['a list', 'dbtable', 'joblist', () => fetchList('joblist')],
])('the page of a Wi-Fi log-in is no reply to %s', async (_, type, post, ask) => {
  await company.reply(type, post, { html: '<!doctype html><form>Accept' });
  await expect(ask()).rejects.toThrow(NO_REPLY);
});

test('an empty answer is no failure', async () => {
  // An empty text is falsy, so `sendCommand` lets it through where it would refuse a page.
  await company.reply('crm/location', 'editZone', { html: '' });
  const zone = { id: 9, value: 'Attic' };
  expect(await zones.update(zone, 4)).toBe(zone);
});

test('nobody hears that a user was saved where such a page has answered', async () => {
  const { current } = await showHook(useUsers);
  await company.reply('', 'editDetails', { html: '<!doctype html><form>Accept' });
  await expect(current.update({ id: 12, name: 'New' })).rejects.toThrow(NO_REPLY);
  await expect.element(page.getByText(NO_REPLY)).toBeVisible();
  // `elements()` doesn't wait. The look comes after the error has appeared, since before that a
  // missing message of success would prove nothing.
  expect(page.getByText('Saved successfully').elements()).toEqual([]);
});
