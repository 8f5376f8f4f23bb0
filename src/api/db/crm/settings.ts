import { recordIn } from '../../../core/values';
import { forSession } from '../../../records/session';
import { promiseOrCallbacks } from '../../base/callbacks';
import { transaction } from '../connection';
import { withReport } from '../error-report';
import { layouts } from '../layout/layouts';
import { appTable, createTable } from '../layout/table-layout';
import { ownCompanyID } from '../own-company';
import { replaceRows } from '../rows/change-rows';
import { namedColumns } from '../rows/named-columns';
import { fillColumns, type ServerRecord } from '../rows/server-records';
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

/** With what the company's invoices, quotes and expenses begin. */
export interface AccountsSettings {
  /** Phrases that count from today: "+14 Days". */
  defaultSalesDueDate: string;
  defaultQuoteExpiry: string;
  quoteTitle: string;
  quoteSummary: string;
  quoteTC: string;
  purchaseTerms: string;
  settings: {
    /** 0 no tax, 1 inclusive, 2 exclusive. */
    invoiceTaxType?: number | string;
    invoiceDefaultCurrency?: string;
    invoicePayAccount?: number | string;
  };
  variables: DetailVariable[];
}

const usual = {
  defaultSalesDueDate: '+14 Days',
  defaultQuoteExpiry: '+30 Days',
  quoteTitle: '',
  quoteSummary: '',
  quoteTC: '',
  purchaseTerms: '',
  settings: '{}',
  variables: '{}',
};
type Stored = typeof usual;

/** Before the company's first synchronisation, and whenever they can't be read, the usual ones. */
const load = forSession(async ({ companyID }): Promise<AccountsSettings> => {
  const [stored = usual] = await transaction(async (tx) => {
    await createTable(tx, tableNames.settings(), appTable(layouts.crm_settings));
    return tx.run<Stored>(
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
