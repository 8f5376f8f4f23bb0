/*
 * Answers commands about the company itself: its users, stored documents, lookup tables, server
 * flags and compliance registers. The handlers read and change the lists in `company.data`
 * directly, and reply with a plain object, or with nothing after a mere change. Lookups and
 * registers both narrow their rows first and cut them afterwards, so limits and pages count
 * matching rows.
 */
import { withRecord } from '../company-tables.ts';
import { type Entry, find, now, remove, save, search } from '../entries.ts';
import { ADMINISTRATOR } from '../sample/users.ts';
import type { Command, Family, SampleCompany } from '../types.ts';
import { workerOf } from '../worker.ts';

const resetPassword: Command = (fields, company) => {
  const user = workerOf(fields, company);
  // The prompts are replaced by a new object instead of being written to, so anything else that
  // holds the old object keeps its values. `login` spreads these prompts into its reply.
  user.password = String(fields.pw);
  user.prompts = { ...user.prompts, reset_password: 0 };
};

/** An asset's documents don't stand among the company's. */
const attachmentsWith = (id: unknown, data: SampleCompany['data']): Entry[] =>
  find(data.attachments, id) ? data.attachments : data.documentFiles;

/**
 * The lists are read through `Object.values`, so an object with numbered keys works as well as an
 * array.
 */
interface LookupOptions {
  where?: { type: string; field: string; value: string[] }[];
  group?: string[];
  limit?: string[];
}

/** Answers the lookup field's query, for tables whose rows stay on the server. */
const searchLookup: Command = ({ table, options }, { data }) => {
  const { where, group, limit } = (options ?? {}) as LookupOptions;
  const meets = (row: Entry): boolean =>
    Object.values(where ?? {}).every(({ type, field, value }) => {
      // Both sides are compared as lower-case text, so a stored number 12 meets a wanted '12'.
      const stored = String(row[field]).toLowerCase();
      const wanted = Object.values(value).map((text) => text.toLowerCase());
      // With 'equals' one of the values has to be the whole text; with another type all of them
      // have to occur in it. For 'Copper Pipe', the values 'pipe' and 'cop' pass the second test
      // but fail the first. An empty list of values lets no row through under 'equals' and lets
      // all through otherwise.
      return type === 'equals'
        ? wanted.includes(stored)
        : wanted.every((text) => stored.includes(text));
    });
  const rows = (data.lookupTables[String(table)]?.rows ?? []).map(withRecord).filter(meets);
  // Just the first group column counts. With it the answer holds the distinct values of that
  // column, in the order they first appear, instead of whole rows.
  const column = Object.values(group ?? {})[0];
  const found = column ? [...new Set(rows.map((row) => row[column]))] : rows;
  // Without a limit the slice runs to the full length. A limit of '0' is kept by `??` and gives an
  // empty list. The length in the reply is counted after this cut.
  const item = found.slice(0, Number(Object.values(limit ?? {})[0] ?? found.length));
  return { item, length: item.length };
};

/** One page of what stands under a tab. */
const entriesOf = (
  register: Entry | undefined,
  tab: unknown,
  text: unknown = '',
  page: unknown = 0,
): Entry[] => {
  // An unknown register, or one without entries, gives an empty page instead of an error.
  const entries = (register?.entries ?? []) as Entry[];
  return search(
    entries.filter(({ status }) => status === tab),
    text,
    page,
  );
};

/** What the company's server has switched on. The interval is in seconds. */
const switchedOn: Record<string, unknown> = {
  MULTI_SESSION_PREVENTION: 1,
  MULTI_SESSION_PREVENTION_DEBOUNCE: 60,
};

/**
 * Takes one name or a list of names. A name that isn't in `switchedOn` answers false, so the app
 * gets a value for whatever it asks.
 */
const environmentFlags: Command = ({ flag }) =>
  Object.fromEntries([flag].flat().map((name) => [name, switchedOn[String(name)] ?? false]));

export const companyFamilies: Record<string, Family> = {
  user: {
    list: ({ query }, { data }) => {
      const words = String(query ?? '').toLowerCase();
      // Users are reduced to three fields before the filter, so the search sees just the name and
      // the user name. An empty query keeps everyone, as any text contains the empty text.
      const list = data.users
        .map(({ id, name, username }) => ({ id, name, userName: username }))
        .filter(({ name, userName }) => `${name} ${userName}`.toLowerCase().includes(words));
      return { list };
    },
    authorise: () => ({ guid: crypto.randomUUID() }),
    whoAmI: (_fields, { data: { company } }) => ({
      company: { id: company.id, name: company.name, defaultAreaCode: '+61', customVariables: [] },
    }),
    reset: resetPassword,
  },
  dbtable: {
    user_permissions: (fields, company) => ({
      data: { userUserCreate: workerOf(fields, company).flags === ADMINISTRATOR },
    }),
  },
  system: { environmentFlag: environmentFlags, metric: () => ({}) },
  resource: {
    edit: ({ id, name, desc }, { data }) => {
      save(attachmentsWith(id, data), id, { name, description: desc, dateModified: now() });
    },
    delete: ({ id }, { data }) => remove(attachmentsWith(id, data), id),
    email: () => ({}),
  },
  compliance: {
    // The page of the register's first tab replaces `entries` in a copy, so the stored register
    // keeps its full list.
    layout: ({ complianceID }, { data }) => {
      const register = find(data.registers, complianceID);
      if (!register) return { error: 'This register no longer exists.' };
      return { ...register, entries: entriesOf(register, register.firstKey) };
    },
    // The length is that of the page sent, not of the whole tab. An unknown register gives an
    // empty page here, where `layout` answers with an error.
    list: ({ page, complianceID, searchType, searchValue }, { data }) => {
      const shown = entriesOf(find(data.registers, complianceID), searchType, searchValue, page);
      return { data: shown, length: shown.length };
    },
  },
  db: { searchV2: searchLookup },
};
