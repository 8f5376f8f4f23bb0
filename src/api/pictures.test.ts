/*
 * Checks how the asked size follows from the settings, where a large choice is cut off, and that
 * the page stays shut while a photo shrinks. The file chooser is replaced by a spy, so the files a
 * test names run through the real code.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { wait } from '../core/wait';
import { myNS } from '../namespace';
import { pages } from '../page-kit';
import { fileChooser } from '../platform/file-chooser';
import { freshDevice } from '../testing/device';
import { choosePictures, pictureSize, takePicture } from './pictures';

beforeEach(freshDevice);
afterEach(() => vi.restoreAllMocks());

const choose = (...files: File[]): void =>
  void vi.spyOn(fileChooser, 'open').mockResolvedValue(files);

// Below the limit the longer side decides: 1600 high gives round(1600 × 1.333333) = 2133 wide. For
// 640 by 2600 that would be 3467, beyond 3200, so both sides are set to 3200 by 2400. Equal sides
// stay as they are.
test.each([
  [1600, 1200, 1600, 1200],
  ['1200', '1600', 2133, 1600],
  [4000, 3000, 3200, 2400],
  [1024, 1024, 1024, 1024],
  [640, 2600, 3200, 2400],
])('%s by %s asks for %i by %i', (resizeWidth, resizeHeight, width, height) => {
  Object.assign(myNS.settings, { resizeWidth, resizeHeight, photoQuality: '45' });
  expect(pictureSize()).toEqual({ width, height, quality: 45 });
});

test('as many pictures are taken as the device can bear', async () => {
  // An own size property hides the real one, so no test has to allocate 100 megabytes.
  const file = (name: string, megabytes = 0): File =>
    Object.defineProperty(new File(['x'], name), 'size', { value: megabytes * 1024 * 1024 });
  // The sum runs 100, 180, 181: exactly 180 still passes, and the third file is left.
  choose(file('a', 100), file('b', 80), file('c', 1));
  const heavy = await choosePictures();
  expect((await Promise.all(heavy.pictures)).map(({ name }) => name)).toEqual(['a', 'b']);
  expect(heavy.left).toBe(1);

  choose(...Array.from({ length: 42 }, (_, index) => file(`${index}`)));
  const many = await choosePictures();
  expect([many.pictures.length, many.left]).toEqual([40, 2]);
});

test('no picture is a failure in words', async () => {
  choose();
  await expect(takePicture()).rejects.toThrow('No picture taken.');
});

test('nobody can save without the picture that they have just taken', async () => {
  const { element } = pages.open('asset', '<div class="page"><button>Save</button></div>');
  const canSave = (): boolean => !element.closest('[inert]');
  choose(new File(['x'], 'tap.jpg'));
  const taken = takePicture();
  await wait();
  expect(canSave()).toBe(false);
  await taken;
  expect(canSave()).toBe(true);
});
