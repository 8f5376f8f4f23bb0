import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { close } from '../../api/db/connection';
import { job } from '../../api/db/job';
import { updateEx } from '../../api/db/job/write-jobs';
import { myNS } from '../../namespace';
import { activePage } from '../../page-kit';
import { freshDevice } from '../../testing/device';
import { jobeditPage } from '.';

beforeAll(() => {
  freshDevice();
  Object.assign(myNS.session, { companyID: 7, userID: 31 });
});
afterAll(close);

const page = (): HTMLElement => activePage()?.element as HTMLElement;
const shown = (): Record<string, string> =>
  Object.fromEntries(
    [...page().querySelectorAll<HTMLElement>('.job-field:not([hidden])')].map((row) => [
      row.querySelector('dt')?.textContent ?? '',
      row.querySelector('dd')?.textContent ?? '',
    ]),
  );

test('a job that comes anew leaves alone what the worker has begun', async () => {
  await job.update.promise({ id: 40, assignedTo: 31, title: 'Tap', deleted: 0, downloaded: 1 });
  await jobeditPage.open((await job.load.promise(40)) || null);
  expect(shown()).toEqual({ 'Priority:': 'Low' });
  page().querySelector<HTMLElement>('.jobedit-startjob')?.click();
  const sessions = [...jobeditPage.driveSession];

  await updateEx(40, { description: 'Ring <b>twice</b>' });
  jobeditPage.OnJobSyncedCallback(new CustomEvent('', { detail: { id: '40' } }));
  await vi.waitFor(() => expect(shown()).toHaveProperty('Job Note:', 'Ring <b>twice</b>'));
  expect(jobeditPage.driveSession).toEqual(sessions);
  expect(page().querySelector('#jobedit_formlistparent')).toHaveProperty('hidden', false);
});
