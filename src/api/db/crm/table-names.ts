import { forSession } from '../../../records/session';
import { table } from '../table-structure';

const ofCompany = (name: string) =>
  forSession(({ companyID }): string => `${companyID}_crm_${name}`);

/** The names of the tables that hold clients and accounts: the signed-in company's own. */
export const tableNames = {
  client: ofCompany('client'),
  contact: ofCompany('client_contact'),
  location: ofCompany('client_location'),
  note: ofCompany('client_note'),
  invoiceItem: ofCompany('invoice_item'),
  invoiceAccount: ofCompany('invoice_account'),
  invoiceTax: ofCompany('invoice_tax'),
  settings: (): string => 'crm_settings',
};

/**
 * The name of the table that the device lacks to know the company's clients, if it lacks one. They
 * come with the first synchronisation, and some companies keep none.
 */
export async function missingClientTable(): Promise<string | undefined> {
  const names = [tableNames.client(), tableNames.contact()];
  const statements = await Promise.all(names.map((name) => table.exists.promise(name)));
  return names.find((_name, place) => !statements[place]);
}
