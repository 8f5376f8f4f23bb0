/*
 * Measures the import of 20 large photos into a photo field, first in time and then in memory on
 * top of what the browser held before. One drawn picture serves as all of them, and the file
 * chooser is replaced so that the field's own import handler gets them at once. Both rows run the
 * same importThem, each beside a floor of plain browser calls.
 */
import { commands } from 'vitest/browser';
import { openForm } from '../src/form/open-form';
import { find } from '../src/page-kit';
import { fileChooser } from '../src/platform/file-chooser';
import { freshDevice } from '../src/testing/device';
import { element, section, showForm } from '../src/testing/open-form';
import { row, time } from './row';

const PHOTOS = 20;

freshDevice();
const field = element('formPhoto', { defaultTags: '' });
const page = await showForm([section([field])]);

/** As a phone takes it: 12 megapixels, with something to see everywhere. */
async function photograph(): Promise<File> {
  const canvas = new OffscreenCanvas(4000, 3000);
  const drawing = canvas.getContext('2d') as OffscreenCanvasRenderingContext2D;
  for (let leaf = 0; leaf < 30_000; leaf++) {
    // A squared sine lies between 0 and 1, so a leaf is at most 120 by 90. It depends on leaf
    // alone, which gives the same picture in each run.
    const at = (most: number): number => Math.sin(leaf * leaf) ** 2 * most;
    drawing.fillStyle = `hsl(${leaf % 360} 40% ${leaf % 100}% / 40%)`;
    drawing.fillRect((leaf * 131) % 4000, (leaf * 71) % 3000, at(120), at(90));
  }
  const picture = await canvas.convertToBlob({ type: 'image/jpeg', quality: 0.92 });
  return new File([picture], 'image.jpg', { type: 'image/jpeg' });
}

const photo = await photograph();
const photos = Array.from({ length: PHOTOS }, () => photo);
fileChooser.open = async () => photos;

async function importThem(): Promise<void> {
  const answer = openForm.storeData[field.id]?.[0] as { value: { img: object } };
  // Starts from no photos, as the count below would otherwise take in those of the round before.
  answer.value = { img: {} };
  await openForm.events.formPhoto.import.exec(find(page, '.formPhoto-import'));
  if (Object.keys(answer.value.img).length !== PHOTOS) throw new Error('Some are missing.');
}

row({
  name: `${PHOTOS} photos of 12 megapixels imported`,
  unit: 'ms',
  measure: () => time(importThem),
  floor: {
    name: 'opened, drawn smaller and written as JPEG, one after the other',
    measure: () =>
      time(async () => {
        for (const file of photos) {
          const picture = await createImageBitmap(file);
          const canvas = new OffscreenCanvas(1600, 1200);
          canvas.getContext('2d')?.drawImage(picture, 0, 0, 1600, 1200);
          picture.close();
          await canvas.convertToBlob({ type: 'image/jpeg', quality: 0.7 });
        }
      }),
  },
});

async function memory(work: () => Promise<void>): Promise<number> {
  // Has to come first: it clears the peaks so far and notes the memory in use, which memoryPeak
  // subtracts.
  await commands.watchMemory();
  await work();
  return commands.memoryPeak();
}

row({
  name: 'The memory that this takes at most',
  unit: 'MB',
  measure: () => memory(importThem),
  floor: {
    name: 'three of them open',
    measure: () =>
      memory(async () => {
        const open = await Promise.all(
          [photo, photo, photo].map((file) => createImageBitmap(file)),
        );
        // Closed only once all three are open, so that the peak holds them together: at 4 bytes a
        // pixel, 3 * 48 = 144 MB.
        for (const picture of open) picture.close();
      }),
  },
});
