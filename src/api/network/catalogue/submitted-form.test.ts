/*
 * Opens a submitted form with and without its edit lock, and checks what happens when the lock is
 * granted, held by a colleague or can't be asked for. The lock comes before the form, so a refusal
 * must leave no load request behind.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { dialogs } from '../../../platform/dialogs';
import { sampleCompany, type TestCompany } from '../../../testing/company';
import { freshDevice } from '../../../testing/device';
import { getSubmittedFormPromise } from './submitted-form';

let company: TestCompany;

beforeEach(async () => {
  freshDevice();
  vi.spyOn(dialogs, 'alert').mockResolvedValue();
  company = await sampleCompany();
});

/**
 * The last argument asks for the lock; resources '0' lists no media.
 */
const loadToEdit = (): Promise<{ editingToken: string }> =>
  getSubmittedFormPromise(40021, '0', undefined, undefined, true);

test('a form that is opened for editing comes with the token of its edit lock', async () => {
  const lock = { hasLock: true, editingToken: 'edit-7' };
  await company.reply('form', 'requestFormHashWithLock', { body: lock });
  expect(await loadToEdit()).toMatchObject({ editingToken: 'edit-7', data: { formID: 513 } });
  expect(await getSubmittedFormPromise(40021)).toMatchObject({ editingToken: '' });
});

// Both sides of the plural: only more than 1 second takes the s.
test.each([
  [1, '1 second'],
  [5, '5 seconds'],
])('while a colleague has the lock for %i s the form stays closed', async (expireLeft, wait) => {
  const lock = { hasLock: false, userName: 'mia', expireLeft };
  await company.reply('form', 'requestFormHashWithLock', { body: lock });
  // Rejects with nothing, since the alert has already told the worker.
  await expect(loadToEdit()).rejects.toBeUndefined();
  expect(dialogs.alert).toHaveBeenLastCalledWith(
    `mia currently has edit control, please try again in ${wait}`,
  );
  expect(await company.requests('form', 'load')).toEqual([]);
});

// Here nobody has been told yet, so the failure must reach the caller with its message.
test("a lock that could not be asked for is the load's own failure", async () => {
  await company.reply('form', 'requestFormHashWithLock', { error: 'Closed for today.' });
  await expect(loadToEdit()).rejects.toMatchObject({ msg: 'Closed for today.' });
});
