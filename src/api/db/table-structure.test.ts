import { afterAll, beforeAll, expect, test } from 'vitest';
import { myNS } from '../../namespace';
import { freshDevice } from '../../testing/device';
import { close, promiseExecuteQuery } from './connection';
import { tableDescriptions } from './table-descriptions';
import { table } from './table-structure';

beforeAll(freshDevice);
afterAll(close);

const columnsOf = async (name: string): Promise<unknown[]> => {
  const rows = await promiseExecuteQuery('SELECT "name" FROM pragma_table_info(?)', [name]);
  return rows.map((column) => column.name);
};

const shared = ['id', 'companyID', 'formID', 'sfID', 'dateCreated', 'dateModified'];

test('a lookup table has the shared columns once, and grows with its rows kept', async () => {
  const name = '12_Price "List"';
  const columns = [{ name: 'companyid', type: '1' }, { name: 'Title' }, { name: 'net', type: 2 }];
  await table.create.promise(name, columns);
  expect(await columnsOf(name)).toEqual([...shared, 'Title', 'net']);

  await promiseExecuteQuery(
    `INSERT INTO "12_Price ""List""" ("id", "sfID", "Title", "net") VALUES (7, 3, 'Tap', 'on request')`,
  );
  await table.update.promise(name, { 0: { name: 'net', type: 2 }, 1: { name: 'code' } });
  expect(await promiseExecuteQuery('SELECT * FROM "12_Price ""List"""')).toEqual([
    {
      id: 7,
      companyID: 0,
      formID: 0,
      sfID: 3,
      dateCreated: 0,
      dateModified: 0,
      net: 'on request',
      code: '',
    },
  ]);

  const asked = '12_PRICE "list"';
  const lookUp = (): Promise<unknown> =>
    new Promise((answer) => {
      table.exists.query(asked, (...found) => answer(found), answer);
    });
  const statement = await table.exists.promise(name);
  expect(statement).toMatch(/^CREATE TABLE "12_Price/);
  expect(await lookUp()).toEqual([statement, asked]);
  await table.drop.promise(name);
  await table.drop.promise(name);
  expect(await lookUp()).toBe(asked);
});

test('a layout update converts what has another type now; one that fails changes nothing', async () => {
  await promiseExecuteQuery('CREATE TABLE "stock" (id INTEGER,title CHAR,count TEXT,size INTEGER)');
  await promiseExecuteQuery(`INSERT INTO "stock" VALUES (3, 'Taps', '42', 5)`);
  await table.updateEx.promise('stock', [
    { name: 'title' },
    { name: 'Count', type: 1 },
    { name: 'size' },
  ]);
  const rows = [{ id: 3, title: 'Taps', Count: 42, size: '5' }];
  expect(await promiseExecuteQuery('SELECT * FROM "stock"')).toEqual(rows);

  // The id alone is not worth the values of all other columns.
  await promiseExecuteQuery('CREATE TABLE "list" (id, x)');
  await promiseExecuteQuery(`INSERT INTO "list" VALUES (1, 'kept')`);
  await expect(table.updateEx.promise('list', [{ name: 'y' }])).rejects.toThrow('"list"');
  expect(await promiseExecuteQuery('SELECT * FROM "list"')).toEqual([{ id: 1, x: 'kept' }]);
});

test('the registry knows the lookup tables of each company', async () => {
  myNS.session.companyID = 12;
  await tableDescriptions.write({
    id: 5,
    name: 'Prices',
    schema: '{"0":{"name":"net","type":2}}',
    type: 1,
  });
  await tableDescriptions.write({ id: 6, name: 'Sites', schema: 'unreadable', type: '9' });
  await tableDescriptions.write({ id: 7, companyID: 13, name: 'Prices', schema: '[]', type: 1 });

  const prices = { id: 5, name: 'Prices', schema: { 0: { name: 'net', type: 2 } }, type: 1 };
  expect(await tableDescriptions.read({ name: 'Prices' })).toEqual([prices]);
  expect(await tableDescriptions.read({ id: 5 })).toEqual(prices);
  expect(await tableDescriptions.read({ id: 7 })).toBe(false);
  await tableDescriptions.delete(5);
  expect(await tableDescriptions.read()).toEqual([{ id: 6, name: 'Sites', schema: {}, type: 9 }]);
});
