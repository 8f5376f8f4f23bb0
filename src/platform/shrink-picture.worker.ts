/*
 * Shrinks one picture for each message and posts back a JPEG, or undefined when any step fails, so
 * that the page gets an answer without waiting for its time limit.
 */
import type { PictureSize } from './shrink-picture';

export type Order = [picture: Blob, size: PictureSize];

addEventListener('message', async ({ data: [picture, size] }: MessageEvent<Order>) => {
  postMessage(await shrink(picture, size).catch(() => undefined));
});

async function shrink(source: Blob, { width, height, quality }: PictureSize): Promise<Blob> {
  const picture = await createImageBitmap(source);
  const [longSide, shortSide] = [Math.max(width, height), Math.min(width, height)];
  // Long side is held against long side, so 300 by 400 within 160 by 120 gives a scale of 0.4 and
  // 120 by 160. The 1 prevents enlarging.
  const scale = Math.min(
    1,
    longSide / Math.max(picture.width, picture.height),
    shortSide / Math.min(picture.width, picture.height),
  );
  const canvas = new OffscreenCanvas(
    Math.round(picture.width * scale),
    Math.round(picture.height * scale),
  );
  const drawing = canvas.getContext('2d') as OffscreenCanvasRenderingContext2D;
  // JPEG would show what is transparent as black.
  drawing.fillStyle = '#fff';
  drawing.fillRect(0, 0, canvas.width, canvas.height);
  drawing.imageSmoothingQuality = 'high';
  drawing.drawImage(picture, 0, 0, canvas.width, canvas.height);
  picture.close();
  return canvas.convertToBlob({ type: 'image/jpeg', quality: quality / 100 });
}
