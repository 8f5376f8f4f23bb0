/*
 * Keeps the locations of a client on a screen and passes the client's id along with each request
 * to the adapter. Records from the adapter go through `cleanse` before they reach the list or the
 * caller. `list` replaces all rows, so the hook holds one client's locations at a time if the
 * screen lists them anew for each client.
 */
import { LocationHelpers } from '../../helpers/location-helpers';
import type { AdapterCreateLocationParam, AdapterLocation, Id } from '../types';
import useRecords, { type KeptList, offered } from './useRecords';

interface Locations extends KeptList<AdapterLocation> {
  create(
    location: AdapterCreateLocationParam,
    clientID: Id,
  ): Promise<AdapterLocation & { clientid: Id }>;
  del(ids: readonly Id[], clientID: Id): Promise<void>;
  update(location: AdapterLocation, clientID: Id): Promise<AdapterLocation>;
  read(id: Id, clientID: Id): Promise<AdapterLocation>;
  list(clientID: Id): Promise<AdapterLocation[]>;
  locations: AdapterLocation[];
}

/**
 * Called without its object from here on, so it can't rely on `this`.
 */
const { cleanse } = LocationHelpers;

/** The sites and addresses of a client, ready to be listed and searched. */
export default function useLocations(): Locations {
  const { records, ready, set, reset, run, listed, created, updated, deleted } =
    useRecords('location');
  return {
    reset,
    set,
    // The client's id is written last, so it wins over a `clientid` in the answer.
    create: (location, clientID) =>
      run(
        (adapter) => adapter.create(location, clientID),
        (stored) => created(stored && { ...cleanse(stored), clientid: clientID }),
      ),
    del: (ids, clientID) =>
      run((adapter) => offered(adapter, 'delete')(ids, clientID), deleted(ids)),
    update: (location, clientID) =>
      run(
        (adapter) => adapter.update(location, clientID),
        (stored) => updated(stored && cleanse(stored)),
      ),
    // `cleanse` is the whole second step here, so the list stays untouched.
    read: (id, clientID) => run((adapter) => adapter.read(id, clientID), cleanse),
    list: (clientID) =>
      run(
        (adapter) => adapter.list(clientID),
        (locations) => listed(locations.map((location) => cleanse(location))),
      ),
    locations: records,
    ready,
  };
}
