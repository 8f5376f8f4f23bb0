/*
 * Checks the map of the job page with sample classes under window.google.maps that note what is
 * put on them. Each map adds its list to maps, so centre, markers, route and pans can be compared
 * in order. Address lookups stay open until findAddress settles the oldest, which lets a test act
 * before the place is known. The worker is at HERE and the job at JOB, so the way reads '1,2 to
 * 10.5,20.25'.
 */
import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest';
import { close } from '../../../api/db/connection';
import { geo, type Point } from '../../../api/network/geo';
import { isMobile } from '../../../core/device-kind';
import { wait } from '../../../core/wait';
import { myNS } from '../../../namespace';
import { otherApps } from '../../../platform/other-apps';
import { position } from '../../../platform/position';
import { freshDevice } from '../../../testing/device';
import { takeStep } from '../clock/steps';
import { jobeditPage } from '../jobeditPage';
import { readJob } from '../read-job';
import { moveWorker } from './job-map';

const HERE = { lat: 1, lng: 2 };
const JOB = { lat: 10.5, lng: 20.25 };

/** What was put on each map, in order. */
let maps: unknown[][];
/**
 * Lookups still open, oldest first; calling an entry resolves its promise.
 */
let answers: ((point: Point) => void)[];

/** The address that was asked for next has been found. */
async function findAddress(): Promise<void> {
  // The lookup may start only some time after the click or step, so its entry is awaited before it
  // is taken.
  await vi.waitUntil(() => answers.length > 0);
  answers.shift()?.(JOB);
  await wait();
}

class SampleMap {
  drawn: unknown[] = [];
  constructor(_canvas: HTMLElement, { center }: { center: Point }) {
    this.drawn.push(center);
    // The same array goes into maps, so whatever is drawn later shows up there too.
    maps.push(this.drawn);
  }
  panTo(point: Point): void {
    this.drawn.push(['pan', point]);
  }
}
class SampleMarker {
  constructor({ map, title, position: at }: { map: SampleMap; title: string; position: Point }) {
    map.drawn.push([title, at]);
  }
  setPosition(): void {}
}
class SampleRoads {
  /**
   * Answers at once with a text as the directions, which SampleRoute then notes on the map.
   */
  route(wanted: { origin: string; destination: string }, done: (...way: unknown[]) => void): void {
    done(`${wanted.origin} to ${wanted.destination}`, 'OK');
  }
}
class SampleRoute {
  constructor({ map, directions }: { map: SampleMap; directions: unknown }) {
    map.drawn.push(directions);
  }
}

beforeEach(async () => {
  // The connection of the last test is closed before the device is made new.
  await close();
  freshDevice();
  Object.assign(myNS.session, { companyID: 7, userID: 31 });
  const roads = { DirectionsService: SampleRoads, DirectionsRenderer: SampleRoute };
  const service = { Map: SampleMap, Marker: SampleMarker, event: { trigger() {} }, ...roads };
  Object.assign(window, { google: { maps: service } });
  maps = [];
  answers = [];
  vi.spyOn(otherApps, 'open').mockReturnValue();
  vi.spyOn(geo.resolveAddress, 'promise').mockImplementation(
    () => new Promise((found) => answers.push(found)),
  );
  const coords = { latitude: HERE.lat, longitude: HERE.lng };
  vi.spyOn(position, 'current').mockResolvedValue({ coords } as GeolocationPosition);
  jobeditPage.job = readJob({ jobID: 40, location: '4 Hill Road', forms: '' } as never);
  await jobeditPage.open();
});
afterEach(() => vi.restoreAllMocks());
afterAll(close);

const link = (): HTMLElement => document.getElementById('job_edit_map_link') as HTMLElement;
const canvas = (): HTMLElement => document.querySelector('.job-map') as HTMLElement;

test('the link shows the job, the worker and the way there, and hides them', async () => {
  link().click();
  // Until the address is found the link keeps its text and no map is made.
  expect([link().textContent, maps]).toEqual(['Show Map', []]);
  await findAddress();
  expect([link().textContent, canvas().checkVisibility()]).toEqual(['Hide Map', true]);
  await vi.waitFor(() =>
    expect(maps).toEqual([[JOB, ['Target Job', JOB], ['Target Job', HERE], '1,2 to 10.5,20.25']]),
  );
  link().click();
  expect([link().textContent, canvas().checkVisibility()]).toEqual(['Show Map', false]);
  link().click();
  await findAddress();
  // Showing the map again builds a second one instead of reusing the first.
  expect(maps).toHaveLength(2);
});

test('the map goes along with a drive and comes back', async () => {
  takeStep('startDrive');
  expect(canvas().closest('.job-timer')).not.toBeNull();
  await findAddress();
  await vi.waitFor(() => expect(maps[0]).toContainEqual('1,2 to 10.5,20.25'));
  moveWorker(JOB);
  expect(maps[0]?.at(-1)).toEqual(['pan', JOB]);
  takeStep('arrive');
  expect(canvas().closest('#job_edit_map')).toHaveProperty('hidden', true);
  expect(link().textContent).toBe('Show Map');

  takeStep('startDrive');
  // The drive has to be cancelled while the lookup is open. When the address then comes, no second
  // map may be made, so the count stays 1.
  await vi.waitUntil(() => answers.length > 0);
  takeStep('cancelDrive');
  await findAddress();
  expect([maps.length, link().textContent]).toEqual([1, 'Show Map']);
});

test("directions come from the phone's own maps, also before the place was found", async () => {
  const ask = (): unknown => {
    jobeditPage.openMapProgram();
    return vi.mocked(otherApps.open).mock.lastCall?.[0];
  };
  // On neither Android nor iOS no other app is opened, so there is no last call.
  expect(ask()).toBeUndefined();
  const android = vi.spyOn(isMobile, 'Android').mockReturnValue(true);
  // Before the place is found the address itself is sent, with its spaces encoded; afterwards the
  // coordinates take its place.
  expect(ask()).toBe('geo:0,0?q=4%20Hill%20Road');
  link().click();
  await findAddress();
  expect(ask()).toBe('geo:0,0?q=10.5,20.25');
  android.mockReturnValue(false);
  vi.spyOn(isMobile, 'iOS').mockReturnValue(true);
  expect(ask()).toBe('maps://?q=10.5,20.25');
});
