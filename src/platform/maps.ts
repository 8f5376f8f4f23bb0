import { outsideService } from './outside-service';

export interface MapPoint {
  lat: number;
  lng: number;
}

/** A position as the service gives it. */
interface ServicePoint {
  lat(): number;
  lng(): number;
}

export interface ServiceMap {
  getCenter(): ServicePoint;
  panTo(point: MapPoint): void;
  addListener(event: 'click', listener: (tap: { latLng: ServicePoint }) => void): void;
}

export interface Marker {
  getPosition(): ServicePoint;
  setPosition(point: MapPoint | ServicePoint): void;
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

/** A way by road as the service found it, for its own use. */
type Route = object;

/** The part of the maps service that is used here. */
export interface MapsService {
  Map: new (
    canvas: HTMLElement,
    options: { center: MapPoint; zoom: number; mapTypeId?: 'satellite' },
  ) => ServiceMap;
  Marker: new (options: {
    map: ServiceMap;
    title: string;
    position: MapPoint;
    draggable: boolean;
  }) => Marker;
  DirectionsService: new () => {
    /** Places are texts: an address, or latitude and longitude with a comma between them. */
    route(
      wanted: { origin: string; destination: string; travelMode: 'DRIVING' },
      done: (route: Route, status: string) => void,
    ): void;
  };
  /** Draws a route on a map. */
  DirectionsRenderer: new (options: {
    map: ServiceMap;
    directions: Route;
  }) => object;
  event: {
    clearListeners(source: object, event: string): void;
    trigger(source: object, event: string): void;
  };
  places: {
    Autocomplete: new (input: HTMLInputElement, options: { types: string[] }) => AddressInput;
  };
}

const READY_CALL = 'mapsServiceIsReady';

/** The service, when it is on the page. */
export function mapsService(): MapsService | undefined {
  const { google } = window as { google?: { maps?: MapsService } };
  return google?.maps?.Map && google.maps;
}

const load = outsideService('maps', mapsService);

/** Maps and address lookups come in one script: the service takes it badly to be loaded twice. */
export function loadMapsService(script: string, key: string): Promise<MapsService> {
  const query = new URLSearchParams({ key, v: '3.exp', libraries: 'places', callback: READY_CALL });
  return load(`${script}?${query}`, READY_CALL);
}
