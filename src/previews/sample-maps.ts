import { type MapPoint, mapsService, type Place } from '../platform/maps';

const DEGREES_PER_PIXEL = 0.000005;

/** A field of stripes in place of satellite pictures. It can be moved like a map. */
class SampleMap {
  #centre: MapPoint;

  constructor(canvas: HTMLElement, { center }: { center: MapPoint }) {
    this.#centre = center;
    canvas.style.background =
      'repeating-linear-gradient(0deg, #0003 0 2px, #0000 2px 90px), repeating-linear-gradient(60deg, #5d6f45 0 70px, #7b8456 70px 140px)';
    canvas.style.touchAction = 'none';
    canvas.addEventListener('pointermove', ({ buttons, movementX, movementY }) => {
      if (buttons === 0) return;
      const { lat, lng } = this.#centre;
      this.#centre = {
        lat: lat + movementY * DEGREES_PER_PIXEL,
        lng: lng - movementX * DEGREES_PER_PIXEL,
      };
      const away = (moved: number): string => `${Math.round(moved / DEGREES_PER_PIXEL)}px`;
      canvas.style.backgroundPosition = `${away(center.lng - this.#centre.lng)} ${away(this.#centre.lat - center.lat)}`;
    });
  }

  getCenter() {
    return { lat: () => this.#centre.lat, lng: () => this.#centre.lng };
  }
}

const place = (number: string, route: string, locality: string): Place => {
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

/** Suggests the same three addresses for everything. */
class SampleAutocomplete {
  #chosen: Place = {};
  #tell = (): void => {};

  constructor(input: HTMLInputElement) {
    const list = document.createElement('div');
    list.className = 'pac-container';
    input.addEventListener('input', () => {
      const { left, bottom, width } = input.getBoundingClientRect();
      list.style.cssText = `position: absolute; left: ${left}px; top: ${bottom}px; width: ${width}px; background: #fff; color: #222; box-shadow: 0 2px 6px #0005`;
      list.replaceChildren(...places.map((suggested) => this.#row(suggested, input, list)));
      document.body.append(list);
    });
  }

  #row(suggested: Place, input: HTMLInputElement, list: HTMLElement): HTMLElement {
    const row = document.createElement('div');
    row.style.padding = '12px';
    row.textContent = suggested.name ?? '';
    row.addEventListener('click', () => {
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
  if (mapsService()) return;
  const maps = {
    Map: SampleMap,
    places: { Autocomplete: SampleAutocomplete },
    event: { clearListeners: () => {} },
  };
  Object.assign(window, { google: { maps } });
}
