import { useState } from 'react';
import type { Fields } from '../../host-page';
import type { AdapterResource, ChangeReply, Id, ResourceAdapter, ResourceQuery } from '../types';
import useRecords, { type KeptList, offered } from './useRecords';

/** A document, a photo, or the server's answer to a change of one. */
type ResourceRow = Fields & { id?: Id };

interface Resources extends KeptList<ResourceRow>, Pick<ResourceAdapter, 'read'> {
  create(resource: AdapterResource): Promise<ChangeReply>;
  /** Archives the documents. */
  del(ids: readonly Id[]): Promise<void>;
  update(resource: AdapterResource): Promise<ChangeReply>;
  list(query?: ResourceQuery): ReturnType<ResourceAdapter['list']>;
  listPhotos: NonNullable<ResourceAdapter['listPhotos']>;
  /** The page of documents or photos that was listed last. */
  data: ResourceRow[];
  /** How many documents the last list has on all its pages. */
  countTotal: number;
}

/** The company's documents, and the photos taken of its clients. */
export default function useResources(): Resources {
  const [countTotal, setCountTotal] = useState(0);
  const { records, ready, set, reset, withAdapter, run, listed, created, updated, deleted } =
    useRecords<'resource', ResourceRow>('resource');
  return {
    reset,
    set,
    create: (resource) =>
      run(
        (adapter) => adapter.create(resource),
        (reply) => created(reply as ResourceRow | undefined),
      ),
    del: (ids) => run((adapter) => offered(adapter, 'delete')(ids), deleted(ids)),
    update: (resource) =>
      run(
        (adapter) => adapter.update(resource),
        (reply) => updated(reply as ResourceRow | undefined),
      ),
    read: (id) => withAdapter((adapter) => adapter.read(id)),
    list: (query = {}) =>
      run(
        (adapter) => adapter.list(query),
        (page) => {
          listed(page?.rows);
          setCountTotal(page?.rowCount ?? 0);
          return page;
        },
      ),
    listPhotos: (request) => run((adapter) => offered(adapter, 'listPhotos')(request), listed),
    data: records,
    ready,
    countTotal,
  };
}
