/*
 * Drives an `UploadQueue` with timers that stand still until a test moves them, while network and
 * files take real time. `add` queues a file and notes in `heard` what its callbacks are told;
 * `pass` moves the timers and `soon` waits for the network. An upload that must stay active gets
 * its target from `held`, whose promise stays open until the test refuses it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { quillavenPause, quillavenResume } from '../../core/life-cycle-chains';
import { quillavenState } from '../../namespace';
import { filePath } from '../../platform/files/path';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { dataFiles } from '../file-tree/data-files';
import { postPromise } from '../network/gateway';
import { type Destination, type UploadMeta, UploadQueue } from './upload-queue';

const GAP = 2500;

let company: TestCompany;
let queue: UploadQueue;
/** What the callers heard, in order. */
let heard: unknown[];

beforeEach(async () => {
  freshDevice();
  company = await sampleCompany();
  vi.spyOn(console, 'error').mockReturnValue();
  // The timers are faked before `start` sets the first one. Only these two functions are replaced,
  // so other asynchronous work goes on by itself.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  heard = [];
  queue = new UploadQueue();
  queue.start();
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const slot = async (): Promise<Destination> => {
  const { upload_url: url, verb } = await postPromise({ type: 'upload', post: 'request' }, false);
  return { url: String(url), verb: String(verb) };
};

interface Added {
  target?: () => Destination | Promise<Destination>;
  urgent?: boolean;
  meta?: UploadMeta;
  size?: number;
}

async function add(
  id: string,
  { target = slot, urgent, meta, size = 9 }: Added = {},
): Promise<void> {
  const path = filePath('17', id);
  // The file is written once per id: a second `add` sends what is there, whatever its `size` says.
  if (!(await dataFiles.kind(path))) await dataFiles.write(path, 'x'.repeat(size));
  const sent = (): unknown => heard.push(`${id} sent`);
  const failed = (failure: unknown): unknown => heard.push([id, failure]);
  queue.add(id, target, path, {}, sent, failed, undefined, urgent, meta);
}

/**
 * `vi.waitFor` also moves faked timers on, by its interval at each check. The 1 ms in `soon` keeps
 * that far below a gap.
 */
const pass = (time: number): Promise<unknown> => vi.advanceTimersByTimeAsync(time);
/** Waits for the network, which keeps its own time. */
const soon = (check: () => void): Promise<void> => vi.waitFor(check, { interval: 1 });
const idsOf = (uploads: Iterable<{ id: string }>): string[] => [...uploads].map(({ id }) => id);

/** An upload that waits for its slot until the test ends it. */
function held(): { target: () => Promise<Destination>; refuse: (error: unknown) => void } {
  let refuse = (_error: unknown): void => {};
  // Each call of `held` makes one promise: uploads that share its target are refused together, and
  // one that asks later fails at once.
  const answer = new Promise<never>((_, reject) => {
    refuse = reject;
  });
  return { target: () => answer, refuse: (error) => refuse(error) };
}

test('two files go up at a time, an urgent one at once', async () => {
  const { target, refuse } = held();
  await add('one', { target });
  await add('two');
  await add('three');
  await pass(GAP);
  expect(idsOf(queue.active)).toEqual(['one', 'two']);
  await add('urgent', { urgent: true });
  await soon(() => expect(heard).toEqual(expect.arrayContaining(['two sent', 'urgent sent'])));

  // 'two' has ended, yet 'three' doesn't take its place while 'one' is still active.
  await pass(3 * GAP);
  expect(idsOf(queue.waiting)).toEqual(['three']);
  refuse('No room.');
  // The gap counts from the refusal: after 2499 ms 'three' still waits, and one more starts it.
  await pass(GAP - 1);
  expect(idsOf(queue.waiting)).toEqual(['three']);
  await pass(1);
  await soon(() => expect(heard).toContain('three sent'));
  expect(heard).toContainEqual(['one', 'No room.']);
  expect(await company.stored()).toHaveLength(3);
});

test('two quick calls send one file, and its caller hears of it once', async () => {
  await add('data.json', { urgent: true });
  // The id is still in the queue, so both calls together give one upload and one callback. The
  // third call comes after its end and sends the file again.
  await add('data.json', { urgent: true });
  expect(queue.isIDInQueue('data.json')).toBe(true);
  await soon(() => expect(queue.isIDInQueue('data.json')).toBe(false));
  await add('data.json', { urgent: true });
  await soon(() => expect(heard).toHaveLength(2));
  expect(heard).toEqual(['data.json sent', 'data.json sent']);
  expect(await company.stored()).toHaveLength(2);
});

test('a removed upload sends nothing, and its id is free at once', async () => {
  await add('urgent', { urgent: true });
  queue.remove('urgent');
  expect(queue.isIDInQueue('urgent')).toBe(false);
  await add('waiting');
  // `abort` leaves an upload that hasn't started in its place; `remove` takes it out.
  queue.abort('waiting');
  expect(queue.isIDInQueue('waiting')).toBe(true);
  queue.remove('waiting');
  await add('urgent', { urgent: true });
  // Removed while active, 'urgent' reports 'Upload aborted'. 'waiting' was removed before it began
  // and reports nothing.
  await soon(() => expect(heard).toEqual([['urgent', 'Upload aborted'], 'urgent sent']));
  expect(await company.stored()).toHaveLength(1);
});

test('uploads are removed by what is known of them', async () => {
  const { target } = held();
  await add('active', { urgent: true, target, meta: { formID: 42 } });
  await add('waiting', { meta: { formID: '42', title: 'Photo' } });
  await add('submission', { meta: { savedForm: 42 } });
  await add('other', { meta: { formID: 4 } });
  // Values match as text, so 42 also finds '42', but not 4. The name has to match too:
  // 'submission' has its 42 under `savedForm`.
  queue.removeMatchMeta({ formID: 42 });
  expect(idsOf([...queue.active, ...queue.waiting])).toEqual(['submission', 'other']);
  // An empty condition matches what is left.
  queue.removeMatchMeta({});
  expect(queue.isIDInQueue('other')).toBe(false);
});

test('a failure reaches the caller, and nobody waits for an answer that never comes', async () => {
  await company.reply('storage', 'attachment', { status: 500 });
  await add('refused', { urgent: true });
  await soon(() => expect(heard).toMatchObject([['refused', { error: /Failed to upload/ }]]));

  heard = [];
  await add('late', { urgent: true, target: held().target });
  // The target never answers. Within these six minutes the queue gives up and reports a lost
  // connection.
  await pass(6 * 60_000);
  quillavenState.offlineMode = true;
  await add('off line', { urgent: true });
  // Without a signal an urgent upload fails, while this one keeps waiting until the signal is
  // back.
  await add('patient');
  await pass(GAP);
  const failure = { error: 'No network connection could be established.' };
  expect(heard).toEqual([
    ['late', failure],
    ['off line', failure],
  ]);
  quillavenState.offlineMode = false;
  await pass(GAP);
  await soon(() => expect(heard).toContain('patient sent'));
});

test('the share that has been sent leaves out what failed', async () => {
  const { target, refuse } = held();
  await add('small', { urgent: true, size: 100 });
  await add('large', { urgent: true, size: 300, target });
  await soon(() => expect(heard).toEqual(['small sent']));
  // 100 bytes of 100 + 300 are sent. After the refusal the 300 no longer count, which leaves 100
  // of 100.
  await soon(() => expect(queue.share).toBe(0.25));
  refuse('No room.');
  await soon(() => expect(queue.share).toBe(1));
  // The finished uploads keep the queue busy until the next gap has passed; then the share starts
  // from 0 again.
  expect(queue.isBusy).toBe(true);
  await pass(GAP);
  expect([queue.isBusy, queue.share]).toEqual([false, 0]);
});

test('one timer serves the queue, however often the app comes back', async () => {
  expect(vi.getTimerCount()).toBe(1);
  quillavenPause();
  expect(vi.getTimerCount()).toBe(0);
  quillavenResume();
  quillavenResume();
  expect(vi.getTimerCount()).toBe(1);

  const { target, refuse } = held();
  for (const id of ['one', 'two', 'three']) await add(id, { target });
  await pass(GAP);
  quillavenPause();
  quillavenResume();
  // Two gaps pass with both uploads still active: coming back must not make the queue forget them
  // and start 'three'.
  await pass(2 * GAP);
  expect(idsOf(queue.active)).toEqual(['one', 'two']);
  refuse('No room.');
  await pass(GAP);
  expect(heard).toHaveLength(3);
});
