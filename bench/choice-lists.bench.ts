/*
 * Stores 20,000 choices, all of company 5 and list -1, and generates that list from them, beside
 * the same rows written and read without the app. The second row asks for one location's part, so
 * it needs the choices that the first row puts into the database.
 */
import { db } from '../src/api/db';
import { myNS } from '../src/namespace';
import { freshDevice } from '../src/testing/device';
import { storeAndReadPlainly } from './plain-sqlite';
import { row, time } from './row';

freshDevice();
myNS.session.companyID = 5;

/**
 * id1 runs from 1 to 4000 and starts over, so each value has five choices. Location 42 gets those
 * at indexes 41, 4041, 8041, 12041 and 16041.
 */
const choices = Array.from({ length: 20_000 }, (_, index) => ({
  id: index + 1,
  companyID: 5,
  listID: -1,
  id1: (index % 4000) + 1,
  id2: 0,
  value: `Zone ${index}`,
  deleted: '0',
}));

row({
  name: '20,000 choices of forms stored and read',
  unit: 'ms',
  measure: () =>
    time(async () => {
      await db.form.list.update(choices);
      await db.form.list.generate(-1);
    }),
  floor: {
    name: 'the same rows straight on SQLite',
    measure: () => storeAndReadPlainly({ table: 'choices', rows: choices }),
  },
});

row({
  name: "A location's zones among 20,000 choices",
  unit: 'ms',
  measure: () => time(() => db.form.list.generate(-1, 42)),
  floor: {
    name: 'a query that finds nothing',
    measure: () => time(() => db.promiseExecuteQuery('SELECT 1 WHERE 0')),
  },
});
