import type { Id } from '../../../core/values';
import { forSession } from '../../../records/session';
import { promiseOrCallbacks } from '../../base/callbacks';
import { promiseExecuteQuery, transaction } from '../connection';
import { transactionError, withReport } from '../error-report';
import { columnNames, type StoredRow } from '../layout/tables';
import { sessionProcedure } from '../operation';
import { type ColumnValues, insertRows, updateColumns } from '../rows/change-rows';
import { tableIntake } from '../rows/intake';
import { keyById } from '../rows/key-by-id';
import { namedColumns } from '../rows/named-columns';

/** A form that the company has designed. Its definition is a file of its own. */
interface CatalogueForm extends StoredRow<'form'> {
  /** 1: to be filled before the other forms of a job. */
  safetyFirst: number;
  /** 1: once submitted, it opens anew. */
  kiosk: number;
  /** 1 once the definition is on the device. */
  downloaded: number;
}

export type ListedForm = Omit<CatalogueForm, 'companyID' | 'dateModified'>;

/** When each of the company's forms was last changed, whoever may open it. */
export const ids = sessionProcedure(async ({ companyID }): Promise<Record<string, number>> => {
  const rows = await promiseExecuteQuery<CatalogueForm>(
    'SELECT "id", "dateModified" FROM "form" WHERE "companyID" = ?',
    [companyID],
  );
  return Object.fromEntries(rows.map(({ id, dateModified }) => [id, dateModified]));
});

const ownForms = `"companyID" = ? AND "id" IN (SELECT "formID" FROM "form_access" WHERE "userID" = ?)`;

const listed = namedColumns(columnNames('form', ['companyID', 'dateModified']));

/** The forms that the worker may open, by title. */
export const getList = sessionProcedure(
  async ({ companyID, userID }): Promise<Record<string, ListedForm>> => {
    return keyById(
      await promiseExecuteQuery<ListedForm>(
        `SELECT ${listed} FROM "form" WHERE ${ownForms} ORDER BY lower("title")`,
        [companyID, userID],
      ),
    );
  },
);

/** One form, or false when the worker may not open it or it can't be read. */
export const get = {
  promise: forSession(async ({ companyID, userID }, formID: Id): Promise<CatalogueForm | false> => {
    const rows = await promiseExecuteQuery<CatalogueForm>(
      `SELECT * FROM "form" WHERE ${ownForms} AND "id" = ?`,
      [companyID, userID, formID],
    ).catch(() => []);
    return rows[0] ?? false;
  }),
};

/** A form that the server sends anew counts as not downloaded. */
const write = tableIntake('form', { version: 0 });

/** Sets single columns. */
async function change(formID: Id, changes: ColumnValues): Promise<ColumnValues> {
  await transaction((tx) => updateColumns(tx, 'form', changes, { id: formID }));
  return changes;
}

export const update = { ...write, entry: promiseOrCallbacks(change, transactionError) };

export const access = {
  /** Takes the ids of all forms that the worker may open, as the keys of a record. */
  update: forSession(
    ({ userID }, groups: object): Promise<void> =>
      withReport(
        transaction(async (tx) => {
          await tx.run('DELETE FROM "form_access" WHERE "userID" = ?', [userID]);
          const rows = Object.keys(groups).map((formID) => ({ formID, userID }));
          await insertRows(tx, 'form_access', rows);
        }),
      ),
  ),
};
