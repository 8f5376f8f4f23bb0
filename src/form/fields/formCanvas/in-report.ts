/*
 * Turns a classic drawing into one picture for the report. `showDrawing` starts the work and
 * leaves its promise on `report.pictures`, so the picture may come after the call has returned.
 * `addressOf` picks the source: the layer files on the device, painted into one canvas, or the
 * uploaded picture when the form was submitted and its first layer isn't on the device.
 */
import { log_form_error } from '../../../api/base/log-error';
import { exists } from '../../../api/file-tree/data-files';
import { paths } from '../../../api/file-tree/paths';
import { limitSize, replaceByPicture, sizeLimit } from '../../report/pictures';
import type { Report } from '../../report/report';
import { type AnswerRecord, type FormElement, listed } from '../../types';
import { layerName } from './classic';
import type { Drawing } from './drawing';

/** The layers of a classic drawing, by their keys; those of the sketch tool have none. */
export const layersIn = (value: unknown): string[] =>
  listed((value as Drawing | undefined)?.data?.layers).map(({ key }) => key);

/** The picture takes the drawing's place once it is made. Without all layers the place stays as it is. */
export function showDrawing(
  place: HTMLElement,
  answer: AnswerRecord,
  element: FormElement,
  report: Report,
): void {
  // A failure to make the picture goes to the log here, so one drawing that can't be read doesn't
  // reject the promise on the list.
  const picture = addressOf(place, answer, element, report).then((address) => {
    if (address) limitSize(replaceByPicture(place, address), place);
  }, log_form_error);
  report.pictures.push(picture);
}

async function addressOf(
  place: Element,
  { id, repeatedCount, value }: AnswerRecord,
  { content }: FormElement,
  { opening }: Report,
): Promise<string | undefined> {
  const [first, ...others] = layersIn(value);
  // An answer without layers gives no address, and its place is left alone.
  if (first === undefined) return undefined;
  const folder = paths.dir.formID(opening.storeID);
  const readLayer = (key: string): Promise<File | undefined> =>
    exists(folder, layerName({ id, repeatedCount }, key));

  const lowest = await readLayer(first);
  if (!lowest && opening.submittedID !== undefined) {
    // Only limits above zero are passed on: a width of 300 without a height gives `width=300`, and
    // with a height of 200 it gives `width=300&height=200`.
    const size = ['width', 'height']
      .map((side) => [side, sizeLimit(place, `max-${side}`)] as const)
      .filter(([, limit]) => limit > 0)
      .map((limit) => limit.join('='));
    const name = `${id}.${repeatedCount}.png`;
    return paths.url.uploadedCanvas(opening.submittedID, name, size.join('&'));
  }

  const canvas = document.createElement('canvas');
  canvas.width = Number(content.width);
  canvas.height = Number(content.height);
  const paper = canvas.getContext('2d') as CanvasRenderingContext2D;
  // Layers are read and painted one by one, because each covers those before it: the order of the
  // keys is the order of the stack. A first layer that is missing from a form not yet submitted
  // ends the work here too.
  for (const key of [first, ...others]) {
    const layer = await readLayer(key);
    if (!layer) return undefined;
    const picture = new Image();
    // The file holds the address of an image as text, so it can serve as `src` directly. The image
    // has to be decoded before it is drawn, or nothing would appear on the canvas.
    picture.src = await layer.text();
    await picture.decode();
    paper.drawImage(picture, 0, 0);
  }
  return canvas.toDataURL('image/png');
}
