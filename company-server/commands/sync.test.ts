/*
 * Runs the sync commands against sample data held in memory, without a server. Each test asks
 * once, changes the company through `save` or `remove`, and asks again to see what a device would
 * be told.
 */
import { expect, test } from 'vitest';
import { remove, save } from '../entries.ts';
import { sampleData } from '../sample/index.ts';
import type { Fields, SampleCompany } from '../types.ts';
import { sync } from './sync.ts';

/**
 * Only the data and an address are filled in, so a command that needs more of the company can't be
 * tested with this.
 */
const open = (): SampleCompany => ({ data: sampleData(false), address: '' }) as SampleCompany;

/**
 * Asks as "sam" unless the fields name another user.
 */
const ask = (company: SampleCompany, post: string, fields: Fields): Fields =>
  sync[post]?.({ username: 'sam', ...fields }, company) as Fields;

test('a device that is up to date hears only of what changed, came or went', () => {
  const company = open();
  const all = ask(company, 'jobV9', { ids: '{}' }).data as Record<string, Fields>;
  // This is what a device sends as `ids`: each job's id with the version it holds.
  const held = Object.fromEntries(
    Object.entries(all).map(([id, { dateModified }]) => [id, dateModified]),
  );
  expect(Object.keys(all)).toEqual(expect.arrayContaining(['2101', '2103']));
  expect(ask(company, 'jobV9', { ids: JSON.stringify(held) }).data).toEqual({});

  // Versions are compared for being equal, not newer, so even a date of 1 makes the job go out.
  save(company.data.jobs, 2101, { title: 'Leak', dateModified: 1 });
  // The job still exists but is no longer sam's, which his device must hear as a removal.
  save(company.data.jobs, 2103, { assignedTo: 32 });
  expect(ask(company, 'jobV9', { ids: JSON.stringify(held) }).data).toMatchObject({
    2101: { title: 'Leak', deleted: '0' },
    2103: { deleted: '1' },
  });
});

test('table rows come in pages under the name that the device uses, removed ones too', () => {
  const company = open();
  const rates = { id: '4120_Labour_Rates', time: '0' };
  const ids = (start: number): unknown[] => {
    // `end` works as a number of rows: starting at 3 with an end of 3 gives the remaining rows 4
    // and 5.
    const { content } = ask(company, 'tableContentV2', { ...rates, start, end: 3 });
    return (content as Fields[][]).flat().map(({ id }) => id);
  };
  expect(ask(company, 'tableCount', rates)).toEqual({ count: 5 });
  expect([ids(0), ids(3)]).toEqual([
    [1, 2, 3],
    [4, 5],
  ]);

  // A moment just before the removal, so that the removed contact is the only change since.
  const time = Math.floor(Date.now() / 1000) - 1;
  remove(company.data.contacts, 803);
  const contacts = { id: '4120_crm_client_contact', time, start: 0, end: 10 };
  expect(ask(company, 'tableContentV2', contacts)).toMatchObject({
    content: [[{ id: 803, deleted: 1 }]],
  });
});
