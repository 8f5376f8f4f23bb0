import { myNS } from '../../../namespace';

const ofCompany = (name: string) => (): string => `${myNS.session.companyID}_crm_${name}`;

/** The names of the tables that hold clients and accounts: the signed-in company's own. */
export const tables = {
  client: ofCompany('client'),
  contact: ofCompany('client_contact'),
  location: ofCompany('client_location'),
  note: ofCompany('client_note'),
  invoiceItem: ofCompany('invoice_item'),
  invoiceAccount: ofCompany('invoice_account'),
  invoiceTax: ofCompany('invoice_tax'),
  settings: (): string => 'crm_settings',
};
