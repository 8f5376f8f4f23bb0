/*
 * Round-trips files through zipFiles on a fresh device and checks what is left when a source can't
 * be read. The first test writes its sources, packs them and compares names and bytes after
 * unpacking; the second names a source that was not written.
 */
import { unzipSync } from 'fflate';
import { beforeAll, expect, test } from 'vitest';
import { freshDevice } from '../testing/device';
import { digest } from './digest';
import { files } from './files';
import { filePath } from './files/path';
import { zipFiles } from './zip';

beforeAll(freshDevice);

test('a large folder is packed in pieces and unpacks to the same bytes', async () => {
  // With pieces of 1,048,576 bytes this takes three, the last of 402,848. Stored values wrap at
  // 256, so index 37 (259) holds 3.
  const photo = new Uint8Array(2_500_000).map((_, index) => index * 7);
  // The empty file still yields one piece marked as last, which its entry needs to end.
  const contents = { 'data.json': '{"1":"a"}', 'photo.jpg': photo, '.image-list': '' };
  const names = Object.keys(contents);
  for (const [name, content] of Object.entries(contents)) {
    await files.persistent.write(filePath('17', name), content);
  }
  const target = filePath('17.zip');
  const entries = names.map((name) => ({ name, path: filePath('17', name) }));
  await zipFiles(files.persistent, entries, target);

  const zip = await files.persistent.read(target);
  const unpacked = unzipSync(new Uint8Array(await zip.arrayBuffer()));
  expect(Object.keys(unpacked)).toEqual(names);
  expect(await digest('md5', new Blob([unpacked['photo.jpg'] as BlobPart]))).toBe(
    await digest('md5', new Blob([photo])),
  );
  expect(new TextDecoder().decode(unpacked['data.json'])).toBe('{"1":"a"}');
});

test('a failed archive leaves nothing behind', async () => {
  const entries = [{ name: 'gone', path: filePath('gone') }];
  const target = filePath('gone.zip');
  await expect(zipFiles(files.persistent, entries, target)).rejects.toThrow('gone');
  // The writer is opened before the read fails, so a missing target shows that aborting it leaves
  // no file.
  expect(await files.persistent.kind(target)).toBeUndefined();
});
