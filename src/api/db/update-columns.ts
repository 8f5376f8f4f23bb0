import type { Transaction } from '../../platform/database/types';
import { quoteIdentifier } from './quote-identifier';
import type { Columns } from './server-records';

/**
 * Sets the given columns, and no others, on the rows that match: `{ downloaded: 1 }, { jobID: 7 }`.
 * A name that is no column of the table fails and changes nothing. No changes are no statement.
 */
export async function updateColumns(
  tx: Transaction,
  table: string,
  changes: Columns,
  match: Columns,
): Promise<void> {
  if (Object.keys(changes).length === 0) return;
  await tx.run(
    `UPDATE ${quoteIdentifier(table)} SET ${placeholders(changes).join(', ')}
     WHERE ${placeholders(match).join(' AND ')}`,
    [...Object.values(changes), ...Object.values(match)],
  );
}

const placeholders = (values: object): string[] =>
  Object.keys(values).map((name) => `${quoteIdentifier(name)} = ?`);
