/*
 * Runs the form catalogue and its choice lists against a real database on a fresh device, with the
 * session set to company 5 and worker 31. The tests share that database and run in order: the
 * second changes form 10, which the first one stored. Grants are kept apart from the forms, so a
 * form has to be both sent and granted before it can be read.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { myNS } from '../../../namespace';
import { dialogs } from '../../../platform/dialogs';
import { freshDevice } from '../../../testing/device';
import { close } from '../connection';
import { form } from '.';

beforeAll(async () => {
  freshDevice();
  Object.assign(myNS.session, { companyID: 5, userID: 31 });
});
afterAll(close);

/**
 * The record is spread last and can override the mark. Without the mark a form is removed, as the
 * last step of the next test shows by calling the update directly.
 */
const send = (record: Record<string, unknown>) => form.update.promise({ deleted: '0', ...record });

test('lists the forms that the worker may open, by title in any letter case', async () => {
  await send({ id: 10, title: 'cherry', version: '4', dateModified: 1700, downloaded: 0 });
  await send({ id: 2, title: 'apple', dateModified: 1800 });
  await send({ id: 33, title: 'Banana' });
  await send({ id: 4, title: 'not granted' });
  await send({ id: 6, title: 'of another company', companyID: 9 });
  await form.access.update({ 10: 1, 2: 1, 33: 1, 6: 1 });

  const titles = async () => Object.values(await form.getList.promise()).map(({ title }) => title);
  // Ordering by the bare title would put "Banana" first, as capitals sort before small letters.
  expect(await titles()).toEqual(['apple', 'Banana', 'cherry']);
  expect(await form.get.promise('10')).toMatchObject({ companyID: 5, version: '4', downloaded: 0 });
  // Form 4 has no grant; form 6 has one but belongs to company 9.
  expect([await form.get.promise(4), await form.get.promise(6)]).toEqual([false, false]);
  expect(await form.ids.promise()).toEqual({ 2: 1800, 4: 0, 10: 1700, 33: 0 });

  await form.access.update([]);
  expect(await titles()).toEqual([]);
});

test('a form sent anew waits for its download, one without word of deletion goes', async () => {
  // The first test ended by taking all grants away, and without this one form 10 would read as
  // false.
  await form.access.update({ 10: 1 });
  const changed = await new Promise((resolve) => form.update.entry(10, { downloaded: 1 }, resolve));
  expect(changed).toEqual({ downloaded: 1 });
  expect(await form.get.promise(10)).toMatchObject({ title: 'cherry', downloaded: 1 });
  await send({ id: 10, title: 'Cherries' });
  expect(await form.get.promise(10)).toMatchObject({ title: 'Cherries', downloaded: 0 });
  await form.update.promise({ id: 10, title: 'Cherries' });
  expect(await form.get.promise(10)).toBe(false);
});

test('choices are narrowed down by list and ids; the last word on an entry holds', async () => {
  const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
  const zone = { companyID: 5, listID: -1, id1: 42, id2: 0, deleted: 0 };
  await form.list.update([
    { ...zone, id: 1, value: 'Yard' },
    { ...zone, id: 2, value: 'Shed' },
    { ...zone, id: 3, value: 'Roof', id1: 43 },
    { ...zone, id: 4, value: 'Elsewhere', companyID: 9 },
    { ...zone, id: 2, value: 0 },
  ]);
  // Entry 2 came twice in one batch: "Shed" gives way to the later 0, which is read back as text.
  expect(await form.list.generate(-1, 42, 0)).toEqual([
    { id: 1, value: 'Yard' },
    { id: 2, value: '0' },
  ]);
  // An `id1` of 0 lets "Roof" with its 43 in as well, which makes three; company 9's entry stays
  // out.
  expect(await form.list.generate(-1, 0)).toHaveLength(3);
  expect(await form.list.generate(8)).toEqual([]);

  await form.list.update({
    a: { ...zone, id: 1, value: 'Back yard', deleted: '0' },
    b: { ...zone, id: 2, deleted: '1' },
  });
  expect(await form.list.generate('-1', '42')).toEqual([{ id: 1, value: 'Back yard' }]);

  // Entry 5 fails for want of a list, and the whole batch is undone with it, so the count below is
  // still one.
  const broken = form.list.update([{ id: 1 }, { ...zone, id: 5, listID: undefined }]);
  await expect(broken).rejects.toThrow('NOT NULL');
  expect(alert).toHaveBeenCalledExactlyOnceWith(expect.stringMatching(/^Database Error: NOT NULL/));
  expect(await form.list.generate(-1, 42)).toHaveLength(1);
});
