/*
 * Times how long a lookup field in a form takes to find a typed text among 20,000 stored parts and
 * list the hits, beside the bare query for the same text. The rows are stored and the form is
 * shown once, ahead of the rounds, so a round only searches again. Both sides search the one table
 * that stored names.
 */
import { promiseExecuteQuery } from '../src/api/db/connection';
import { table } from '../src/api/db/table-structure';
import { lookupTables } from '../src/api/lookup-tables';
import { storeRows } from '../src/api/lookup-tables/row-download';
import { Searchable } from '../src/form/lookups/searchable';
import { myNS } from '../src/namespace';
import { freshDevice } from '../src/testing/device';
import { section, showForm, text } from '../src/testing/open-form';
import { row, time } from './row';

const ROWS = 20_000;

freshDevice();
myNS.session.companyID = 5;

const parts = Array.from({ length: ROWS }, (_none, index) => {
  const part = {
    id: index + 1,
    code: `P${index}`,
    name: `Ball valve ${index} mm`,
    price: index / 4,
  };
  return { ...part, deleted: 0, __data: JSON.stringify(part) };
});
const stored = lookupTables.__getName('Parts');
await table.create.promise(
  stored,
  ['code', 'name', 'price', '__data'].map((name) => ({ name })),
);
await storeRows(stored, parts);

const part = text('Part', {
  lookupTable: 'Parts',
  lookupDisplay: { main: 'name', items: { 1: { name: 'Price', dbcol: 'price' } } },
});
const page = await showForm([section([part])]);
const input = page.querySelector(`#formText_${part.id}_0`) as HTMLInputElement;

/** Every row has to be looked at to find the few that hold it. */
const TYPED = 'valve 1999';

row({
  name: `A text looked up in ${ROWS.toLocaleString('en')} rows and listed`,
  unit: 'ms',
  measure: () =>
    time(async () => {
      await Searchable.factory(input).search(TYPED);
      const { length } = document.querySelectorAll('.lookup-li');
      // Of the numbers 0 to 19999, the text fits 1999 and 19990 to 19999: 1 + 10 = 11. Another
      // ROWS or TYPED needs another number here.
      if (length !== 11) throw new Error(`Not ${length} rows`);
    }),
  floor: {
    name: 'the bare query',
    // The leading % leaves no index to use, and 11 hits stay below the limit of 50.
    measure: () =>
      time(() =>
        promiseExecuteQuery(`SELECT "__data" FROM "${stored}" WHERE "__data" LIKE ? LIMIT 50`, [
          `%${TYPED}%`,
        ]),
      ),
  },
});
