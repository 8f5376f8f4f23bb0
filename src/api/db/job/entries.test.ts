/*
 * Checks that a time entry keeps the session in which it was begun, and that a failed insert is
 * shown to the worker when the caller gives no error callback. Both tests share one database, and
 * the second drops two of its tables, so it has to stay last.
 */
import { afterAll, expect, test, vi } from 'vitest';
import { myNS } from '../../../namespace';
import { dialogs } from '../../../platform/dialogs';
import { freshDevice } from '../../../testing/device';
import { close, promiseExecuteQuery } from '../connection';
import { job } from '.';

freshDevice();
afterAll(close);

test('times belong to who was signed in when they were recorded', async () => {
  Object.assign(myNS.session, { companyID: 7, userID: 31 });
  const recorded = job.time.add.promise(40, 100, 160, 'drive', 'Arrived.', '', '', '', '', '', '');
  // Signs out before the insert is awaited: the entry must still carry company 7.
  Object.assign(myNS.session, { companyID: '', userID: '' });
  const id = await recorded;
  expect(await job.time.getTimes.promise(40)).toEqual([]);

  // The user stays empty, since `getTimes` asks for the company and the job alone.
  myNS.session.companyID = 7;
  expect(await job.time.getTimes.promise('40')).toEqual([
    { id, startTime: 100, endTime: 160, type: 'drive', note: 'Arrived.' },
  ]);
});

test('the worker hears of a time or status change that could not be kept', async () => {
  const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
  await promiseExecuteQuery('DROP TABLE "job_time"');
  await promiseExecuteQuery('DROP TABLE "job_history"');
  const success = vi.fn();
  job.time.add.query(40, 100, 160, 'job', '', '', '', '', '', '', '', success);
  job.addHistory.query(40, 3, '', '', '', success);
  await vi.waitFor(() => expect(alert).toHaveBeenCalledTimes(2));
  expect(alert).toHaveBeenCalledWith('Database Error: no such table: job_history');
  expect(success).not.toHaveBeenCalled();
});
