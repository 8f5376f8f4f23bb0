/*
 * Puts a small imitation of the maps service on `window.google`, for pages that need maps. The map
 * keeps its centre in degrees and moves it when dragged; a marker sits in the map's canvas and
 * follows through a CSS variable that the map sets. Directions find no route, and the address
 * field offers fixed suggestions. Points go in as plain numbers and come out with `lat` and `lng`
 * as functions, and one scale converts between degrees and pixels throughout.
 */
import { type MapPoint, mapsService, type Place } from '../platform/maps';

/**
 * The same scale serves both directions: 100 pixels are 0.0005 degrees.
 */
const DEGREES_PER_PIXEL = 0.000005;

const servicePoint = ({ lat, lng }: MapPoint) => ({ lat: () => lat, lng: () => lng });
type ServicePoint = ReturnType<typeof servicePoint>;
type Tap = { latLng: ServicePoint };

/** A field of stripes in place of satellite pictures. It can be moved like a map. */
class SampleMap {
  readonly canvas: HTMLElement;
  #centre: MapPoint;
  /**
   * Tells a drag from a tap. It is cleared when the pointer goes down and still stands when the
   * click arrives after the release.
   */
  #wasMoved = false;

  constructor(canvas: HTMLElement, { center }: { center: MapPoint }) {
    this.canvas = canvas;
    this.#centre = center;
    canvas.style.background =
      'repeating-linear-gradient(0deg, #0003 0 2px, #0000 2px 90px), repeating-linear-gradient(60deg, #5d6f45 0 70px, #7b8456 70px 140px)';
    canvas.style.position = 'relative';
    // Keeps the browser from taking a touch for scrolling, which would cut off the pointer events.
    canvas.style.touchAction = 'none';
    canvas.addEventListener('pointerdown', () => {
      this.#wasMoved = false;
    });
    canvas.addEventListener('pointermove', ({ buttons, movementX, movementY }) => {
      // Moves also arrive while a mouse merely hovers.
      if (buttons === 0) return;
      this.#wasMoved = true;
      // The ground follows the pointer, so the centre goes the other way: 10 pixels to the right
      // lower its longitude by 0.00005.
      this.#centre = this.pointAt(-movementX, -movementY);
      // Offsets are reckoned from the first centre, not added up move by move. After that drag of
      // 10 pixels to the right, `x` is 0.00005 / 0.000005, or 10px.
      const away = (moved: number): string => `${Math.round(moved / DEGREES_PER_PIXEL)}px`;
      const x = away(center.lng - this.#centre.lng);
      const y = away(this.#centre.lat - center.lat);
      canvas.style.backgroundPosition = `${x} ${y}`;
      // Markers inherit this from the canvas and shift by the same amount as the stripes.
      canvas.style.setProperty('--moved', `${x} ${y}`);
    });
  }

  /** What lies that many pixels from the middle. */
  pointAt(x: number, y: number): MapPoint {
    const { lat, lng } = this.#centre;
    // Pixels count downwards and latitude upwards, hence the minus.
    return { lat: lat - y * DEGREES_PER_PIXEL, lng: lng + x * DEGREES_PER_PIXEL };
  }

  getCenter(): ServicePoint {
    return servicePoint(this.#centre);
  }

  panTo(point: MapPoint): void {
    this.#centre = point;
  }

  addListener(_event: 'click', tell: (tap: Tap) => void): void {
    this.canvas.addEventListener('click', ({ clientX, clientY }) => {
      // The click that ends a drag is no tap.
      if (this.#wasMoved) return;
      const { left, top, width, height } = this.canvas.getBoundingClientRect();
      // Measured from the middle: on a canvas 400 pixels wide, a click 250 from its left edge
      // gives 50, which is 0.00025 degrees east of the centre.
      const point = this.pointAt(clientX - left - width / 2, clientY - top - height / 2);
      tell({ latLng: servicePoint(point) });
    });
  }
}

/** A pin that can be dragged, and moves with its map. */
class SampleMarker {
  /**
   * The pin's offsets are reckoned from here, and this point is drawn at the middle of the canvas.
   */
  readonly #start: MapPoint;
  readonly #pin = document.createElement('div');
  #point: MapPoint;
  #tell = (): void => {};

  constructor({ map, position }: { map: SampleMap; position: MapPoint }) {
    this.#start = position;
    this.#point = position;
    // The turned square stands on its one sharp corner. Its half diagonal is about 20 pixels, and
    // the upper margin of -34 lifts its middle by 20, so the tip touches the point. Until the map
    // is moved, `--moved` is unset and nothing is shifted.
    this.#pin.style.cssText =
      'position: absolute; top: 50%; left: 50%; width: 28px; height: 28px; margin: -34px -14px; border-radius: 50% 50% 0; rotate: 45deg; background: #d93025; translate: var(--moved); touch-action: none';
    map.canvas.append(this.#pin);
    // Otherwise the click would reach the canvas and count as a tap on the map.
    this.#pin.addEventListener('click', (event) => event.stopPropagation());
    // Keeps the moves coming to the pin when the pointer runs ahead of it.
    this.#pin.addEventListener('pointerdown', ({ pointerId }) =>
      this.#pin.setPointerCapture(pointerId),
    );
    this.#pin.addEventListener('pointermove', (event) => {
      // Without this the map below would move along with the pin.
      event.stopPropagation();
      if (event.buttons === 0) return;
      this.#move({
        lat: this.#point.lat - event.movementY * DEGREES_PER_PIXEL,
        lng: this.#point.lng + event.movementX * DEGREES_PER_PIXEL,
      });
      this.#tell();
    });
  }

