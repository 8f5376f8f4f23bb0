/*
 * Keeps the zones of a location on a screen. Creating, updating and deleting ask the adapter first
 * and then change the matching rows, so a refusal leaves the list as it was.
 */
import type { AdapterZone, Id, ZoneAdapter } from '../types';
import useRecords, { type KeptList, offered } from './useRecords';

interface Zones extends KeptList<AdapterZone>, Pick<ZoneAdapter, 'read' | 'list'> {
  create(zone: AdapterZone, locationID?: Id): Promise<AdapterZone>;
  del(ids: readonly Id[]): Promise<void>;
  update(zone: AdapterZone, locationID?: Id): Promise<AdapterZone>;
  zones: AdapterZone[];
}

/** The rooms and other parts of a client's location. */
export default function useZones(): Zones {
  const { records, ready, set, reset, withAdapter, run, listed, created, updated, deleted } =
    useRecords('zone');
  return {
    reset,
    set,
    // An adapter that answers with nothing makes `created` throw, and no row is added.
    create: (zone, locationID) => run((adapter) => adapter.create(zone, locationID), created),
    del: (ids) => run((adapter) => offered(adapter, 'delete')(ids), deleted(ids)),
    // Rows are matched by the id as text, so 12 finds "12"; a zone that isn't listed is not added.
    update: (zone, locationID) => run((adapter) => adapter.update(zone, locationID), updated),
    read: (id, locationID) => withAdapter((adapter) => adapter.read(id, locationID)),
    list: (locationID) => run((adapter) => adapter.list(locationID), listed),
    zones: records,
    ready,
  };
}
