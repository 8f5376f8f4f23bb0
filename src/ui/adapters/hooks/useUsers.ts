/*
 * Keeps the users a screen has asked for, along with the order of tabs and menus. Changes to users
 * go through `run` and reach the list only after an answer without a refusal. The two orders are
 * separate state, which the screen sets itself.
 */
import { useState } from 'react';
import { cleanse } from '../../helpers/user-helpers';
import type { AdapterUserDef, Id, UserAdapter } from '../types';
import useRecords, { type KeptList, offered } from './useRecords';

interface SearchQuery {
  search: string;
}

interface Users extends KeptList<AdapterUserDef>, Pick<UserAdapter, 'tabOrder' | 'menuOrder'> {
  setTabOrder(order: unknown): void;
  setMenuOrder(order: unknown): void;
  create(user: AdapterUserDef): Promise<AdapterUserDef>;
  del(ids: readonly Id[]): Promise<void>;
  read(id: Id): Promise<AdapterUserDef>;
  update(user: AdapterUserDef): Promise<AdapterUserDef>;
  list(): Promise<AdapterUserDef[]>;
  filter(query: SearchQuery): void;
  data: AdapterUserDef[];
  tabOrderData: unknown;
  menuOrderData: unknown;
  loading: boolean;
}

/** The company's users, as far as this screen has asked for them. */
export default function useUsers(): Users {
  const [tabOrderData, setTabOrder] = useState<unknown>();
  const [menuOrderData, setMenuOrder] = useState<unknown>();
  const [, filter] = useState<SearchQuery>({ search: '' });
  const users = useRecords('user');
  const { set, reset, withAdapter, run, listed, created, updated, placed, deleted } = users;

  return {
    reset,
    set,
    setTabOrder,
    setMenuOrder,
    create: (user) => run((adapter) => adapter.create(user), created),
    del: (ids) => run((adapter) => offered(adapter, 'delete')(ids), deleted(ids)),
    read: (id) =>
      run(
        (adapter) => adapter.read(id),
        (stored) => {
          if (!stored) throw new Error('This user no longer exists.');
          // The same cleansed record replaces a row with that id or is added at the end, so one
          // user can be read without listing all.
          return placed(cleanse(stored));
        },
      ),
    // The row becomes the user that was passed in, not the answer. What the server changes on its
    // own shows only after another `read` or `list`.
    update: (user) =>
      run(
        (adapter) => adapter.update(user),
        () => updated(user),
      ),
    // Where the adapter can't list users, this rejects and the earlier rows stay.
    list: () => run((adapter) => offered(adapter, 'list')(), listed),
    filter,
    // The answer goes to the caller alone; `tabOrderData` changes only through `setTabOrder`.
    tabOrder: (params) => withAdapter((adapter) => adapter.tabOrder(params)),
    menuOrder: (params) => withAdapter((adapter) => adapter.menuOrder(params)),
    data: users.records,
    tabOrderData,
    menuOrderData,
    loading: users.loading,
    ready: users.ready,
  };
}
