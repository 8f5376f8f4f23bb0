/*
 * Lets people draw on photos in the sketch editor and gives the drawn ones back to the form. Once
 * the editor has mounted, the photos are loaded and imported as pages. A save makes a picture of
 * each page that was drawn on and hands these over with the addresses and `meta` of the request.
 */
import type { ReactElement } from 'react';
import type { TLPage } from 'tldraw';
import { waitForAnswer } from '../../api/network/wait-for-answer';
import { openForm } from '../../form/open-form';
import { dialogs } from '../../platform/dialogs';
import { FormSketch, type FormSketchInterface } from '../../quillaven-2.5-canvas';
import type { SketchRequest } from './FormSketchInjection';
import { handOver } from './hand-over';
import { type HostProps, picturesOf, useHost } from './host';
import { readPhotos } from './photos';

interface Props extends HostProps, Required<Pick<SketchRequest, 'imageURIs' | 'meta'>> {}

/** Draws over photos, each of which is a page. */
export function FormSketchAnnotate({ field, close, imageURIs, meta }: Props): ReactElement {
  const host = useHost(close, async (sketch) => {
    const take = (page: TLPage) => drawnPhoto(sketch, page);
    // With nothing drawn this throws, and `handOver` is never reached.
    const imagePayload = await picturesOf(sketch, sketch.exportJson(), take);
    const pageData = { imageURIs, meta, imagePayload };
    await handOver('form-sketch-annotate', { formData: field, pageData });
  });

  async function bringPhotos(sketch: FormSketchInterface): Promise<void> {
    // They take the place of the sheet that is there, and of whatever would be drawn on it by then.
    const reading = waitForAnswer(readPhotos(imageURIs, meta), 'Loading photos...');
    // A failed wait counts as no photos, so both cases end with the same alert and a closed
    // editor.
    const photos = await reading.catch(() => []);
    if (photos.length === 0) {
      void dialogs.alert('The photos can’t be loaded now.', 'Error');
      return close();
    }
    const taken = await sketch.importImages(photos);
    if (taken < photos.length) {
      void dialogs.alert(`There is room for ${taken} photos. The others were left out.`);
    }
    // Counts only what couldn't be loaded. Of 10 addresses with 8 loaded and 6 imported, the alert
    // speaks of room for 6 and this notice of 2 missing.
    const missing = imageURIs.length - photos.length;
    if (missing > 0) openForm.toast?.show(`Photos that can’t be loaded now: ${missing}`);
  }

  return (
    <FormSketch
      {...host}
      displayGrid={false}
      onMount={(sketch) => void bringPhotos(sketch)}
      canDuplicate={false}
      canCreatePage={false}
      showGridOptions={false}
    />
  );
}

/** The whole page, in the format of its photo. */
async function drawnPhoto(
  sketch: FormSketchInterface,
  { id: page, meta }: TLPage,
): Promise<{ imageData?: Blob; meta: object }> {
  const request = { page, _settings: { ignoreGridDimensions: true } };
  // "plan.PNG" stays a PNG; any other name, or none, gives a JPEG.
  const isPng = /\.png$/i.test(String(meta.fileName));
  const imageData = isPng
    ? await sketch.exportImage({ ...request, format: 'png' })
    : await sketch.exportJpeg({ ...request, quality: 0.85 });
  return { imageData, meta };
}
