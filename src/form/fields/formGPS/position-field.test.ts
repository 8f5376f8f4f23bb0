/*
 * Tests the two buttons of the position field on a drawn form, with spies in place of the phone's
 * position, the map and the alerts. `open` draws a form with a single field, `tap` presses a
 * button, and `answer` and `shown` read what is stored and what is on the page. A press returns
 * before its work is done, so the tests poll for a result, or wait with `settled` where nothing
 * may change.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { geo } from '../../../api/network/geo';
import { myNS, quillavenState } from '../../../namespace';
import { find } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { position } from '../../../platform/position';
import { companyFlagBits } from '../../../records/shared-records';
import { map } from '../../../shell/maps';
import { freshDevice } from '../../../testing/device';
import { answersTo, element, section, settled, showForm } from '../../../testing/open-form';
import { openForm } from '../../open-form';

freshDevice();
myNS.companyFlags = companyFlagBits;

const field = element('formGPS', { question: 'Main tap' });
const here = { latitude: -33.8, longitude: 151.2, altitude: 40 };
const nowhere = { latitude: 0, longitude: 0, altitude: 0 };
let page: HTMLElement;

const open = async (value: object = nowhere): Promise<void> => {
  page = await showForm([section([field])], answersTo(field, { 0: value }));
};
const tap = (button: 'fetch-gps' | 'view-map'): HTMLElement => {
  const node = find(page, `.formGPS-button-${button}`);
  node.click();
  return node;
};
const answer = (): unknown => openForm.getValue(field.id, 0);
const shown = (): string[] =>
  [...find(page, '.coordinates-container').children].map(({ textContent }) => textContent ?? '');

const current = vi.spyOn(position, 'current');
const looks = vi.spyOn(geo.getFullCoordinates, 'promise');
const pick = vi.spyOn(map, 'open');
const alert = vi.spyOn(dialogs, 'alert');
beforeEach(() => {
  current.mockReset().mockResolvedValue({ coords: here } as GeolocationPosition);
  // This spy has no replacement, so the real function runs and asks `position.current`. Only its
  // calls are forgotten between tests.
  looks.mockClear();
  pick.mockReset().mockResolvedValue({ latitude: 1, longitude: 2 });
  alert.mockReset().mockResolvedValue();
  // The last two tests change these shared settings, so each test has to begin by putting them
  // back.
  quillavenState.offlineMode = false;
  myNS.session.companyFlags = 0;
});
afterEach(() => openForm.clear());

test('"Fetch" stores and shows where the phone is, or tells why it can’t', async () => {
  await open();
  const button = tap('fetch-gps');
  await expect.poll(answer).toEqual(here);
  expect(shown()).toEqual(['Latitude: -33.8', 'Longitude: 151.2', 'Altitude: 40']);
  expect(button.ariaBusy).toBeNull();

  current.mockRejectedValue({ code: 1, message: 'denied' });
  tap('fetch-gps');
  await expect.poll(() => alert.mock.lastCall).toEqual(['Could not access Geo-location services.']);
  // A look that fails leaves the earlier position in place, and the button is no longer busy.
  expect([answer(), button.ariaBusy]).toEqual([here, null]);
});

test('"Map" begins where the phone is, or at the stored position', async () => {
  await open();
  tap('view-map');
  // The stored zeros count as unknown, so the phone's position is stored first and the map opens
  // there. The choice on the map then replaces it, and the altitude of 40 becomes 0.
  await expect.poll(answer).toEqual({ latitude: 1, longitude: 2, altitude: 0 });
  expect(shown()).toEqual(['Latitude: 1', 'Longitude: 2', 'Altitude: 0']);

  // A map that rejects is one that people have left without choosing, so the answer must stay at
  // 1, 2.
  pick.mockRejectedValue(undefined);
  tap('view-map');
  await expect
    .poll(() => pick.mock.calls)
    .toEqual([
      [-33.8, 151.2],
      [1, 2],
    ]);
  // The second press began at a known position and needed no look.
  expect(looks).toHaveBeenCalledOnce();
  expect(answer()).toEqual({ latitude: 1, longitude: 2, altitude: 0 });
});

test('who looks at the map of a form that has been handed in leaves it without a position', async () => {
  await open();
  // With `recorded` set, the map still opens where the phone is, but that position isn't stored.
  openForm.recorded = structuredClone(openForm.storeData);
  pick.mockRejectedValue(undefined);
  tap('view-map');
  await expect.poll(() => pick.mock.calls).toEqual([[here.latitude, here.longitude]]);
  expect(answer()).toEqual(nowhere);
});

test('a position that was asked for earlier doesn’t replace the one from the map', async () => {
  // A latitude of 5 is enough for the position to count as known, so the map opens without waiting
  // for the look that is still pending.
  await open({ ...nowhere, latitude: 5 });
  // Within this test the name hides the imported `find`; `tap` goes on using the import.
  let find = (_fix: GeolocationPosition): void => {};
  current.mockReturnValue(
    new Promise((resolve) => {
      find = resolve;
    }),
  );
  tap('fetch-gps');
  // The look must have been asked for before the map is pressed, since the order of asking decides
  // which position wins.
  await expect.poll(() => looks.mock.calls.length).toBe(1);
  tap('view-map');
  const picked = { latitude: 1, longitude: 2, altitude: 0 };
  await expect.poll(answer).toEqual(picked);
  // The look took its number before the map did. Its lower number is refused when it resolves at
  // last, and the picked position stays.
  find({ coords: here } as GeolocationPosition);
  await settled();
  expect(answer()).toEqual(picked);
});

test('off line nobody waits for a position to hear that there is no map', async () => {
  await open();
  quillavenState.offlineMode = true;
  tap('view-map');
  // The map is asked to open even so, because that is how people hear that there is none.
  await expect.poll(() => pick.mock.calls.length).toBe(1);
  expect(looks).not.toHaveBeenCalled();
});

test('a company without positions has no button that waits for one', async () => {
  myNS.session.companyFlags = companyFlagBits.FLAG_GEOLOCATION_DISABLED;
  await open();
  const button = tap('fetch-gps');
  // Nothing is expected to happen, so there is no result to poll for; waiting gives an unwanted
  // look the time to show up.
  await settled();
  expect([current.mock.calls, button.ariaBusy, answer()]).toEqual([[], null, nowhere]);
});
