import { useState } from 'react';
import type { GroupRow } from '../types';
import useAdapter from './useAdapter';

interface UserGroups {
  reset(): void;
  set(groups: GroupRow[]): void;
  create(group: GroupRow): Promise<void>;
  del(ids: readonly unknown[]): Promise<void>;
  read(id: unknown): Promise<void>;
  update(group: GroupRow): Promise<void>;
  /** Nothing when the server sends no list. */
  list(): Promise<GroupRow[] | undefined>;
  filter(query: { search: string }): void;
  data: GroupRow[] | undefined;
  ready: boolean;
}

/** The company's groups of users. They are listed here, and looked after elsewhere. */
export default function useUserGroups(): UserGroups {
  const [data, set] = useState<GroupRow[] | undefined>([]);
  const [, filter] = useState({ search: '' });
  const { ready, withAdapter } = useAdapter('group');
  return {
    reset() {
      withAdapter(async (adapter) => adapter.reset && set(await adapter.reset())).catch(() => {});
    },
    set,
    async create() {},
    async del() {},
    async read() {},
    async update() {},
    async list() {
      const groups = await withAdapter((adapter) => adapter.list());
      set(groups);
      return groups;
    },
    filter,
    data,
    ready,
  };
}
