/*
 * Tries the map picker and the address lookup against a small maps service put on the window, with
 * the real popups and page. The tests cover the service being out of reach, a position being saved
 * or given up, and an input being set up twice. Each starts from the state that beforeEach
 * restores, since some of them take the service away or go off line.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { NO_CONNECTION } from '../../api/network/errors';
import { quillavenState } from '../../namespace';
import { openPopups } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import type { MapPoint } from '../../platform/maps';
import { initGoogleLookup } from './address-lookup';
import { map } from './map-picker';
import { loadGoogleMapsAPI } from './open-maps';

/** Its maps stay where they begin, and it finds the same place for everything. */
class SampleMap {
  #centre: MapPoint;
  constructor(_canvas: HTMLElement, { center }: { center: MapPoint }) {
    this.#centre = center;
  }
  getCenter() {
    return { lat: () => this.#centre.lat, lng: () => this.#centre.lng };
  }
}

/**
 * A change event on the input counts as choosing a place, and tells the listeners added so far.
 */
class SampleAutocomplete {
  listeners: (() => void)[] = [];
  constructor(input: HTMLInputElement) {
    input.addEventListener('change', () => {
      for (const tell of this.listeners) tell();
    });
  }
  getPlace() {
    return { name: 'Depot 4' };
  }
  addListener(_event: string, listener: () => void) {
    this.listeners.push(listener);
  }
}

const maps = {
  Map: SampleMap,
  places: { Autocomplete: SampleAutocomplete },
  event: {
    clearListeners(source: SampleAutocomplete) {
      source.listeners = [];
    },
  },
};

// The mocks are restored before the alert is replaced again, so its calls are counted afresh for
// each test.
beforeEach(() => {
  quillavenState.offlineMode = false;
  Object.assign(window, { google: { maps } });
  vi.restoreAllMocks();
  vi.spyOn(dialogs, 'alert').mockResolvedValue();
});

const press = (id: string): void => document.getElementById(id)?.click();
const isOpen = (): boolean => document.getElementById('asset-map-edit-modal') !== null;

test.each([
  ['off line', NO_CONNECTION, () => Object.assign(quillavenState, { offlineMode: '1' })],
  [
    'without a key',
    'Maps have not been set up for this app.',
    () => Object.assign(window, { google: undefined }),
  ],
])(
  '%s the picker says why it stays shut, and an input stays an input',
  async (_when, reason, prepare) => {
    prepare();
    // The rejection carries no reason, because the alert has already told people.
    await expect(map.open(1, 2)).rejects.toBeUndefined();
    expect(dialogs.alert).toHaveBeenCalledWith(reason, 'Map View');
    expect(document.querySelector('.preloader')).toBeNull();
    expect(isOpen()).toBe(false);

    // The lookup resolves even so: it swallows the failure and leaves the input alone.
    await initGoogleLookup(document.createElement('input'));
    loadGoogleMapsAPI();
    // loadGoogleMapsAPI isn't awaited, so its notice is polled for.
    await expect.poll(() => document.querySelector('.toast')?.textContent).toBe(reason);
  },
);

test('gives the position under the pin, or none when the map is left', async () => {
  const first = map.open('-33.5', '151.2');
  // The picker waits for the service before it opens the popup, so the button isn't there at once.
  await vi.waitUntil(isOpen);
  press('asset-update-map');
  // The coordinates went in as texts and come back as numbers. Saving resolves before it closes
  // the popup; the rejection that follows the closing then changes nothing.
  expect(await first).toEqual({ latitude: -33.5, longitude: 151.2 });
  expect(isOpen()).toBe(false);

  const left = map.open(1, 2);
  await vi.waitUntil(isOpen);
  press('asset-close-map');
  await expect(left).rejects.toBeUndefined();

  const forgotten = map.open(1, 2);
  await vi.waitUntil(isOpen);
  // A second picker closes the first by its id, which rejects the promise of the first, and one
  // popup stays.
  const second = map.open(3, 4);
  await expect(forgotten).rejects.toBeUndefined();
  expect(openPopups()).toHaveLength(1);
  press('asset-update-map');
  expect(await second).toEqual({ latitude: 3, longitude: 4 });
});

// The second round gets the same lookup from the WeakMap and clears its listeners. Otherwise one
// change would also tell 'clear 1' and the place twice. The fields are cleared before the address
// arrives.
test('an input that is set up again tells each chosen place once', async () => {
  const told: unknown[] = [];
  const input = document.createElement('input');
  for (const round of [1, 2]) {
    await initGoogleLookup(
      input,
      () => told.push(`clear ${round}`),
      (address) => told.push(address),
    );
  }
  input.dispatchEvent(new Event('change'));
  expect(told).toEqual(['clear 2', { value: 'Depot 4' }]);
});
