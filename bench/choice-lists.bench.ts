import { db } from '../src/api/db';
import { myNS } from '../src/namespace';
import { openDatabase } from '../src/platform/database/open-database';
import { freshDevice } from '../src/testing/device';
import { row, time } from './row';

freshDevice();
myNS.session.companyID = 5;

const choices = Array.from({ length: 20_000 }, (_, index) => ({
  id: index + 1,
  companyID: 5,
  listID: -1,
  id1: (index % 4000) + 1,
  id2: 0,
  value: `Zone ${index}`,
  deleted: '0',
}));

const plain = await openDatabase('plain.db');
await plain.transaction(async (tx) => {
  await tx.run(
    'CREATE TABLE "choices" ("id" INTEGER PRIMARY KEY, "location" INTEGER, "zone" TEXT)',
  );
});

row({
  name: '20,000 choices of forms stored',
  unit: 'ms',
  measure: () => time(() => db.form.list.update(choices)),
  floor: {
    name: 'the same rows straight to SQLite',
    measure: () =>
      time(() =>
        plain.transaction((tx) =>
          tx.runEach(
            'REPLACE INTO "choices" VALUES (?, ?, ?)',
            choices.map(({ id, id1, value }) => [id, id1, value]),
          ),
        ),
      ),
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
