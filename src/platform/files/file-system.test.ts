import { beforeAll, describe, expect, test } from 'vitest';
import { freshDevice } from '../../testing/device';
import { fileSystem } from './file-system';
import { files } from './index';
import { memoryFolder } from './memory-folder';
import { type FilePath, filePath } from './path';

beforeAll(freshDevice);

const memory = memoryFolder();

describe.each([
  ['on the device', files.persistent],
  ['in memory', fileSystem(async () => memory)],
])('files %s', (_place, store) => {
  const text = async (path: FilePath): Promise<string> => (await store.read(path)).text();
  const missing = { name: 'FileMissingError' };

  test('the first writes into a missing folder may run side by side, and a listing is complete', async () => {
    const names = Array.from({ length: 250 }, (_, index) => `${index}.json`);
    await Promise.all(names.map((name) => store.write(filePath('forms', 'data', name), name)));
    const listed = await store.list(filePath('forms', 'data'));
    expect(listed.map((entry) => entry.name).sort()).toEqual([...names].sort());
    expect(await store.list()).toEqual([{ name: 'forms', kind: 'folder' }]);
  });

  test('a file changes only when its writer closes, and then as a whole', async () => {
    const path = filePath('saved', 'data.json');
    await store.write(path, 'a long text');
    const writer = await store.writer(path);
    await writer.write('short');
    expect(await text(path)).toBe('a long text');
    await writer.close();
    expect(await text(path)).toBe('short');

    const given = await store.writer(filePath('saved', 'new.json'));
    await given.write('half');
    await given.abort();
    expect(await store.kind(filePath('saved', 'new.json'))).toBeUndefined();
  });

  test('copies and moves replace a file of the same name', async () => {
    const [from, to] = [filePath('pictures', 'a'), filePath('r7', 'b')];
    await store.write(from, new Uint8Array([1, 2, 3]));
    await store.write(to, 'older');
    await store.copy(from, to);
    await store.move(from, from);
    await store.move(from, filePath('r7', 'c'));
    expect(await store.kind(from)).toBeUndefined();
    for (const name of ['b', 'c']) {
      const file = await store.read(filePath('r7', name));
      expect([...new Uint8Array(await file.arrayBuffer())]).toEqual([1, 2, 3]);
    }
  });

  test('removing takes only what was meant', async () => {
    await store.write(filePath('17', 'photos', 'one.jpg'), 'x');
    await store.removeFile(filePath('17', 'photos'));
    await store.removeFolder(filePath('17', 'photos', 'one.jpg'));
    expect(await store.kind(filePath('17', 'photos', 'one.jpg'))).toBe('file');
    expect(await store.kind(filePath('17', 'photos', 'one.jpg', 'inside'))).toBeUndefined();

    await store.removeFolder(filePath('17'));
    await store.removeFolder(filePath('17'));
    expect(await store.kind(filePath('17'))).toBeUndefined();
    await expect(store.read(filePath('17', 'photos', 'one.jpg'))).rejects.toMatchObject(missing);
    await expect(store.list(filePath('17'))).rejects.toMatchObject(missing);
  });
});

test.each(['', '.', '..', 'a/b', 'a\\b', 'a\0'])('%j is no name in a path', (name) => {
  expect(() => filePath('forms', name)).toThrow('Not a file name');
});
