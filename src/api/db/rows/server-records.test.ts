/*
 * Writes server records into `lead_status` and reads them back, to pin down which values give way
 * to defaults, which records delete rows and what a partial update leaves alone. The second test
 * builds on row 33, which the first leaves behind.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { freshDevice } from '../../../testing/device';
import { close, promiseExecuteQuery, transaction } from '../connection';
import { updateColumns } from './change-rows';
import { keyById } from './key-by-id';
import { writeServerRecords } from './server-records';

beforeAll(freshDevice);
afterAll(close);

const statuses = async () =>
  keyById(
    await promiseExecuteQuery(
      'SELECT "id", "title", "percentage" FROM "lead_status" ORDER BY "title"',
    ),
  );

/**
 * The keys decide which columns are written; the values stand in for fields that are missing,
 * empty or 0.
 */
const defaults = { id: 'null', title: '', percentage: 5 };

test('records of the server replace whole rows, removed ones take theirs away', async () => {
  const write = (...records: Record<string, unknown>[]) =>
    transaction((tx) => writeServerRecords(tx, 'lead_status', defaults, records));

  await write(
    { id: 10, title: 'Won', percentage: '0', deleted: '0' },
    { id: 2, title: 'New', percentage: 0, deleted: 0 },
    { id: 33, title: 'Lost', percentage: 90, deleted: 0 },
  );
  // Compared as entries to check the order too: by title, not by id. Percentage '0' is a non-empty
  // string and is stored as 0, whereas the number 0 turns into the default 5.
  expect(Object.entries(await statuses())).toEqual([
    ['_33', { id: 33, title: 'Lost', percentage: 90 }],
    ['_2', { id: 2, title: 'New', percentage: 5 }],
    ['_10', { id: 10, title: 'Won', percentage: 0 }],
  ]);

  // Row 33 loses its old title and its 90, since rows are replaced whole. Record 10 lacks
  // `deleted` and so is removed; of the two records for id 2 the last one counts, a removal.
  const written = await write(
    { id: '33', deleted: '0' },
    { id: 10, title: 'no word of deletion' },
    { id: 2, title: 'first', deleted: 0 },
    { id: 2, deleted: '1' },
  );
  expect(written).toEqual([{ id: '33', title: '', percentage: 5 }]);
  expect(await statuses()).toEqual({ _33: { id: 33, title: '', percentage: 5 } });
});

test('an update sets the named columns alone, and none when one is unknown', async () => {
  const change = (changes: Record<string, string | number>) =>
    transaction((tx) => updateColumns(tx, 'lead_status', changes, { id: '33' }));

  await change({ title: 'Again' });
  await change({});
  // The quote in the name is doubled, so the whole text remains one unknown column name. The
  // statement fails as a unit and percentage keeps its 5.
  await expect(change({ percentage: 1, 'x" = 1 --': 2 })).rejects.toThrow('no such column');
  expect(await statuses()).toEqual({ _33: { id: 33, title: 'Again', percentage: 5 } });
});
