/*
 * Damages a prepared database in one way after another and checks that the worker's work comes
 * back. The snapshot and the kept files are made once, with the connection closed before the files
 * are taken. Each test then starts from those files put back, so damage done in one doesn't reach
 * the next.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { myNS } from '../../namespace';
import { dialogs } from '../../platform/dialogs';
import { damage } from '../../testing/damage';
import { copied, everything, work } from '../../testing/day-off-line';
import { keepFiles } from '../../testing/device';
import { close } from './connection';
import { destroy } from './layout/destroy';
import { rebuild } from './layout/rebuild';
import { user } from './user';

const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
let before: unknown[];
let putBack: () => Promise<void>;

beforeAll(async () => {
  before = await work();
  await copied();
  await close();
  putBack = await keepFiles();
});
beforeEach(async () => {
  alert.mockClear();
  Object.assign(myNS.session, { companyID: 4120, userID: 31 });
  // The worker of the test before may hold its files a moment longer.
  await vi.waitFor(putBack);
});
afterEach(close);

test.for(Object.entries(damage))(
  'a worker finds all their own work after damage to the database: %s',
  async ([, spoil]) => {
    await vi.waitFor(() => spoil());
    expect(await everything()).toEqual(before);
    expect(await user.load.promise('copperline', 'sam', 'spanner')).toMatchObject({ userID: 31 });
    // And at the next start.
    await close();
    expect(await everything()).toEqual(before);
    // The mock is cleared before each test, so this covers both starts together: one alert at the
    // most, none on the second if the first gave one.
    expect(alert.mock.calls.length).toBeLessThan(2);
  },
);

test.for([
  ['Rebuild Database', rebuild],
  ['Clear & Resync', destroy],
] as const)('%s helps when the database is damaged', async ([, tool]) => {
  await vi.waitFor(damage.otherPages);
  await tool.promise();
  // The comparison stops after the first three parts, so a difference in later ones passes.
  expect((await everything()).slice(0, 3)).toEqual(before.slice(0, 3));
  await rebuild.promise();
});
