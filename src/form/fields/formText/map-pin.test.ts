/*
 * Opens a form with one location field, clicks its map button and checks what the popup tells and
 * what gets stored. The fake map service hangs on window.google, and its classes leave their
 * listeners in maps.tap and maps.drag, which the tests call to move the pin. The popup and the
 * stored name come after promises, so the tests poll for them before they go on.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { NO_CONNECTION } from '../../../api/network/errors';
import { geo, type Point } from '../../../api/network/geo';
import { quillavenState } from '../../../namespace';
import { find } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { freshDevice } from '../../../testing/device';
import { answersTo, section, showForm, text } from '../../../testing/open-form';
import { openForm } from '../../open-form';

freshDevice();

/**
 * The service hands out coordinates as functions, and pinned in map-pin.ts calls them.
 */
const asService = ({ lat, lng }: Point) => ({ lat: () => lat, lng: () => lng });
/**
 * One object serves all tests: each new map or marker replaces the listener of the one before.
 */
const maps = {
  /** Taps and drags as the service tells of them. */
  tap: (_tap: { latLng: ReturnType<typeof asService> }): void => {},
  drag: (_point: Point): void => {},
  opened: [] as unknown[],
  Map: class {
    constructor(...given: unknown[]) {
      maps.opened = given;
    }
    addListener(_event: string, tell: typeof maps.tap): void {
      maps.tap = tell;
    }
  },
  Marker: class {
    #position: ReturnType<typeof asService>;
    constructor({ position }: { position: Point }) {
      this.#position = asService(position);
    }
    getPosition = () => this.#position;
    setPosition(point: ReturnType<typeof asService>): void {
      this.#position = point;
    }
    /**
     * A drag has moved the marker before anybody hears of it, so the position changes first and
     * the listener gets nothing. After a tap the listener has to move the pin itself.
     */
    addListener(_event: string, tell: () => void): void {
      maps.drag = (point) => {
        this.#position = asService(point);
        tell();
      };
    }
  },
  event: { trigger: vi.fn() },
};

const field = text('Site', { choiceType: 'location' });
const harbour = { lat: -33.8, lng: 151.2 };
let page: HTMLElement;

/**
 * Answers are kept by repeat index, so the value lands where getValue(field.id, 0) reads it.
 */
const open = async (value: object): Promise<void> => {
  page = await showForm([section([field])], answersTo(field, { 0: value }));
  find(page, '.formText-showMap').click();
};
const popup = (): HTMLElement | null => document.querySelector('#tGmapsModal');
const told = (): string | null | undefined =>
  popup()?.querySelector('#gmapsmarker_latlng')?.textContent;
const press = (id: string): void => find(document, `#${id}`).click();

beforeEach(() => {
  vi.restoreAllMocks();
  Object.assign(window, { google: { maps } });
  quillavenState.offlineMode = false;
  vi.spyOn(dialogs, 'alert').mockResolvedValue();
});
// After a save or "Cancel" gmapsModal is null again, hence the question mark.
afterEach(() => {
  openForm.gmapsModal?.close();
  openForm.clear();
});

test('the pin begins at the stored place, and what is saved gets its name', async () => {
  const name = vi.spyOn(geo.resolveCoordsToAddress, 'promise').mockResolvedValue('8 Wharf Road');
  await open({ text: 'Depot', ...harbour });
  await expect.poll(told).toBe('Latitude/Longitude=-33.8,151.2');
  expect(maps.opened).toEqual([
    popup()?.querySelector('#gmapsmarker_canvas'),
    { center: harbour, zoom: 20 },
  ]);
  maps.drag({ lat: 1, lng: 2 });
  // Once the pin has moved, a space follows the equals sign. The text at the start has none.
  expect(told()).toBe('Latitude/Longitude= 1,2');
  maps.tap({ latLng: asService({ lat: 3, lng: 4 }) });
  expect(told()).toBe('Latitude/Longitude= 3,4');
  window.dispatchEvent(new Event('resize'));
  expect(maps.event.trigger).toHaveBeenCalledExactlyOnceWith(openForm.gmap, 'resize');

  press('form-update-gmaps');
  // The position is stored first, still with "Depot", and the name follows when the lookup
  // answers. Polling waits for the second step.
  await expect
    .poll(() => openForm.getValue(field.id, 0))
    .toEqual({ text: '8 Wharf Road', lat: 3, lng: 4 });
  expect(find(page, '.formText-details').textContent).toBe('Lat: 3 Lng: 4');
  expect(name.mock.lastCall?.slice(0, 2)).toEqual([3, 4]);
  // gmapElem is the last to go, as it waits for the save and not just for the popup.
  await expect
    .poll(() => [popup(), openForm.gmapsModal, openForm.gmapElem])
    .toEqual([null, null, null]);
});

test('without a stored place it begins where the phone is; "Cancel" stores nothing', async () => {
  vi.spyOn(geo.getCoords, 'promise').mockResolvedValue(harbour);
  await open({ text: 'Depot' });
  await expect.poll(told).toBe('Latitude/Longitude=-33.8,151.2');
  maps.drag({ lat: 1, lng: 2 });
  press('form-close-gmaps');
  expect([popup(), openForm.getValue(field.id, 0)]).toEqual([null, { text: 'Depot' }]);
});

test('a place whose name can’t be found keeps its text, and nothing goes on waiting', async () => {
  // With undefined for a name, keepPlace skips enter but still empties the spinner, so the
  // spinner's end shows that the save is through.
  vi.spyOn(geo.resolveCoordsToAddress, 'promise').mockResolvedValue(undefined);
  await open({ text: 'Depot', ...harbour });
  await expect.poll(popup).not.toBeNull();
  press('form-update-gmaps');
  await expect.poll(() => page.querySelector('.spinner')).toBeNull();
  expect(openForm.getValue(field.id, 0)).toEqual({ text: 'Depot', ...harbour });
});

test('off line it says so at once', async () => {
  quillavenState.offlineMode = true;
  await open({ text: '' });
  await expect
    .poll(() => vi.mocked(dialogs.alert).mock.calls)
    .toEqual([[NO_CONNECTION, 'Place Mapmarker']]);
  expect([popup(), document.querySelector('.preloader')]).toEqual([null, null]);
});
