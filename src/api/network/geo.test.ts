import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { myNS } from '../../namespace';
import { dialogs } from '../../platform/dialogs';
import { position } from '../../platform/position';
import { companyFlagBits } from '../../records/shared-records';
import { freshDevice } from '../../testing/device';
import { geo } from './geo';

vi.hoisted(() => vi.stubEnv('VITE_MAPS_KEY', 'maps-key'));

/** What the geocoding service answers next. */
let answer: { status: number; body: string };
const asked = vi.fn();

beforeEach(() => {
  freshDevice();
  myNS.companyFlags = companyFlagBits;
  asked.mockClear();
  vi.spyOn(window, 'fetch').mockImplementation(async (address) => {
    asked(new URL(String(address)).searchParams);
    return new Response(answer.body, { status: answer.status });
  });
  vi.spyOn(dialogs, 'alert').mockResolvedValue();
});
afterEach(() => {
  vi.restoreAllMocks();
});

const service = (reply: unknown, status = 200): void => {
  answer = { status, body: typeof reply === 'string' ? reply : JSON.stringify(reply) };
};
const component = (long_name: string, ...types: string[]): object => ({ long_name, types });
const fix = { coords: { latitude: -33.9, longitude: 151.2 } } as GeolocationPosition;

test('callers who ask while the phone is looking share one fix', async () => {
  const current = vi.spyOn(position, 'current').mockResolvedValue(fix);
  const points = await Promise.all([1, 2].map(() => new Promise((done) => geo.getCoords(done))));
  expect(points).toEqual([
    { lat: -33.9, lng: 151.2 },
    { lat: -33.9, lng: 151.2 },
  ]);
  expect(current).toHaveBeenCalledExactlyOnceWith({ timeout: 30_000, enableHighAccuracy: false });
  await new Promise((done) => geo.getCoords(done));
  expect(current).toHaveBeenCalledTimes(2);
});

test.each([
  ['a refusal', { code: 1, message: 'denied' }, 'Could not access Geo-location services.'],
  ['no fix', { code: 2, message: 'No satellites' }, 'No satellites'],
  ['an error without words', { code: 3 }, { code: 3 }],
])('tells every caller who listens of %s', async (_, error, told) => {
  vi.spyOn(position, 'current').mockRejectedValue(error);
  geo.getCoords(vi.fn());
  expect(await new Promise((fail) => geo.getCoords(vi.fn(), fail))).toEqual(told);
});

test('a company can switch positions off', async () => {
  myNS.session.companyFlags = companyFlagBits.FLAG_GEOLOCATION_DISABLED | 1;
  const current = vi.spyOn(position, 'current').mockResolvedValue(fix);
  geo.getCoords(vi.fn());
  geo.getFullCoordinates(vi.fn());
  await geo.resolveCoordsToAddress(1, 2, vi.fn());
  expect([current.mock.calls, asked.mock.calls]).toEqual([[], []]);

  service({ status: 'OK', results: [{ geometry: { location: { lat: 1, lng: 2 } } }] });
  expect(await new Promise((done) => geo.resolveAddress('Here', done))).toEqual({ lat: 1, lng: 2 });
});

const harbour = [
  component('12', 'street_number'),
  component('Quay Street', 'route'),
  component('Sydney', 'locality', 'political'),
  component('Sydney', 'administrative_area_level_2'),
  component('New South Wales', 'administrative_area_level_1'),
  component('Australia', 'country'),
  component('2000', 'postal_code'),
];

test.each([
  [false, '12 Quay Street, New South Wales, Sydney, 2000, Australia '],
  [true, 'Quay Street, New South Wales, Sydney, 2000, Australia '],
])('writes an address, without the street number: %s', async (dropStreet, text) => {
  service({ status: 'ok', results: [{ address_components: harbour }] });
  const told = vi.fn();
  await geo.resolveCoordsToAddress(-33.9, '151.2', told, dropStreet);
  expect(told).toHaveBeenCalledExactlyOnceWith(text);
  expect(asked.mock.lastCall?.[0].get('latlng')).toBe('-33.9,151.2');
});

test.each([
  ['no address', { status: 'ZERO_RESULTS', results: [] }, 200, undefined],
  ['an unreadable answer', '<p>', 200, undefined],
  ['a record of another kind', {}, 200, undefined],
  ['a refusal', 'Bad key', 403, 'Error::403:Bad key'],
  ['an empty failure', '', 500, 'No network connection could be established.'],
])('has no address to tell: %s', async (_, reply, status, alert) => {
  service(reply, status);
  const told = vi.fn();
  await geo.resolveCoordsToAddress(1, 2, told);
  expect(told).not.toHaveBeenCalled();
  expect(vi.mocked(dialogs.alert).mock.lastCall?.[0]).toBe(alert);
});

test('tells of an address that nobody knows', async () => {
  service({ status: 'ZERO_RESULTS', results: [] });
  const failure = await new Promise((fail) => geo.resolveAddress('Nowhere 1', vi.fn(), fail));
  expect(failure).toEqual({ error: 'ZERO_RESULTS', msg: 'Could not resolve address Nowhere 1' });
});
