/*
 * Draws JPEG pictures of known size, sends them through the resizing and decodes the data address
 * again to measure what came out.
 */
import { expect, test } from 'vitest';
import { resizePhotoToFit } from './resize-photo-to-fit';

const photo = (width: number, height: number): Promise<Blob> => {
  const canvas = new OffscreenCanvas(width, height);
  canvas.getContext('2d');
  return canvas.convertToBlob({ type: 'image/jpeg' });
};

// The larger ratio decides: 1200 / 300 = 4 beats 600 / 300 = 2, which gives 300 × 150. A ratio
// below 1 enlarges, as with 100 × 50.
test.each([
  [1200, 600, 300, 150],
  [100, 50, 300, 150],
  [500, 1000, 150, 300],
])('a photo of %d × %d meets its box at %d × %d', async (width, height, ...expected) => {
  const address = await resizePhotoToFit(await photo(width, height), 300, 300);
  expect(address).toMatch(/^data:image\/png;base64,/);
  const picture = await createImageBitmap(await (await fetch(address)).blob());
  expect([picture.width, picture.height]).toEqual(expected);
});

test('a file that is no picture is refused', async () => {
  await expect(resizePhotoToFit(new Blob(['text']), 300, 300)).rejects.toThrow();
});
