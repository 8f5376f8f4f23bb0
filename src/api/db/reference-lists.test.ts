/*
 * Feeds server records to the lead statuses, pipelines, workflows and job types, then checks what
 * their lists give back. All tests share one database and one session, of company 5 and worker 31,
 * and each keeps to tables of its own. The session must be set first, because the procedures take
 * the company from it when they are called.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { myNS } from '../../namespace';
import { freshDevice } from '../../testing/device';
import { compliance } from './compliance';
import { close } from './connection';
import { jobType } from './job-type';
import { lead } from './lead';

beforeAll(() => {
  freshDevice();
  Object.assign(myNS.session, { companyID: 5, userID: 31 });
});
afterAll(close);

test('lead statuses come by their chance of success', async () => {
  // Only two of the four are listed: 5 belongs to another company, and 6 doesn't say that it is
  // kept.
  for (const status of [
    { id: 4, title: 'Won', percentage: 100, pipelineID: 2, deleted: '0' },
    { id: 9, title: 'New', percentage: '0', pipelineID: 2, deleted: 0 },
    { id: 5, title: 'Theirs', companyID: 6, deleted: 0 },
    { id: 6, title: 'no word of deletion' },
  ]) {
    await lead.update.promise(status);
  }
  // Entries are compared because `toEqual` ignores the order of keys in an object. The underscore
  // matters too: plain numeric keys would be sorted by number, putting 4 before 9.
  expect(Object.entries(await lead.list.promise())).toEqual([
    ['_9', { id: 9, title: 'New', percentage: 0, pipelineID: 2 }],
    ['_4', { id: 4, title: 'Won', percentage: 100, pipelineID: 2 }],
  ]);
});

test('pipelines are replaced all together or not at all', async () => {
  // Company 6 gets a pipeline so that the last line can show that replacing those of company 5
  // leaves it alone.
  await lead.pipeline.update.promise([{ id: 8, title: 'Theirs' }], 6);
  await lead.pipeline.update.promise({
    a: { id: 3, title: 'Sales' },
    b: { id: 1, title: 'Tenders' },
  });
  // The old rows are deleted before the new ones go in. 'x' doesn't fit the integer key, so the
  // transaction fails, and both the deletion and pipeline 2 are undone.
  const refused = lead.pipeline.update.promise([
    { id: 2, title: 'Repairs' },
    { id: 'x', title: 'Not a pipeline' },
  ]);
  await expect(refused).rejects.toThrow('mismatch');
  expect(await lead.pipeline.list.promise()).toEqual({ 1: 'Tenders', 3: 'Sales' });
  expect(await lead.pipeline.update.promise({})).toBe(true);
  expect(await lead.pipeline.list.promise()).toEqual({});
  expect(await lead.pipeline.list.promise(6)).toEqual({ 8: 'Theirs' });
});

test('the main menu hears of workflows that came, not of those that went', async () => {
  const heard = vi.fn();
  window.addEventListener('workflows.listLoaded', (event) => heard((event as CustomEvent).detail));

  await compliance.update.promise({
    1: { id: 1, title: 'Incidents', userID: 31, icon: 'gi gi-fire', deleted: '0' },
    2: { id: 2, title: 'Old', userID: 31, deleted: '1' },
    3: { id: 3, title: 'Of nobody', deleted: '0' },
  });
  // Workflow 3 has no `userID`: it is announced, yet the list below, for worker 31, doesn't hold
  // it.
  expect(heard).toHaveBeenCalledExactlyOnceWith([
    { id: 1, title: 'Incidents' },
    { id: 3, title: 'Of nobody' },
  ]);
  expect(await compliance.list.promise()).toEqual({
    1: { id: 1, title: 'Incidents', icon: 'gi gi-fire' },
  });

  // A record with nothing but its id and the mark of deletion is enough to remove the row.
  await compliance.update.promise([{ id: 1, deleted: '1' }]);
  expect(await compliance.list.promise()).toEqual({});
  expect(heard).toHaveBeenCalledOnce();

  const register = (id: number, title: string): object => ({ id, title, userID: 31, deleted: '0' });
  await compliance.update.promise([register(5, 'Vans'), register(6, 'Ladders')] as never);
  await compliance.update.promise([register(5, 'Cars')] as never);
  // The second update brought only 5, but the event also names 6, which was stored before.
  expect(heard).toHaveBeenLastCalledWith([
    { id: 5, title: 'Cars' },
    { id: 6, title: 'Ladders' },
  ]);
});

test('a job type without lists and rules gets empty ones', async () => {
  // Columns missing from the record are filled by kind: '' for text, 0 for `priority`, and '{}'
  // where a JSON text is expected.
  await jobType.update.promise({ id: 12, name: 'Repair', duration: 3600, deleted: 0 });
  expect(await jobType.list.promise()).toEqual({
    _12: {
      id: 12,
      name: 'Repair',
      jobTitle: '',
      description: '',
      color: '',
      duration: 3600,
      priority: 0,
      forms: '{}',
      safetyRule: '{}',
      invoice: '{}',
      recurring: '{}',
    },
  });
});
