import type { Id } from '../../../core/values';
import { type Asks, documentEmail, family, pageNumber, type Row } from './command';
import { errorAlert } from './notices';

interface User {
  id: Id;
  name: string;
  userName: string;
}

/** A workflow register of the company, with the first entries of its first tab. */
export interface RegisterLayout {
  title: string;
  firstKey: Id;
  /** The tabs in their order. */
  statusList: Record<string, { id: Id; title: string }>;
  /** The columns' captions, and the type of each. */
  headers: Record<string, string>;
  hlistTypes: Record<string, Id>;
  entries: RegisterEntry[];
}

/** Beside these it has a value for each column. */
export interface RegisterEntry extends Row {
  id: Id;
  jobID: Id;
  /** The server's id of the submitted form; "0" when there is none. */
  sfID: Id;
}

interface LookupRows {
  item: unknown[];
  length: number;
}

/** A photo or a document that the company keeps with an asset or an accounts document. */
export interface ServerAttachment {
  id: Id;
  file: string;
  /** Its address, and that of a small picture. */
  serving: string;
  thumb?: string;
  name: string;
  description: string | false;
  flags?: Id;
}

const user = family('user');
const resource = family('resource');
const register = family('compliance').repeatable.quietly;

/** The company's users, documents, registers and the lookup tables that stay on the server. */
export const companyCommands = {
  userList: user
    .sent({ once: false, notice: errorAlert })
    .command('list', (query: string): Asks<{ list: User[] }> => ({ query })),
  /** The `guid` opens the support page for this user, once. */
  createUserAuthorisation: user
    .sent({ once: false, notice: errorAlert })
    .command('authorise', (): Asks<{ guid: string }> => ({})),
  resource: {
    edit: resource.repeatable.command('edit', (fields: { id: Id; name: string; desc: string }) => ({
      ...fields,
    })),
    delete: resource.repeatable.command('delete', (id: Id) => ({ id })),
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
    ): Asks<{ data: RegisterEntry[]; length: number }> => ({
      page: pageNumber(page),
      complianceID,
      searchType,
      searchValue,
    }),
  ),
  browseLookupList: family('db')
    .sent({ once: false, preloader: false, header: false })
    .promise(
      'searchV2',
      (table: string, options: Row): Asks<LookupRows> => ({ global: true, options, table }),
    ),
  /** What the row with this text in a column has for elements of a form, by their ids. */
  fetchLookupRow: family('request').repeatable.promise(
    'fetchV2',
    (
      table: string,
      key: string,
      header: Row,
      search: string,
    ): Asks<{ success?: Row; failed?: unknown }> => ({
      table,
      key,
      header,
      search,
      searchID: key,
    }),
  ),
};
