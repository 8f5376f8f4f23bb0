/*
 * Prepares a device with a worker's unsent work and offers two looks at it. `everything` reads the
 * rows from the database, so that a state can be compared with a later one; `copied` waits until
 * the second copies in the files have caught up.
 */
import { expect, vi } from 'vitest';
import { api } from '../api';
import { promiseExecuteQuery } from '../api/db/connection';
import { time } from '../api/db/job/time';
import { user } from '../api/db/user';
import { myNS, quillaven } from '../namespace';
import { copyOf } from './damage';
import { freshDevice } from './device';
import { saveForm } from './saved-forms';

/** What a worker would miss, as the database has it. */
export const everything = async (): Promise<unknown[]> =>
  Promise.all(
    [
      'SELECT * FROM "user_form"',
      'SELECT "jobID", "title" FROM "job"',
      'SELECT * FROM "job_time"',
      'SELECT "key", "value" FROM "config"',
    ].map((sql) => promiseExecuteQuery(sql)),
  );

/** Fills a new device with what a worker has on it in the middle of a day off line. */
export async function work(): Promise<unknown[]> {
  // Has to be first: it names a new storage, which must happen before the database is opened.
  freshDevice();
  // A shallow copy, so a function replaced on it leaves the imported `api` as it is.
  quillaven.api = { ...api } as typeof quillaven.api;
  Object.assign(myNS.session, { companyID: 4120, userID: 31 });
  await api.db.config.save.promise({ company: 'copperline', username: 'sam' });
  await user.save.promise(
    31,
    'copperline',
    'Copperline',
    4120,
    'sam',
    'spanner',
    '',
    '',
    'AU',
    '{}',
    '{}',
    1,
    1,
    1,
    10,
  );
  // IDs run from 1 to 200, titles from Job 0 to Job 199. The descriptions alone make 100,000
  // characters.
  const jobs = Array.from(
    { length: 200 },
    (_, id) => `(${id + 1}, 'Job ${id}', '${'x'.repeat(500)}')`,
  );
  // Put into a string, the array joins its rows with commas, just as `VALUES` needs them.
  await promiseExecuteQuery(`INSERT INTO "job" ("jobID", "title", "description") VALUES ${jobs}`);
  await time.add.promise(71, 100, 160, 'drive', 'On route.', '', '', '', '', '', '');
  await saveForm(513, { 'data.json': '{"a":1}' });
  await saveForm(513, { 'data.json': '{"a":2}' }, { toSubmit: 1, title: 'Waits' });
  return everything();
}

/** Settles once all of that has its second copy. */
export const copied = (): Promise<void> =>
  vi.waitFor(async () => {
    // Looks for what was written last to the table, since an earlier copy may hold only the first
    // form. `copyOf` rejects while there is no copy, and `waitFor` then tries again.
    expect(await copyOf('user_form')).toContain('Waits');
    expect(await copyOf('job_time')).toContain('On route.');
    expect(await copyOf('config')).toContain('copperline');
    expect(await copyOf('user')).toContain('copperline');
    // The title of the last of the 200 rows.
    expect(await copyOf('job')).toContain('Job 199');
  });
