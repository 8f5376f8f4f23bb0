import type { Id } from '../../../core/values';
import { type Asks, documentEmail, family, pageNumber, type Row } from './command';
import { errorAlert, failureText } from './notices';

interface User {
  id: Id;
  name: string;
  userName: string;
}

/** A register of the company, with its first page. */
interface RegisterLayout {
  title: string;
  /** The tab that opens first. */
  firstKey: Id;
  hlistTypes: Row;
  statusList: Row;
  headers: Row;
  entries: Row[];
}

interface LookupRows {
  item: unknown[];
  length: number;
}

const user = family('user');
const resource = family('resource');
const register = family('compliance').quietly;

/** The company's users, documents, registers and the lookup tables that stay on the server. */
export const company = {
  userList: user
    .sent({ notice: errorAlert })
    .command('list', (query: string): Asks<{ list: User[] }> => ({ query })),
  /** The `guid` opens the support page for this user, once. */
  createUserAuthorisation: user
    .sent({ notice: (failure) => window.alert(failureText(failure)) })
    .command('authorise', (): Asks<{ guid: string }> => ({})),
  resource: {
    edit: resource.command('edit', (fields: { id: Id; name: string; desc: string }) => ({
      ...fields,
    })),
    delete: resource.command('delete', (id: Id) => ({ id })),
  },
  emailResource: resource.once.command('email', documentEmail),
  fetchComplianceLayout: register.command(
    'layout',
    (complianceID: Id): Asks<RegisterLayout> => ({ complianceID }),
  ),
  fetchCompliance: register.command(
    'list',
    (
      page: number,
      complianceID: Id,
      searchValue: string,
      searchType: Id,
    ): Asks<{ data: Row[]; length: number }> => ({
      page: pageNumber(page),
      complianceID,
      searchType,
      searchValue,
    }),
  ),
  browseLookupList: family('db')
    .sent({ preloader: false, header: false })
    .promise(
      'searchV2',
      (table: string, options: Row): Asks<LookupRows> => ({ global: true, options, table }),
    ),
  /** What the row with this text in a column has for elements of a form, by their ids. */
  fetchLookupRow: family('request').promise(
    'fetchV2',
    (
      table: string,
      key: string,
      header: Row,
      search: string,
    ): Asks<{ success?: Row; failed?: unknown }> => ({
      ...{ table, key, header, search },
      searchID: key,
    }),
  ),
};
