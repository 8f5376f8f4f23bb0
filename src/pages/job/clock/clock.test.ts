/*
 * Runs the steps of a visit against a clock and a position finder that the tests control, and
 * checks the resulting entries in `visit.driveSession` and in the `job_time` table. Seconds pass
 * only through `wait` and `sleep`, so each expected time is `start` plus a known number. Entries
 * are in memory at once but reach the table later, which is why the table is polled. Further tests
 * cover the trail of positions and the clock that outlives the app.
 */
import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest';
import { close, promiseExecuteQuery } from '../../../api/db/connection';
import { time } from '../../../api/db/job/time';
import { quillavenPause, quillavenResume } from '../../../core/life-cycle-chains';
import { steadyTime } from '../../../core/steady-clock';
import { myNS } from '../../../namespace';
import { position } from '../../../platform/position';
import { beginSession } from '../../../records/session';
import { freshDevice } from '../../../testing/device';
import { beginVisit, visit } from '../visit';
import { keptClock } from './kept-clock';
import { type StepName, takeStep } from './steps';
import { addSession, addSessionEx, calculate } from './time-entries';
import { followWorker } from './trail';

/** When the test began. */
let start: number;
/** The seconds that have passed and been slept, and by which somebody has set the phone's clock. */
const clock = { passed: 0, slept: 0, setBy: 0 };
const wait = (seconds: number): void => {
  clock.passed += seconds;
};
/**
 * Asleep, `performance.now` stands still while `Date.now` goes on. The pause and resume around it
 * are how the app learns of the gap.
 */
const sleep = (seconds: number): void => {
  quillavenPause();
  clock.slept += seconds;
  quillavenResume();
};
/** The middle of a second, so that nothing falls between two. */
const MIDDLE = { time: Date.now(), ticks: performance.now() };
/**
 * Example: at 730 ms past a second `late` is 230, and both clocks move back to 500 ms. Whole
 * seconds added later then stay clear of a rounding edge.
 */
const late = (MIDDLE.time % 1000) - 500;
MIDDLE.time -= late;
MIDDLE.ticks -= late;

/** What the phone answers, one after the other; after that it finds nothing. */
let fixes: (number | null)[];

beforeEach(async () => {
  // The connection of the test before is closed before the device is made fresh.
  await close();
  freshDevice();
  beginSession();
  Object.assign(myNS.session, { companyID: 7, userID: 31 });
  // `passed` and `slept` add up over the tests; that does no harm, as `start` is taken anew below,
  // after both clocks are mocked.
  clock.setBy = 0;
  vi.spyOn(performance, 'now').mockImplementation(() => MIDDLE.ticks + clock.passed * 1000);
  vi.spyOn(Date, 'now').mockImplementation(
    () => MIDDLE.time + (clock.passed + clock.slept + clock.setBy) * 1000,
  );
  start = steadyTime();
  fixes = [];
  vi.spyOn(position, 'current').mockImplementation(() => {
    const fix = fixes.shift();
    if (!fix) return Promise.reject(new Error('Nothing found.'));
    // The longitude is the negative of the latitude, so mixing up the two would show.
    return Promise.resolve({ coords: { latitude: fix, longitude: -fix } } as GeolocationPosition);
  });
  beginVisit({ jobID: 40 });
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});
afterAll(close);

const rows = (): Promise<Record<string, unknown>[]> =>
  promiseExecuteQuery(
    'SELECT "note", "startLat", "startLng", "endLat", "endLng" FROM "job_time" ORDER BY "id"',
  );

type Walk = (number | StepName | [StepName, string])[];

// In a walk a number is seconds to wait, a name is a step, and a pair is a step with its note. The
// entries give start and end in seconds after `start`. In the first walk the arrival comes at 10 +
// 20 + 30 = 60 and the work begins at 100, so "Started" covers 60 to 100. Steps that don't fit the
// moment, as in the last walk, add no entry.
test.each<[string, Walk, [string, string, number, number][]]>([
  [
    'a drive with a break, then work from the arrival on',
    [
      'startDrive',
      10,
      'pauseDrive',
      20,
      'resumeDrive',
      30,
      'arrive',
      40,
      'startWork',
      50,
      'endWork',
    ],
    [
      ['job', 'On route.', 0, 0],
      ['pause', 'Pause starts', 0, 10],
      ['pause', 'Job Resumed', 10, 30],
      ['drive', 'Arrived.', 30, 60],
      ['job', 'Started', 60, 100],
      ['job', 'Session ended.', 100, 150],
    ],
  ],
  [
    'work with a break, and the reason for it',
    ['startWork', 5, 'pauseWork', 60, ['resumeWork', 'Lunch'], 7, 'endWork'],
    [
      ['job', 'Started', 0, 0],
      ['pause', 'Pause starts', 5, 5],
      ['pause', 'Lunch', 5, 65],
      ['job', 'Session ended.', 65, 72],
    ],
  ],
  [
    'second taps and buttons of another moment',
    ['arrive', 'startDrive', 'startDrive', 3, 'startWork', 'cancelDrive', 'cancelDrive', 'endWork'],
    [
      ['job', 'On route.', 0, 0],
      ['cancel', 'Cancelled', 0, 3],
    ],
  ],
])('%s', async (_what, walk, entries) => {
  for (const step of walk) {
    if (typeof step === 'number') wait(step);
    else if (typeof step === 'string') takeStep(step);
    else takeStep(...step);
  }
  const expected = entries.map(([type, note, from, to]) => ({
    type,
    note,
    startTime: start + from,
    endTime: start + to,
  }));
  expect(visit.driveSession).toEqual(expected);
  await vi.waitFor(async () => expect(await time.getTimes.promise(40)).toMatchObject(expected));
});

