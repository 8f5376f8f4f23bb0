/*
 * Checks which adapter loadAdapter gives in each environment, and how the app's location adapter
 * turns rows of the device into locations. The environment and the objects on hostPage are shared
 * by the tests, so each sets what it needs and afterEach puts them back. A function with callbacks
 * for rows and for failure plays the device's store.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { type ClientLocationRow, hostPage } from '../host-page';
import { ENVIRONMENT_APP, loadAdapter, setEnvironment } from './adapter';

afterEach(() => {
  vi.useRealTimers();
  setEnvironment('network');
  hostPage.qlv = undefined;
  hostPage.quillaven = undefined;
});

test('the adapter that the page has registered comes first, in its environment only', async () => {
  const ofThePage = { readVersion: async () => '7' };
  hostPage.qlv = { adapters: { device: { app: ofThePage } } };
  expect(await loadAdapter('device')).not.toBe(ofThePage);
  setEnvironment(ENVIRONMENT_APP);
  expect(await loadAdapter('device')).toBe(ofThePage);
});

test('a record type without an adapter fails', async () => {
  setEnvironment(ENVIRONMENT_APP);
  await expect(loadAdapter('user')).rejects.toThrow('user');
  const contacts = (await loadAdapter('contact')) as { list(): Promise<unknown> };
  expect(await contacts.list()).toBeUndefined();
});

const row: ClientLocationRow = {
  id: 12,
  clientID: 7,
  siteName: 'Depot',
  address1: '3 Wharf Road',
  address2: '',
  city: 'Sydney',
  postcode: '2000',
  state: 'NSW',
  country: 'Australia',
  cachedata: '[{"value":"02 5550 1190"}]',
};

test("the app's client locations come from the device", async () => {
  setEnvironment(ENVIRONMENT_APP);
  // Three ways to have no list: text that isn't JSON, JSON that isn't a list, and no text. Each
  // row must still appear, with empty lists.
  const unreadable = ['torn', 'false', null].map((cachedata) => ({ ...row, cachedata }));
  const loadClientLocations = vi.fn((_id: unknown, done: (rows: ClientLocationRow[]) => void) =>
    done([row, ...unreadable]),
  );
  hostPage.quillaven = { api: { crm: { loadClientLocations } } };
  const locations = await (await loadAdapter('location')).list(7);
  expect(loadClientLocations.mock.calls[0]?.[0]).toBe(7);
  expect(locations).toMatchObject([
    { id: 12, clientId: 7, street1: '3 Wharf Road', custom: [{ value: '02 5550 1190' }] },
    ...unreadable.map(() => ({ custom: [], zones: [], resources: [] })),
  ]);
});

test('a store that can’t be read or never answers gives an empty list', async () => {
  setEnvironment(ENVIRONMENT_APP);
  const crm = {
    loadClientLocations: (_id: unknown, _done: unknown, failed: () => void) => failed(),
  };
  hostPage.quillaven = { api: { crm } };
  const adapter = await loadAdapter('location');
  expect(await adapter.list(7)).toEqual([]);

  crm.loadClientLocations = () => {};
  // The clock has to be replaced before list() starts, so that the time limit it sets runs on the
  // fake one.
  vi.useFakeTimers();
  // Not awaited yet: the store stays silent, so this settles only once the timers have run.
  const locations = adapter.list(7);
  await vi.runAllTimersAsync();
  expect(await locations).toEqual([]);
});
