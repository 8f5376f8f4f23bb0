/*
 * Turns the rows of the server's user list into choices for pickers, and a stored user into one
 * that can be edited. Both list methods share one fetch, which takes a refused or malformed reply
 * for an empty list, and one mapping to the option's shape. They differ in how they show that a
 * user is archived.
 */
import type { Dayjs } from 'dayjs';
import type { AdapterUserDef, Id } from '../adapters/types';
import type { Fields } from '../host-page';
import { dateOf } from './dates';
import { DbTableHelpers } from './dbtable-helpers';
import { cleanFalseyProperty } from './util';

/** A choice in pickers and filters. */
export interface UserOption {
  value: number;
  label: string;
  /** One of the `userTypes`. */
  type: number;
}

interface UserRow {
  id: Id;
  name?: string | null;
  usertype: Id;
  deleted?: Id;
}

/**
 * 0 and 1 share a label, so a label can't be turned back into a single value.
 */
export const userTypes = [
  { value: 0, label: 'Administrator' },
  { value: 1, label: 'Administrator' },
  { value: 2, label: 'Manager' },
  { value: 3, label: 'Portal User' },
  { value: 4, label: 'Field Agent' },
  { value: 5, label: 'Guest Account' },
  { value: 6, label: 'Innovation Partner' },
  { value: 7, label: 'Support Agent' },
];

/** A user as the server keeps it, made ready for editing. */
export const cleanse = (user: AdapterUserDef): AdapterUserDef => ({
  ...user,
  phone: cleanFalseyProperty(user.phone),
  homePhone: cleanFalseyProperty(user.homePhone),
  dob: dayOf(user.dob),
  startDate: dayOf(user.startDate),
  endDate: dayOf(user.endDate),
});

/** 0 is the first second of 1970, as a number and as a text. */
const dayOf = (seconds: unknown): Dayjs | undefined =>
  seconds || seconds === 0 ? dateOf(seconds) : undefined;

interface ListOptions {
  /**
   * A falsy one, such as 0, is left out of the request.
   */
  companyID?: Id;
  /** Archived users too. */
  all?: boolean;
}

/** The company's users as choices. Whatever goes wrong, the list is empty. */
export const UserHelpers = {
  async users(search?: string, options: ListOptions = {}): Promise<UserOption[]> {
    return (await fetchUsers(search, options)).map((row) => {
      const option = optionOf(row);
      // `Number` is needed because the text "0" would be truthy by itself. A missing flag becomes
      // NaN, which counts as not archived.
      return Number(row.deleted) ? { ...option, label: `${option.label} (archived)` } : option;
    });
  },

  async allUsers(
    search?: string,
    { companyID }: Pick<ListOptions, 'companyID'> = {},
  ): Promise<(UserOption & { deleted: number })[]> {
    // The label stays unmarked here: callers tell archived users by `deleted`, which is 0 where
    // the row has no such flag.
    const rows = await fetchUsers(search, { companyID, all: true });
    return rows.map((row) => ({ ...optionOf(row), deleted: Number(row.deleted ?? 0) }));
  },

  userTypes,
  cleanse,
};

async function fetchUsers(
  search = '',
  { companyID, all = false }: ListOptions,
): Promise<UserRow[]> {
  const data: Fields = { 'data[search]': search, 'data[nolimit]': '1' };
  if (all) data['data[all]'] = '1';
  if (companyID) data['data[companyID]'] = companyID;
  const reply = await DbTableHelpers.fetch({ post: 'userlist', data });
  return !reply?.error && Array.isArray(reply?.data) ? reply.data : [];
}

const optionOf = ({ id, name, usertype }: UserRow): UserOption => ({
  value: Number(id),
  label: DbTableHelpers.replaceHtmlEntities(name ?? ''),
  type: Number(usertype),
});
