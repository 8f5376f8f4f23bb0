import type { MapPoint, Marker, ServiceMap } from '../../platform/maps';
import { mapsAddMarker } from '../../shell/maps';
import { openMaps } from '../../shell/maps/open-maps';

export interface SmallMap {
  map: ServiceMap;
  marker: Marker;
}

const CLOSE_UP = 19;

/**
 * Draws a satellite map with a marker where the asset stands by the time that the maps service has been
 * loaded. When there is no map, the box says why.
 */
export async function showSmallMap(
  box: HTMLElement,
  findPlace: () => MapPoint,
  { draggable }: { draggable: boolean },
): Promise<SmallMap | undefined> {
  try {
    const service = await openMaps();
    if (!box.isConnected) return;
    const place = findPlace();
    const map = new service.Map(box, { center: place, zoom: CLOSE_UP, mapTypeId: 'satellite' });
    return { map, marker: mapsAddMarker(map, 'Location', { latlng: place, draggable }) };
  } catch (reason) {
    box.textContent = (reason as Error).message;
  }
}
