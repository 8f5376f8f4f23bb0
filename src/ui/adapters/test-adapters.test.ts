/*
 * Checks the adapters of the test environment, which answer from memory instead of a server. Each
 * test loads its adapters by name through loadAdapter and follows records through create, update
 * and delete. The location and zone adapters keep their lists at module level, so changes outlive
 * a single loadAdapter call; the location test ends with a reset for that reason.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { loadAdapter, setEnvironment } from './adapter';
import type { Id } from './types';

beforeEach(() => setEnvironment('test'));
// Real timers come back here too, so that the sign-in test doesn't leave its fake clock behind
// when it fails.
afterEach(() => {
  setEnvironment('network');
  vi.useRealTimers();
});

const ids = (records: readonly ({ id?: Id } | undefined)[] = []): unknown[] =>
  records.map((record) => record?.id);

test('locations are found by their client, kept as given, and put back', async () => {
  const locations = await loadAdapter('location');
  // A second load sees the changes made through the first, as the list below shows.
  const sameLocations = await loadAdapter('location');
  expect(ids(await locations.list(1))).toEqual([1, 2]);
  // `list` compares client ids strictly, so '1' finds nothing, while `read` accepts the location's
  // id as text.
  expect(await locations.list('1')).toEqual([]);
  expect(await locations.read('1', 1)).toMatchObject({ id: 1, name: 'Location 1' });
  expect(await locations.read(3, 1)).toBeUndefined();

  // New ids are unix seconds. Two records made within the same second still differ, because the
  // second takes the next free number.
  const now = Math.floor(Date.now() / 1000);
  const made = [];
  for (const siteName of ['Depot', 'Yard']) made.push(await locations.create({ siteName }, 2));
  const [depot, yard] = ids(made) as number[];
  expect(depot).toBeGreaterThanOrEqual(now);
  expect(yard).toBeGreaterThan(depot as number);
  expect(ids(await sameLocations.list(2))).toEqual([3, depot, yard]);

  const changed = { id: 3, siteName: 'Mill' };
  // Location 3 belongs to client 2, so an update for client 1 returns the record but stores
  // nothing.
  expect(await locations.update(changed, 1)).toBe(changed);
  expect(await locations.read(3, 2)).toMatchObject({ name: 'Location 3' });
  // For the right client the stored record is replaced as a whole, so the clientID inside it moves
  // the location to client 1.
  await locations.update({ ...changed, clientID: 1 } as object, 2);
  // Client 7 owns neither location, yet both go: deletion looks at the ids alone.
  await locations.delete([1, 2], 7);
  expect(await locations.list(1)).toEqual([{ ...changed, clientID: 1 }]);

  expect(ids((await sameLocations.reset?.()) ?? [])).toEqual([1, 2, 3]);
  expect(ids(await locations.list(2))).toEqual([3]);
});

test('zones are found by their location; what is deleted stays away', async () => {
  const zones = await loadAdapter('zone');
  expect(ids(await zones.list())).toEqual([1, 2, 3, 4]);
  expect([ids(await zones.list(1)), ids(await zones.list('1'))]).toEqual([[1, 2, 3], []]);
  // The id 2 that is passed in gives way to a new one.
  const made = await zones.create({ id: 2, value: 'Attic' }, 2);
  expect(ids(await zones.list(2))).toEqual([4, made?.id]);
  // The replacement has no locationID, so the zone belongs to no location from here on.
  await zones.update({ id: 3, value: 'Study' }, 2);
  expect(await zones.read(3)).toEqual({ id: 3, value: 'Study' });
  await zones.delete([1, 4, made?.id as number]);
  expect(ids(await (await loadAdapter('zone')).list())).toEqual([2, 3]);
});

test('a sign-in takes a second', async () => {
  vi.useFakeTimers();
  const answered = vi.fn();
  const { login } = await loadAdapter('authentication');
  const credentials = { company: 'a', username: 'b', password: 'c' };
  login({ ...credentials, remember: true, autoSignOn: true }).then(answered);
  // The async form also lets promise callbacks run, so an answer that came too early would be
  // noticed.
  await vi.advanceTimersByTimeAsync(999);
  expect(answered).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1);
  expect(answered).toHaveBeenCalledWith(true);
});

test('an invoice fits together; settings are the same at every reading', async () => {
  const { invoice } = (await (await loadAdapter('invoice')).read(7)) || {};
  const { total, amountpaid, amountOwed, addresses, primaryAddressID } = invoice ?? {};
  expect(Number(total) - Number(amountpaid)).toBe(Number(amountOwed));
  expect(Object.keys(addresses as object)).toEqual([primaryAddressID]);

  const settings = await loadAdapter('appSettings');
  const read = await settings.read();
  // This writes to a copy, so the next reading still says false.
  read.general.useGPS = true;
  expect(await settings.update(read)).toBe(read);
  expect((await settings.read()).general.useGPS).toBe(false);
});

// The list of contacts resolves to undefined, whereas loading an adapter for tasks rejects with
// the name of the type.
test('some records have nothing behind them, and some no adapter', async () => {
  const { list } = (await loadAdapter('contact')) as { list(): Promise<unknown> };
  expect(await list()).toBeUndefined();
  await expect(loadAdapter('tasks')).rejects.toThrow('tasks');
});