  /**
   * Sets the position and the place on screen together, so they cannot drift apart. A point 0.0005
   * degrees north of the start sits 100 pixels higher.
   */
  #move(point: MapPoint): void {
    this.#point = point;
    this.#pin.style.left = `calc(50% + ${(point.lng - this.#start.lng) / DEGREES_PER_PIXEL}px)`;
    this.#pin.style.top = `calc(50% - ${(point.lat - this.#start.lat) / DEGREES_PER_PIXEL}px)`;
  }

  getPosition(): ServicePoint {
    return servicePoint(this.#point);
  }

  setPosition({ lat, lng }: MapPoint | ServicePoint): void {
    // Takes both forms of a point: plain numbers and the functions that `getPosition` returns.
    const degrees = (part: number | (() => number)): number =>
      typeof part === 'number' ? part : part();
    this.#move({ lat: degrees(lat), lng: degrees(lng) });
  }

  addListener(_event: 'drag', tell: () => void): void {
    // Holds one listener, and a later one replaces it. Only dragging calls it; `setPosition` does
    // not.
    this.#tell = tell;
  }
}

const place = (number: string, route: string, locality: string): Place => {
  // Each key becomes the single type of one component, so `route` leads to an entry whose `types`
  // is `['route']`.
  const parts = { street_number: number, route, locality, administrative_area_level_1: 'Victoria' };
  return {
    name: `${number} ${route}, ${locality}`,
    address_components: Object.entries({ ...parts, country: 'Australia' }).map(
      ([type, long_name]) => ({ long_name, types: [type] }),
    ),
  };
};

const places = [
  place('12', 'High Street', 'Springfield'),
  place('1', 'Harbour Road', 'Newport'),
  place('48', 'Station Lane', 'Northgate'),
];

/** Knows no roads. */
class SampleDirections {
  route(_wanted: object, done: (route: object, status: string) => void): void {
    // Answers before `route` returns, not later as a server would.
    done({}, 'ZERO_RESULTS');
  }
}

/** Suggests the same three addresses for everything. */
class SampleAutocomplete {
  /**
   * Stays empty until a suggestion is clicked, and so does what `getPlace` returns.
   */
  #chosen: Place = {};
  #tell = (): void => {};

  constructor(input: HTMLInputElement) {
    const list = document.createElement('div');
    list.className = 'pac-container';
    input.addEventListener('input', () => {
      const { left, bottom, width } = input.getBoundingClientRect();
      list.style.cssText = `position: absolute; left: ${left}px; top: ${bottom}px; width: ${width}px; background: #fff; color: #222; box-shadow: 0 2px 6px #0005`;
      // The one list is filled afresh on each input, and appending it again only moves it, so
      // there is never a second.
      list.replaceChildren(...places.map((suggested) => this.#row(suggested, input, list)));
      document.body.append(list);
    });
  }

  #row(suggested: Place, input: HTMLInputElement, list: HTMLElement): HTMLElement {
    const row = document.createElement('div');
    row.style.padding = '12px';
    row.textContent = suggested.name ?? '';
    row.addEventListener('click', () => {
      // Set before the listener is told, as that may ask `getPlace` at once. Changing `value` from
      // code fires no `input` event, so the list does not come back.
      this.#chosen = suggested;
      input.value = suggested.name ?? '';
      list.remove();
      this.#tell();
    });
    return row;
  }

  getPlace(): Place {
    return this.#chosen;
  }

  addListener(_event: string, listener: () => void): void {
    this.#tell = listener;
  }
}

/** Stands in for the maps service, which needs a key. */
export function useSampleMaps(): void {
  // A service that is already there is kept, which lets each preview call this without asking
  // first.
  if (mapsService()) return;
  const maps = {
    Map: SampleMap,
    Marker: SampleMarker,
    DirectionsService: SampleDirections,
    places: { Autocomplete: SampleAutocomplete },
    event: { clearListeners() {}, trigger() {} },
  };
  Object.assign(window, { google: { maps } });
}
