import type { Fields } from '../../host-page';
import type { Id, LeadsAdapter } from '../types';
import useRecords, { type KeptList } from './useRecords';

interface Leads extends KeptList<Fields>, Pick<LeadsAdapter, 'read'> {
  create(lead: Fields): Promise<void>;
  update(lead: Fields): Promise<void>;
  del(ids: readonly Id[]): Promise<void>;
  list(): Promise<void>;
  /** What the screen has put there. */
  data: Fields[];
  loading: boolean;
}

/** Leads are read here one by one, and looked after elsewhere. */
export default function useLeads(): Leads {
  const { records, ready, loading, set, reset, withAdapter } = useRecords('leads');
  return {
    reset,
    set,
    read: (id) => withAdapter((adapter) => adapter.read(id)),
    async create() {},
    async update() {},
    async del() {},
    async list() {},
    data: records,
    loading,
    ready,
  };
}
