/*
 * Times a page of 5,200 lookup rows being stored and fetched again, beside the same rows sent
 * straight to SQLite in a worker. The table is created once, and each round empties it before
 * filling it.
 */
import { promiseExecuteQuery } from '../src/api/db/connection';
import { table } from '../src/api/db/table-structure';
import { lookupTables } from '../src/api/lookup-tables';
import { storeRows } from '../src/api/lookup-tables/row-download';
import { myNS } from '../src/namespace';
import { freshDevice } from '../src/testing/device';
import { storeAndReadPlainly } from './plain-sqlite';
import { row, time } from './row';

freshDevice();
myNS.session.companyID = 5;

/** As many as the server sends at a time. */
const PAGE = 5200;

const parts = Array.from({ length: PAGE }, (_, index) => {
  const part = {
    id: index + 1,
    code: `P${index}`,
    name: `Ball valve ${index} mm`,
    price: index / 4,
  };
  const common = { companyID: 5, formID: 0, sfID: 0, dateCreated: 1, dateModified: 1 };
  return { ...common, ...part, __data: JSON.stringify(part) };
});

/**
 * storeRows gets the rows with a deleted mark; the plain side goes without, as it makes a column
 * of each key it finds.
 */
const sent = parts.map((part) => ({ ...part, deleted: 0 }));

const stored = lookupTables.__getName('Parts');
await table.create.promise(
  stored,
  ['code', 'name', 'price', '__data'].map((name) => ({ name })),
);

row({
  name: 'A page of 5,200 lookup rows stored and read',
  unit: 'ms',
  measure: async () => {
    // Emptied before the clock starts, so that a round neither times the clearing nor meets the
    // rows of the last one.
    await promiseExecuteQuery(`DELETE FROM "${stored}"`);
    return time(async () => {
      await storeRows(stored, sent);
      await lookupTables.fetch('Parts', {});
    });
  },
  floor: {
    name: 'the same rows straight on SQLite',
    measure: () => storeAndReadPlainly({ table: 'parts', rows: parts }),
  },
});
