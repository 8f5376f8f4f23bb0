/*
 * Puts jobs into a test device's database as the server sends them, and reads them back through
 * the lists, the count, the lookup by lead and the closing of a job. Most steps write with `keep`
 * and read with `listed`, under the session of company 7 and worker 31. The tests share one
 * database, in which the job table is emptied before each of them.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { myNS } from '../../../namespace';
import { storeClientTables } from '../../../testing/client-tables';
import { freshDevice } from '../../../testing/device';
import { close, promiseExecuteQuery } from '../connection';
import { saved } from '../form/saved';
import { job } from '.';

freshDevice();
afterAll(close);

beforeEach(async () => {
  Object.assign(myNS.session, { companyID: 7, userID: 31 });
  await promiseExecuteQuery('DELETE FROM "job"');
});

/**
 * Jobs go to worker 31 unless `fields` says otherwise. `deleted` is sent as '0' because a record
 * that lacks it counts as removed.
 */
const keep = (id: number, fields: object = {}): Promise<unknown> =>
  job.update.promise({ id, assignedTo: 31, title: `Job ${id}`, ...fields, deleted: '0' });

const listed = async (clientID = 0): Promise<number[]> =>
  Object.values(await job.list.promise(clientID)).map(({ jobID }) => jobID);

test('a job from the server takes the place of the one before', async () => {
  await keep(40, { description: 'old' });
  const [idBefore] = Object.keys(await job.list.promise(0));
  // Both changes are lost with the next record, which sets `downloaded` back to 0.
  await job.updateEx(40, { downloaded: 1, description: 'changed here' });
  // Empty text and the number 0 give way to the defaults, so `forms` becomes '[]' and
  // `displayValueInApp` 1; the text '0' of job 41 stays 0. A `parentID` of '0' turns into the
  // job's own id.
  await keep(40, { displayValueInApp: 0, forms: '', parentID: '0', dueDate: 1_700_000_000 });
  await keep(41, { displayValueInApp: '0', parentID: 40, webForms: '{"513":513}' });

  const rows = await promiseExecuteQuery('SELECT * FROM "job" ORDER BY "jobID"');
  expect(rows).toMatchObject([
    { jobID: 40, parentID: 40, companyID: 7, forms: '[]', displayValueInApp: 1, downloaded: 0 },
    { jobID: 41, parentID: 40, companyID: 7, webForms: '{"513":513}', displayValueInApp: 0 },
  ]);
  expect(rows[0]).toMatchObject({ description: '', dueDate: '1700000000', syncd: 1, status: 0 });
  // The new row went in before the old one was deleted, so it can't have got the same `id`.
  expect(await job.list.promise(0)).not.toHaveProperty(String(idBefore));

  await job.update.promise({ id: 40, title: 'no word of deletion' });
  await job.update.promise({ id: 41, deleted: '1' });
  await job.update.promise({ id: 42, deleted: '1' });
  expect(await listed()).toEqual([]);
});

test('workers see their own jobs and those open to all, the soonest due first', async () => {
  await keep(50, { dueDate: 1_800_000_000, crmid: 3, dateModified: 9 });
  await keep(51, { dueDate: 1_700_000_000, assignedTo: -1 });
  await keep(52, { crmid: 3, downloaded: 1 });
  await keep(53, { assignedTo: 32, leadID: 8 });
  await keep(54, { companyID: 6 });

  // 52 has no due date and comes first; 53 is another worker's and 54 another company's.
  expect(await listed()).toEqual([52, 51, 50]);
  expect(await listed(3)).toEqual([52, 50]);
  expect(await job.ids.promise()).toEqual({ 50: 9, 51: 0, 52: 0 });
  expect(await job.getNonDownloadedItems()).toMatchObject([{ jobID: 51 }, { jobID: 50 }]);
  expect(await job.getNonDownloadedItems(1)).toMatchObject([{ jobID: 51, forms: '[]' }]);
  expect(await job.load.promise(53)).toMatchObject({ assignedTo: 32 });
  expect(await job.load.promise(54)).toBe(false);

  const [first] = Object.values(await job.list.promise(0));
  // Takes the row's `id`, not the `jobID`: job 52 goes to nobody and leaves the list.
  await job.updateAssigned.promise(first?.id ?? 0, 0);
  expect(await listed()).toEqual([51, 50]);
});

test('the main menu hears how many jobs there are', async () => {
  const heard = vi.fn();
  window.addEventListener('api.db.job.count', (event) => heard((event as CustomEvent).detail));
  await keep(60);
  await keep(61, { assignedTo: -1 });

  myNS.settings.showTaxiInAll = '1';
  expect(await job.count.promise()).toBe(2);
  // Now the query asks for worker 31 twice, and the open job 61 drops out.
  myNS.settings.showTaxiInAll = 0;
  expect(await job.count.promise()).toBe(1);
  myNS.session.userID = 99;
  expect(await job.count.promise()).toBe(0);
  expect(heard.mock.calls).toEqual([[{ count: 2 }], [{ count: 1 }], [{ count: 0 }]]);
});

test('a lead leads to its job', async () => {
  // Resolves with the job, or with the list of arguments that `error` got: empty when there is no
  // job, the exception when a list of forms can't be parsed.
  const find = (leadID: number): Promise<unknown> =>
    new Promise((resolve) => job.loadByLeadID.query(leadID, resolve, (...told) => resolve(told)));
  await keep(70, { leadID: 8, safetyForms: '{"512":512}' });
  // Empty text isn't JSON, yet has to read as no forms.
  await promiseExecuteQuery('UPDATE "job" SET "forms" = ?', ['']);

  expect(await find(8)).toMatchObject({ jobID: 70, forms: {}, safetyForms: { 512: 512 } });
  expect(await find(9)).toEqual([]);
  await job.updateEx(70, { forms: '{broken' });
  expect(await find(8)).toEqual([expect.any(SyntaxError)]);
});

test('names the client and the contact once the company keeps them', async () => {
  await keep(80, { crmid: 3, contactid: 5 });
  await keep(81);
  // Without the client tables the shorter query runs, which leaves `contactid` out.
  expect(await job.load.promise(80)).not.toHaveProperty('contactid');

  await storeClientTables({
    client: [{ id: 3, companyName: 'Acme' }],
    contact: [{ id: 5, name: 'Ann', cacheData: '[{}]' }],
  });
  const ann = { contactid: 5, name: 'Ann', cacheData: '[{}]', cachedata: '[{}]' };
  expect(await job.load.promise(80)).toMatchObject({ companyName: 'Acme', ...ann });
  expect(Object.values(await job.list.promise(0))).toMatchObject([
    { jobID: 80, companyName: 'Acme', ...ann },
    { jobID: 81, companyName: null, name: null },
  ]);
});

test('a closed job takes its saved forms along', async () => {
  await keep(90);
  const { insertID } = await saved.new.promise(null, 513, 1, 90);
  // Shows that the form is there; otherwise the rejection at the end would prove nothing.
  await saved.get.promise(insertID);
  await job.close.promise(90);
  expect(await listed()).toEqual([]);
  await expect(saved.get.promise(insertID)).rejects.toBe(false);
});
