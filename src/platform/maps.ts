import { loadScript } from './load-script';

export interface MapPoint {
  lat: number;
  lng: number;
}

export interface ServiceMap {
  getCenter(): { lat(): number; lng(): number };
}

export interface Marker {
  setPosition(point: MapPoint): void;
  addListener(event: string, listener: () => void): void;
}

export interface AddressComponent {
  long_name: string;
  types: string[];
}

/** What somebody chose from an address input's suggestions, or typed past them. */
export interface Place {
  name?: string;
  address_components?: AddressComponent[];
}

export interface AddressInput {
  getPlace(): Place;
  addListener(event: 'place_changed', listener: () => void): void;
}

/** The part of the maps service that is used here. */
export interface MapsService {
  Map: new (
    canvas: HTMLElement,
    options: { center: MapPoint; zoom: number; mapTypeId: 'satellite' },
  ) => ServiceMap;
  Marker: new (options: {
    map: ServiceMap;
    title: string;
    position: MapPoint;
    draggable: boolean;
  }) => Marker;
  event: { clearListeners(source: object, event: string): void };
  places: {
    Autocomplete: new (input: HTMLInputElement, options: { types: string[] }) => AddressInput;
  };
}

const READY_CALL = 'mapsServiceIsReady';

let loading: Promise<void> | undefined;

/** The service, when it is on the page. */
export function mapsService(): MapsService | undefined {
  const { google } = window as { google?: { maps?: MapsService } };
  return google?.maps?.Map && google.maps;
}

/** Maps and address lookups come in one script: the service takes it badly to be loaded twice. */
export async function loadMapsService(script: string, key: string): Promise<MapsService> {
  const query = new URLSearchParams({ key, v: '3.exp', libraries: 'places', callback: READY_CALL });
  loading ??= loadScript(`${script}?${query}`, READY_CALL);
  await loading.catch(() => {});
  const service = mapsService();
  if (service) return service;
  loading = undefined;
  throw new Error('The maps service could not be reached.');
}
