/*
 * Puts a signature into a report as a picture. A stored picture is used as it is, while strokes
 * are first drawn on a canvas that never joins the page, and the result is limited in size.
 */
import type { Stroke } from '../../../page-kit';
import { limitSize, replaceByPicture } from '../../report/pictures';
import type { AnswerRecord } from '../../types';
import type { SignatureValue } from './sign';

const WIDTH = 280;
const HEIGHT = 130;

/** Templates leave a signature a little less room than it needs. */
const SCALE = 1.2;

export function showSignature(place: HTMLElement, { value, hasBase64 }: AnswerRecord): void {
  const { json, base64 } = (value ?? {}) as SignatureValue;
  // Without both flag and picture, the strokes are used. They may be a list or an object with
  // keys, and an empty list still gives a blank picture.
  if (hasBase64 && base64) replaceByPicture(place, base64);
  else if (json) limitSize(replaceByPicture(place, pictureOf(Object.values(json))), place, SCALE);
}

function pictureOf(strokes: (Stroke | null)[]): string {
  const canvas = document.createElement('canvas');
  canvas.width = WIDTH;
  canvas.height = HEIGHT;
  const ink = canvas.getContext('2d') as CanvasRenderingContext2D;
  ink.lineCap = 'round';
  for (const stroke of strokes) {
    // Reading a point of null would throw and lose the whole picture.
    if (!stroke || typeof stroke !== 'object') continue;
    // Without a new path, stroke() would draw all earlier lines again.
    ink.beginPath();
    ink.moveTo(stroke.mx, stroke.my);
    ink.lineTo(stroke.lx, stroke.ly);
    ink.stroke();
  }
  return canvas.toDataURL('image/png');
}
