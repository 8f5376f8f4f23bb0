/*
 * Runs the same expectations against stores on the device, on one that writes through a worker,
 * and in memory, so that callers need not know which they have. The tests of one store share its
 * root and leave files there, which is why they work in different folders or replace what they
 * find. Those that need a restart or a full device run only on the two stores that keep files on
 * the device. The last tests cut the page off from its storage and try names that no path may
 * hold.
 */
import { beforeAll, describe, expect, test, vi } from 'vitest';
import { freshDevice } from '../../testing/device';
import { fillDevice } from '../../testing/full-device';
import { lostFile } from '../../testing/lost-files';
import { files, fileTree } from '.';
import { fileSystem } from './file-system';
import { memoryFolder } from './memory-folder';
import { type FilePath, filePath } from './path';
import type { FileSystem } from './types';
import { writtenByWorker } from './written-by-worker';

beforeAll(freshDevice);

/**
 * Every opening of the memory store gives this one folder, so its files last from test to test.
 */
const memory = memoryFolder();
/**
 * A name of its own for each run, so that nothing from an earlier run is found in the folder.
 */
const older = `test-${crypto.randomUUID()}`;
/** As after a restart. */
const olderPhone = (): FileSystem =>
  fileSystem(async () => {
    // The folder is looked up again at each call, so two stores made here share files but neither
    // locks nor handles.
    const folder = writtenByWorker(await navigator.storage.getDirectory());
    return folder.getDirectoryHandle(older, { create: true });
  });

/**
 * The third entry makes a second store over the same files, which knows nothing of what the first
 * has open.
 */
const onDevice = [
  ['on the device', files.persistent, () => fileTree('persistent')],
  ['on one where only workers write', olderPhone(), olderPhone],
] as const;

describe.each([
  ...onDevice.map(([place, store]) => [place, store] as const),
  ['in memory', fileSystem(async () => memory)] as const,
])('files %s', (_place, store) => {
  const text = async (path: FilePath): Promise<string> => (await store.read(path)).text();
  const missing = { name: 'FileMissingError' };

  test('the first writes into a missing folder may run side by side, and a listing is complete', async () => {
    // The paths differ, so the lock lets all 250 writes run together, and many of them find
    // "forms" and "data" missing at the same time.
    const names = Array.from({ length: 250 }, (_, index) => `${index}.json`);
    await Promise.all(names.map((name) => store.write(filePath('forms', 'data', name), name)));
    const listed = await store.list(filePath('forms', 'data'));
    // Both sides are sorted because a listing promises no order.
    expect(listed.map((entry) => entry.name).sort()).toEqual([...names].sort());
    // True only while this test is the first to write in its root: later ones leave folders such
    // as "saved" beside "forms".
    expect(await store.list()).toEqual([{ name: 'forms', kind: 'folder' }]);
  });

  test('a file changes only when its writer closes, and then as a whole', async () => {
    const path = filePath('saved', 'data.json');
    await store.write(path, 'a long text');
    const writer = await store.writer(path);
    // Shorter than the old text on purpose: written over it in place, it would leave "shortg
    // text".
    await writer.write('short');
    expect(await text(path)).toBe('a long text');
    await writer.close();
    expect(await text(path)).toBe('short');

    const given = await store.writer(filePath('saved', 'new.json'));
    await given.write('half');
    // Opening the writer has already made an empty file, which giving up must take away again.
    await given.abort();
    expect(await store.kind(filePath('saved', 'new.json'))).toBeUndefined();
  });

  test('what is written last holds, and nothing that is under way is cut off', async () => {
    const [path, backup] = [filePath('19', 'data.json'), filePath('19', 'data.1.json')];
    const large = 'x'.repeat(5_000_000);
    // All four calls name the same path, so they run in the order of this list: the copy and the
    // snapshot see the large text, and "newer" comes last.
    const [, , kept] = await Promise.all([
      store.write(path, large),
      store.copy(path, backup),
      store.snapshot(path),
      store.write(path, 'newer'),
    ]);
    expect([await text(path), (await text(backup)).length]).toEqual(['newer', large.length]);
    // The snapshot holds bytes of its own, so the later write can't change or spoil it.
    expect((await kept.text()).length).toBe(large.length);

    // The folder's path covers the file in it, so the removal waits for the write; the other way
    // round the write would make the folder anew.
    const removed = [store.write(path, large), store.removeFolder(filePath('19'))];
    await Promise.all(removed);
    expect(await store.kind(filePath('19'))).toBeUndefined();
  });

  test('copies and moves replace a file of the same name', async () => {
    const [from, to] = [filePath('pictures', 'a'), filePath('r7', 'b')];
    await store.write(from, new Uint8Array([1, 2, 3]));
    await store.write(to, 'older');
    await store.copy(from, to);
    // Moving a file onto itself must do nothing: writing and then removing it would lose it.
    await store.move(from, from);
    await store.move(from, filePath('r7', 'c'));
    expect(await store.kind(from)).toBeUndefined();
    for (const name of ['b', 'c']) {
      const file = await store.read(filePath('r7', name));
      expect([...new Uint8Array(await file.arrayBuffer())]).toEqual([1, 2, 3]);
    }
  });

  test('what the phone has lost takes the place of nothing', async () => {
    const path = filePath('24', 'van.jpg');
    await store.write(path, 'van');
    // The loss is noticed after writing but before closing, so the old content is still in place.
    await expect(store.write(path, lostFile())).rejects.toThrow('choose it again');
    expect(await text(path)).toBe('van');
    // An empty file can be read, though it gives no bytes, and so isn't taken for a lost one.
    await store.write(path, new File([], 'empty'));
    expect(await text(path)).toBe('');
  });

  test('removing takes only what was meant', async () => {
    await store.write(filePath('17', 'photos', 'one.jpg'), 'x');
    // Each removal names the wrong kind here, a folder as a file and then a file as a folder, and
    // both pass without an error.
    await store.removeFile(filePath('17', 'photos'));
    await store.removeFolder(filePath('17', 'photos', 'one.jpg'));
    expect(await store.kind(filePath('17', 'photos', 'one.jpg'))).toBe('file');
    // A path that leads through a file is answered as missing, not with an error.
    expect(await store.kind(filePath('17', 'photos', 'one.jpg', 'inside'))).toBeUndefined();

    await store.removeFolder(filePath('17'));
    // Removing what has already gone is no error.
    await store.removeFolder(filePath('17'));
    expect(await store.kind(filePath('17'))).toBeUndefined();
    // Reading and listing reject where `kind` answers undefined.
    await expect(store.read(filePath('17', 'photos', 'one.jpg'))).rejects.toMatchObject(missing);
    await expect(store.list(filePath('17'))).rejects.toMatchObject(missing);
  });
});

