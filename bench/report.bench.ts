/*
 * Times how long the preview takes to build and show a report of 500 answers and 40 photos, beside
 * its finished markup put into the same frame. The setup has an order: the form is defined and
 * taken in, its fields are answered and the photo files written to the folder that
 * openForm.storeID names, then the template is written and the preview opened once. That first
 * report yields the markup for the floor. Both sides empty the frame before the clock starts and
 * end with untilShown.
 */
import { reportsOf } from '../company-server/reports';
import { type Definition, form, photos, text } from '../company-server/sample/forms/kit';
import { api } from '../src/api';
import { exists, writeFile } from '../src/api/file-tree/data-files';
import { readReportTemplates } from '../src/api/form/report-templates';
import { wait } from '../src/core/wait';
import { takeDefinition } from '../src/form/definition/load';
import { openForm } from '../src/form/open-form';
import type { Definition as FormDefinition } from '../src/form/types';
import { quillaven } from '../src/namespace';
import { find } from '../src/page-kit';
import { previewPage } from '../src/pages/preview/previewPage';
import { freshDevice } from '../src/testing/device';
import { row, time } from './row';

const FORM = 901;
const PHOTOS = 40;

freshDevice();
Object.assign(quillaven, { api });
// Imported here because static imports run before the lines above. This way the form code loads
// when the device is fresh and the api is in place.
await import('../src/form');

/** As the app keeps it, with something to see everywhere. */
async function photograph(): Promise<Blob> {
  const canvas = new OffscreenCanvas(1600, 1200);
  const drawing = canvas.getContext('2d') as OffscreenCanvasRenderingContext2D;
  for (let leaf = 0; leaf < 5000; leaf++) {
    drawing.fillStyle = `hsl(${leaf % 360} 40% ${leaf % 100}% / 40%)`;
    drawing.fillRect((leaf * 131) % 1600, (leaf * 71) % 1200, 80, 60);
  }
  return canvas.convertToBlob({ type: 'image/jpeg', quality: 0.7 });
}

/**
 * 10 floors of 50 questions make 500, the last numbered 9 * 50 + 49 + 1 = 500.
 */
const { definition } = form(FORM, {
  title: 'Yearly inspection',
  description: '',
  sections: Array.from({ length: 10 }, (_none, section) => ({
    title: `Floor ${section + 1}`,
    elements: [
      ...Array.from({ length: 50 }, (_question, place) =>
        text(`question_${section}_${place}`, `Question ${section * 50 + place + 1}`),
      ),
      photos(`photos_${section}`, 'Photos'),
    ],
  })),
}) as unknown as { definition: Definition };
openForm.init(FORM);
takeDefinition(definition as FormDefinition, {});
const FOLDER = '1700000000123';
openForm.storeID = FOLDER;

const photo = await photograph();
const names: string[] = [];
for (const { id, type, value } of Object.values(openForm.storeData).flatMap(Object.values)) {
  if (type === 'formText') value.text = `Valve ${id} is tight and doesn’t drip.`;
  if (type !== 'formPhoto') continue;
  // 40 / 10 = 4 photos for each of the ten photo fields, in slots 1 to 4. With a PHOTOS that ten
  // doesn't divide, fewer would be written and untilShown would wait for ever.
  for (let slot = 1; slot <= PHOTOS / 10; slot++) {
    const file = `${id}.${slot}.jpg`;
    value.img[slot] = { file };
    names.push(file);
    await writeFile(FOLDER, file, photo);
  }
}
const [template] = readReportTemplates(reportsOf('Yearly inspection', definition));
// The name has to be the one that previewPage.open is given below.
await writeFile(`forms/${FORM}`, 'Customer copy', template?.text ?? '');

const page = (): Document =>
  find<HTMLIFrameElement>(document, '#preview_iframe').contentDocument as Document;

/** Until every photo is there and can be painted. */
async function untilShown(): Promise<void> {
  const shown = (): HTMLImageElement[] =>
    [...page().images].filter(({ src, complete }) => src.startsWith('blob:') && complete);
  while (shown().length < PHOTOS) await wait();
  // Asking for a size forces the layout, so that it falls within the measured time.
  page().body.getBoundingClientRect();
}

previewPage.formID = FORM;
previewPage.open(['Customer copy']);
await untilShown();
const markup = page().body.innerHTML;

/** The same markup with the photos under new addresses, so that they are read again. */
const photoFiles = await Promise.all(names.map((name) => exists(FOLDER, name)));
const withPhotos = (): string => {
  const files = photoFiles.values();
  // Each address met takes the next file in the order of names, so the markup may hold no more
  // addresses than there are files.
  return markup.replace(/blob:[^"]+/g, () => URL.createObjectURL(files.next().value as File));
};

/** Nothing of the last report is left. */
async function emptyPage(): Promise<void> {
  page().body.replaceChildren();
  await wait(100);
}

row({
  name: `The report of 500 answers and ${PHOTOS} photos`,
  unit: 'ms',
  measure: async () => {
    // Photos left on the page would satisfy untilShown at once.
    await emptyPage();
    return time(async () => {
      previewPage.change();
      await untilShown();
    });
  },
  floor: {
    name: 'the same markup put on screen',
    measure: async () => {
      await emptyPage();
      // Made ahead of the clock, as the new addresses are no part of showing the markup.
      const whole = withPhotos();
      return time(async () => {
        page().body.innerHTML = whole;
        await untilShown();
      });
    },
  },
});
