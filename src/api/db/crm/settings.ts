import { recordIn } from '../../../core/values';
import { forSession } from '../../../records/session';
import { promiseOrCallbacks } from '../../base/callbacks';
import { transaction } from '../connection';
import { withReport } from '../error-report';
import { createTable, ownColumns } from '../layout/table-layout';
import type { StoredRow } from '../layout/tables';
import { ownCompanyID } from '../own-company';
import { replaceRows } from '../rows/change-rows';
import { namedColumns } from '../rows/named-columns';
import { emptyRow, fillColumns, type ServerRecord } from '../rows/server-records';
import { tableNames } from './table-names';
import { asStored } from './write-row';

/** A detail that the company keeps of its clients or contacts beside the usual ones. */
export interface DetailVariable {
  /** What it is a detail of: "client" and others. Without one it is a detail of clients. */
  area?: string;
  name: string;
  type: string;
  /** What it begins with. */
  value?: string;
  extra?: string;
}

type Row = StoredRow<'crm_settings'>;

/** With what the company's invoices, quotes and expenses begin. */
export interface AccountsSettings extends Omit<Row, 'id' | 'settings' | 'variables'> {
  /** Phrases that count from today: "+14 Days". */
  defaultSalesDueDate: string;
  defaultQuoteExpiry: string;
  settings: {
    /** 0 no tax, 1 inclusive, 2 exclusive. */
    invoiceTaxType?: number | string;
    invoiceDefaultCurrency?: string;
    invoicePayAccount?: number | string;
  };
  variables: DetailVariable[];
}

const { id: _, ...usual } = emptyRow('crm_settings', {
  defaultSalesDueDate: '+14 Days',
  defaultQuoteExpiry: '+30 Days',
  settings: '{}',
  variables: '{}',
});

/** Before the company's first synchronisation, and whenever they can't be read, the usual ones. */
const load = forSession(async ({ companyID }): Promise<AccountsSettings> => {
  const [stored = usual] = await transaction(async (tx) => {
    await createTable(tx, tableNames.settings(), ownColumns('crm_settings'));
    return tx.run<typeof usual>(
      `SELECT ${namedColumns(Object.keys(usual))} FROM ${tableNames.settings()} WHERE "id" = ?`,
      [companyID],
    );
  }).catch(() => []);
  return {
    ...stored,
    settings: recordIn(stored.settings),
    variables: Object.values(recordIn(stored.variables)),
  };
});

/** Takes the settings as the server sends them. */
const update = forSession((session, data: ServerRecord): Promise<void> => {
  const row = fillColumns(
    { id: ownCompanyID.for(session), ...usual },
    {
      ...data,
      id: data.companyID,
      settings: asStored(data.settings),
      variables: asStored(data.variables),
    },
  );
  return withReport(transaction((tx) => replaceRows(tx, tableNames.settings(), [row])));
});

export const settings = { load: promiseOrCallbacks(load), update };
