/*
 * Fetches the groups of users through the adapter and keeps the rows of the last answer for the
 * screen.
 */
import { useState } from 'react';
import type { GroupAdapter, GroupRow } from '../types';
import useRecords, { type KeptList } from './useRecords';

interface UserGroups extends KeptList<GroupRow>, Pick<GroupAdapter, 'list'> {
  create(group: GroupRow): Promise<void>;
  del(ids: readonly unknown[]): Promise<void>;
  read(id: unknown): Promise<void>;
  update(group: GroupRow): Promise<void>;
  filter(query: { search: string }): void;
  data: GroupRow[];
}

/** The company's groups of users. They are listed here, and looked after elsewhere. */
export default function useUserGroups(): UserGroups {
  const [, filter] = useState({ search: '' });
  const { records, ready, set, reset, run, listed } = useRecords('group');
  return {
    reset,
    set,
    // These four resolve without asking the adapter and leave the rows alone. Awaiting them is
    // harmless, but tells nothing about a group.
    async create() {},
    async del() {},
    async read() {},
    async update() {},
    list: () => run((adapter) => adapter.list(), listed),
    filter,
    data: records,
    ready,
  };
}
