import { useState } from 'react';
import { cleanse } from '../../helpers/user-helpers';
import { useNotifications } from '../../hooks/useNotifications';
import type { AdapterUserDef, Id, UserAdapter } from '../types';
import useAdapter from './useAdapter';

interface SearchQuery {
  search: string;
}

interface Users extends Pick<UserAdapter, 'tabOrder' | 'menuOrder'> {
  reset(): void;
  set(users: AdapterUserDef[]): void;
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
  ready: boolean;
}

/** The company's users, as far as this screen has asked for them. */
export default function useUsers(): Users {
  const [data, set] = useState<AdapterUserDef[]>([]);
  const [tabOrderData, setTabOrder] = useState<unknown>();
  const [menuOrderData, setMenuOrder] = useState<unknown>();
  const [, filter] = useState<SearchQuery>({ search: '' });
  const { loading, ready, responseOrError, withAdapter } = useAdapter('user');
  const { onSavedSuccessfully, onDeletedSuccessfully } = useNotifications();

  return {
    reset() {
      withAdapter(async (adapter) => adapter.reset && set(await adapter.reset())).catch(() => {});
    },
    set,
    setTabOrder,
    setMenuOrder,
    async create(user) {
      const stored = await withAdapter((adapter) => adapter.create(user));
      set((users) => [...users, stored]);
      onSavedSuccessfully();
      return stored;
    },
    async del(ids) {
      await withAdapter(async (adapter) => {
        if (!adapter.delete) throw new Error("Users can't be deleted here.");
        return adapter.delete(ids);
      });
      set((users) => users.filter(({ id }) => id === undefined || !ids.includes(id)));
      onDeletedSuccessfully();
    },
    async read(id) {
      const user = await withAdapter(async (adapter) => {
        const stored = responseOrError(await adapter.read(id));
        if (!stored) throw new Error('This user no longer exists.');
        return cleanse(stored);
      });
      set((users) =>
        users.some((known) => known.id === user.id)
          ? users.map((known) => (known.id === user.id ? user : known))
          : [...users, user],
      );
      return user;
    },
    async update(user) {
      await withAdapter((adapter) => adapter.update(user));
      const isSame = ({ id }: AdapterUserDef): boolean => String(id) === String(user.id);
      set((users) => users.map((known) => (isSame(known) ? user : known)));
      onSavedSuccessfully();
      return user;
    },
    async list() {
      const users = await withAdapter(async (adapter) => {
        if (!adapter.list) throw new Error("Users can't be listed here.");
        return adapter.list();
      });
      set(users);
      return users;
    },
    filter,
    tabOrder: (params) => withAdapter((adapter) => adapter.tabOrder(params)),
    menuOrder: (params) => withAdapter((adapter) => adapter.menuOrder(params)),
    data,
    tabOrderData,
    menuOrderData,
    loading,
    ready,
  };
}
