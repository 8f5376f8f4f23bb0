/*
 * Feeds drawn pictures to `shrinkPicture` and opens the results again to compare sizes and
 * brightness. The pictures are made in the browser, including one whose orientation stands only in
 * its metadata. The last test fills the queue with unreadable files, to see that a picture behind
 * them still gets its turn.
 */
import { expect, test } from 'vitest';
import { shrinkPicture } from './shrink-picture';

const size = { width: 160, height: 120, quality: 70 };

/** The left half is black, the right half transparent. */
async function picture(width: number, height: number, type = 'image/png'): Promise<File> {
  const canvas = new OffscreenCanvas(width, height);
  canvas.getContext('2d')?.fillRect(0, 0, width / 2, height);
  return new File([await canvas.convertToBlob({ type })], 'Wall.PNG', { type });
}

/** A JPEG of a phone that was turned clockwise: its pixels lie, a note says how to set them up. */
async function lying(source: File): Promise<File> {
  const orientation = [0x01, 0x12, 0, 3, 0, 0, 0, 1, 0, 6, 0, 0];
  const notes = [...'Exif\0\0MM\0*'].map((letter) => letter.charCodeAt(0));
  const content = [...notes, 0, 0, 0, 8, 0, 1, ...orientation, 0, 0, 0, 0];
  // A JPEG segment's length counts its own two bytes: 32 bytes of content give 34, which fits the
  // lower byte, so the upper one can stay 0.
  const segment = new Uint8Array([0xff, 0xe1, 0, content.length + 2, ...content]);
  // The segment goes right behind the two bytes that start every JPEG.
  return new File([source.slice(0, 2), segment, source.slice(2)], 'a.jpg', { type: 'image/jpeg' });
}

const look = async (file: File): Promise<{ size: number[]; at(x: number, y: number): number }> => {
  const image = await createImageBitmap(file);
  const drawing = new OffscreenCanvas(image.width, image.height).getContext('2d');
  drawing?.drawImage(image, 0, 0);
  return {
    size: [image.width, image.height],
    at: (x, y) => drawing?.getImageData(x, y, 1, 1).data[0] ?? -1,
  };
};

// The smaller ratio decides. For 800 by 100 they are 160 / 800 = 0.2 and 120 / 100 = 1.2, so the
// result is 160 by 20.
test.each([
  ['as it was held', () => picture(400, 300), [160, 120]],
  ['upright', () => picture(300, 400), [120, 160]],
  ['long', () => picture(800, 100), [160, 20]],
  ['never larger', () => picture(40, 30), [40, 30]],
  ['set up', async () => lying(await picture(400, 300, 'image/jpeg')), [120, 160]],
])('a picture gets the size that was asked for: %s', async (_case, source, expected) => {
  expect((await look(await shrinkPicture(await source(), size))).size).toEqual(expected);
});

test('it becomes a JPEG on white ground', async () => {
  const small = await shrinkPicture(await picture(400, 300), size);
  expect([small.name, small.type]).toEqual(['Wall.jpg', 'image/jpeg']);
  const { at } = await look(small);
  // The edge lies at x = 80 of 160. Both points keep well away from it, and the limits leave room
  // for what JPEG loses.
  expect(at(20, 60)).toBeLessThan(10);
  expect(at(140, 60)).toBeGreaterThan(245);
});

test('what is no picture to the browser stays as it is, and holds up no other', async () => {
  // Three run at once, so the fourth file waits for the first and the picture for the second. Both
  // must settle although they fail.
  const files = ['a.heic', 'b.heic', 'c.heic', 'd.heic'].map((name) => new File(['x'], name));
  const asked = [...files, await picture(400, 300)].map((file) => shrinkPicture(file, size));
  const shrunk = await Promise.all(asked);
  expect(shrunk.slice(0, 4)).toEqual(files);
  expect(shrunk[4]?.type).toBe('image/jpeg');
});