describe.each(onDevice)('files %s', (_place, store, restarted) => {
  test('a write that was cut off with the app leaves no trace, one under way goes on', async () => {
    const path = filePath('r7', 'manual.pdf');
    // Stands for what a killed app leaves behind; writing accepts such a name, and only listings
    // hide it.
    await store.write(filePath('r7', 'plan.pdf.crswap'), 'half a plan');
    const writer = await store.writer(path);
    await writer.write('manual');
    // The writer is still open here, and its close below must succeed all the same.
    await store.removeUnfinished();
    await writer.close();
    expect(await (await store.read(path)).text()).toBe('manual');
    // Asks with `kind`, as a listing would hide the file even if it were still there.
    expect(await store.kind(filePath('r7', 'plan.pdf.crswap'))).toBeUndefined();
  });

  test('a full device says so in words for its owner, and gives what it has', async () => {
    const path = filePath('20', 'data.json');
    await store.write(path, 'answers');
    const writer = await store.writer(path);
    // The writer was opened while there was room, so the lack of it shows only when it writes or
    // closes.
    const free = await fillDevice();
    // What a worker has open before may still grow.
    const isRefused = store === files.persistent;
    if (!isRefused) await writer.abort();
    try {
      // The works are functions, so that each one starts only after the one before has been
      // refused.
      for (const work of [
        ...(isRefused ? [() => writer.write('x'.repeat(100_000)).then(writer.close)] : []),
        () => store.write(path, 'more'),
        () => store.write(filePath('20', 'new'), 'x'),
        () => store.writer(filePath('21', 'new')),
        () => store.makeFolder(filePath('22')),
      ]) {
        await expect(work()).rejects.toThrow('no room left on this device');
      }
      // A new store has to find the answers on the device itself.
      const tree = restarted();
      expect(await (await tree.read(path)).text()).toBe('answers');
      // Only "data.json" is left: the refused "new" may not stay behind as an empty file.
      expect(await tree.list(filePath('20'))).toHaveLength(1);
    } finally {
      // Gives the room back even after a failure, as later tests write to the same device.
      await free();
    }
  });
});

/** As phones do to a page in the background: what it has open there is dead, what it opens anew works. */
function endStorage(): void {
  // Handles reached since the end of the storage; any other counts as dead.
  const living = new WeakSet<FileSystemHandle>();
  // Taken before the spy is set, which would otherwise call itself.
  const getRoot = navigator.storage.getDirectory.bind(navigator.storage);
  vi.spyOn(navigator.storage, 'getDirectory').mockImplementation(async () => {
    const root = await getRoot();
    living.add(root);
    return root;
  });
  const { prototype } = FileSystemDirectoryHandle;
  for (const name of ['getDirectoryHandle', 'getFileHandle'] as const) {
    // The browser's own method, kept so that living handles still reach real files.
    const reach = prototype[name] as (...asked: unknown[]) => Promise<FileSystemHandle>;
    // A plain function, since `this` has to be the handle it is called on. Set on the prototype,
    // it also meets handles that the page already had.
    vi.spyOn(prototype, name).mockImplementation(async function (this: object, ...asked) {
      if (!living.has(this as FileSystemHandle)) {
        throw new DOMException('Connection is lost', 'UnknownError');
      }
      const reached = await reach.apply(this, asked);
      // What is reached from a living handle lives too, so one new root revives the whole way
      // down.
      living.add(reached);
      return reached as never;
    });
  }
}

test('a page goes on with its files after the phone has ended its storage', async () => {
  const path = filePath('23', 'data.json');
  // Makes the store open its folder and keep the handle, which the next line turns into a dead
  // one.
  await files.persistent.write(path, 'answers');
  endStorage();
  try {
    expect(await (await files.persistent.read(path)).text()).toBe('answers');
    await files.persistent.write(path, 'more');
    expect(await (await files.persistent.read(path)).text()).toBe('more');
  } finally {
    // The spies sit on the browser's shared prototypes and would break the tests that follow.
    vi.restoreAllMocks();
  }
});

// "a/b" is refused although it would make a valid path: each segment has to be one name.
test.each(['', '.', '..', 'a/b', 'a\\b', 'a\0'])('%j is no name in a path', (name) => {
  expect(() => filePath('forms', name)).toThrow('Not a file name');
});
