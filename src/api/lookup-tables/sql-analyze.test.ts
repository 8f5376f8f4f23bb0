/*
 * Compares the whole column map that sqlAnalyze reads from a statement: false without one, a
 * bracket inside the table's quoted name passed over, doubled quotes made single, and an empty
 * type for DATETIME.
 */
import { expect, test } from 'vitest';
import { sqlAnalyze } from './sql-analyze';

test.each<[string | undefined, ReturnType<typeof sqlAnalyze>]>([
  [undefined, false],
  ['', false],
  [
    `CREATE TABLE "12_Prices_(new)" ("id" INTEGER PRIMARY KEY AUTOINCREMENT, "Text" TEXT DEFAULT '', "Price, net" FLOAT DEFAULT(0), "a""b" text)`,
    { id: 'integer', Text: 'text', 'Price, net': 'float', 'a"b': 'text' },
  ],
  [
    'CREATE TABLE job_old (`jobID` INTEGER, title CHAR,\n extra, made DATETIME)',
    { jobID: 'integer', title: 'char', extra: '', made: '' },
  ],
])('reads the columns of %s', (statement, columns) => {
  expect(sqlAnalyze(statement)).toEqual(columns);
});