test('the timer adds what was driven before, whoever drove', () => {
  visit.driveSession.push({
    type: 'drive',
    note: '',
    startTime: start - 900,
    endTime: start - 600,
  });
  takeStep('startDrive');
  wait(25);
  // The earlier drive lasted 300 seconds, and 25 are running: 325. No earlier pause exists, so
  // that sum is the 25 alone.
  expect([calculate('drive'), calculate('pause')]).toEqual([325, 25]);
});

test.each([86_400, -3600])('a drive lasts as long when the clock is set by %i seconds', (setBy) => {
  takeStep('startDrive');
  wait(300);
  clock.setBy = setBy;
  sleep(600);
  wait(5);
  // 300 awake, 600 asleep and 5 awake make 905, whatever the clock was set to in between.
  expect(calculate('drive')).toBe(905);
  takeStep('arrive');
  addSessionEx('form', start + 900, null, null, '');
  // Entries are written in the time that the phone's clock shows now, with their length kept: the
  // form began at second 900 and so lasts 5 seconds.
  const now = start + 905 + setBy;
  expect(visit.driveSession.slice(1)).toMatchObject([
    { type: 'drive', startTime: now - 905, endTime: now },
    { type: 'form', startTime: now - 5, endTime: now },
  ]);
});

test('a row without a position gets the next one, others have their own', async () => {
  // One fix fills both the start and the end of the row, which has no length.
  fixes = [10.5];
  addSession('job', 'Started');
  const filled = { startLat: '10.5', startLng: '-10.5', endLat: '10.5', endLng: '-10.5' };
  await vi.waitFor(async () => expect(await rows()).toEqual([{ note: 'Started', ...filled }]));

  addSessionEx('form', start, { lat: 1, lng: 2 }, { lat: 3, lng: 4 }, '');
  // The search fails for this row, and its position stays empty.
  fixes = [null];
  addSessionEx('form', start, null, null, 'without');
  await vi.waitFor(async () =>
    expect(await rows()).toMatchObject([
      {},
      { startLat: '1', startLng: '2', endLat: '3', endLng: '4' },
      { startLat: '', endLng: '' },
    ]),
  );
});

test('one trail follows the worker, tells each fifth position and ends with the job', async () => {
  // Only `setTimeout` is faked, so the two mocked clocks stay as they are.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  fixes = [1, 2, null, 3, 4, 5, 6];
  visit.startOnRouteTime = start - 100;
  visit.geoCoordCount = 0;
  followWorker();
  // A second call must not start a second trail, which would use up the fixes faster.
  followWorker();
  // One fix is taken at once and five more by the timers: 1, 2, null, 3, 4, 5. The null isn't
  // counted, so 5 is the fifth position and brings the route update, while 6 is left over.
  for (let step = 0; step < 5; step += 1) await vi.advanceTimersByTimeAsync(5_000);
  expect(visit.startLatLng).toEqual({ lat: 1, lng: -1 });
  expect(visit.currentLatLng).toEqual({ lat: 5, lng: -5 });
  expect(visit.driveSession).toMatchObject([{ note: 'Route update.', startTime: start - 100 }]);
  expect(visit.startOnRouteTime).toBe(start - 100);

  visit.stopGeoCoords = true;
  await vi.advanceTimersByTimeAsync(60_000);
  expect(fixes).toEqual([6]);
  // After a stop the trail can be started again, and it takes a fix at once.
  followWorker();
  await vi.advanceTimersByTimeAsync(0);
  expect(visit.currentLatLng).toEqual({ lat: 6, lng: -6 });
});

test('the clock of a killed app is found again, by its worker and for its job', async () => {
  takeStep('startDrive');
  wait(100);
  clock.setBy = -7200;
  quillavenPause();
  addSession('job', 'Route update.');
  const drive = { activity: 'drive', startOnRouteTime: start };
  await vi.waitFor(async () => expect(await keptClock('40')).toEqual(drive));
  // Another time origin is what a newly started app has; the drive must still begin at `start`.
  vi.spyOn(performance, 'timeOrigin', 'get').mockReturnValue(1);
  expect(await keptClock(40)).toEqual(drive);
  expect(await keptClock(41)).toBeUndefined();
  myNS.session.userID = 32;
  expect(await keptClock(40)).toBeUndefined();
  myNS.session.userID = 31;
  wait(86_400);
  expect(await keptClock(40)).toBeUndefined();
  // Back within the day, so that the clock is missing below because of the arrival and not because
  // of its age.
  wait(-86_400);
  takeStep('arrive');
  await vi.waitFor(async () => expect(await keptClock(40)).toBeUndefined());
});
