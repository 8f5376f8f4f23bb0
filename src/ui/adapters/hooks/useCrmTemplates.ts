/*
 * Keeps a screen's CRM templates, which `list` replaces and `create` and `del` change once the
 * adapter has answered without a refusal. `read` goes around `run`, so its answer reaches the
 * caller but not the list.
 */
import type { Fields } from '../../host-page';
import type { CrmTemplate, CrmTemplateAdapter, Id } from '../types';
import useRecords, { type KeptList, offered } from './useRecords';

interface CrmTemplates extends KeptList<CrmTemplate>, Pick<CrmTemplateAdapter, 'read' | 'list'> {
  create(template: CrmTemplate, type?: string, meta?: Fields): Promise<CrmTemplate>;
  del(ids: readonly Id[]): Promise<void>;
  /** Stored templates can't be changed. */
  update(template: CrmTemplate): Promise<void>;
  data: CrmTemplate[];
}

export default function useCrmTemplates(): CrmTemplates {
  const { records, ready, set, reset, withAdapter, run, listed, created, deleted } =
    useRecords('crmTemplate');
  return {
    reset,
    set,
    create: (template, type, meta = {}) =>
      run((adapter) => adapter.create(template, type, meta), created),
    del: (ids) => run((adapter) => offered(adapter, 'delete')(ids), deleted(ids)),
    // Resolves without asking the adapter and changes no row, so a resolved promise is no sign
    // that anything was saved.
    async update() {},
    read: (id) => withAdapter((adapter) => adapter.read(id)),
    list: (meta = {}) => run((adapter) => adapter.list(meta), listed),
    data: records,
    ready,
  };
}
