import { callBack } from '../../api/base/callbacks';
import { NO_CONNECTION } from '../../api/network/errors';
import { isOn } from '../../core/values';
import { MAPS_KEY, MAPS_SCRIPT_ADDRESS } from '../../deployment';
import { quillavenState } from '../../namespace';
import { GLOBAL_TOAST, preloader } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import {
  loadMapsService,
  type MapPoint,
  type MapsService,
  type Marker,
  mapsService,
  type ServiceMap,
} from '../../platform/maps';

/** The maps service. Rejects with the reason why there is none now, in words for people. */
export async function openMaps(): Promise<MapsService> {
  if (isOn(quillavenState.offlineMode)) throw new Error(NO_CONNECTION);
  const service = mapsService();
  if (service) return service;
  if (!MAPS_KEY) throw new Error('Maps have not been set up for this app.');
  return loadMapsService(MAPS_SCRIPT_ADDRESS, MAPS_KEY);
}

/** For whoever opens a map: people wait for it, and hear why there is none. Then it rejects with nothing. */
export async function mapsOrNotice(title: string, waiting = 'Loading...'): Promise<MapsService> {
  const endPreloader = preloader.show(waiting);
  try {
    return await openMaps();
  } catch (reason) {
    void dialogs.alert((reason as Error).message, title);
    return Promise.reject();
  } finally {
    endPreloader();
  }
}

/** For screens with a map on them, which stays empty when there is no service. */
export function loadGoogleMapsAPI(onReady = (): void => {}): void {
  void callBack(
    openMaps(),
    () => onReady(),
    ({ message }: Error) => GLOBAL_TOAST.show(message),
  );
}

/** Puts a marker on a map; the title shows under a pointer. */
export function mapsAddMarker(
  map: ServiceMap,
  title: string,
  { latlng, draggable = false }: { latlng: MapPoint; draggable?: boolean },
): Marker {
  const { Marker } = mapsService() as MapsService;
  return new Marker({ map, title, position: latlng, draggable });
}
