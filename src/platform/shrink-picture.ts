import type { Order } from './shrink-picture.worker';

export interface PictureSize {
  /** The longer side of a picture gets the longer of these two at most, whichever way it was held. */
  width: number;
  height: number;
  /** Of a hundred. */
  quality: number;
}

/** Opened, a picture of 12 megapixels takes 48 MB. */
const MOST_AT_ONCE = 3;

/** A worker for which the memory doesn't do may end without a word. */
const PATIENCE = 60_000;

/** The last ones that were asked for, the oldest first. */
const latest: Promise<unknown>[] = [];

/**
 * Makes an upright JPEG of a picture, no larger than asked for, while the page goes on. What the
 * browser can't read as a picture comes back as it is, and so does what nobody wants any more by the
 * time that it would begin. Ask for as many as you like.
 */
export function shrinkPicture(
  picture: File,
  size: PictureSize,
  wanted?: AbortSignal,
): Promise<File> {
  const before = latest.length < MOST_AT_ONCE ? undefined : latest.shift();
  const shrunk = Promise.resolve(before)
    .then(() => (wanted?.aborted ? picture : shrinkInWorker(picture, size)))
    .catch(() => picture);
  latest.push(shrunk);
  return shrunk;
}

/** Each picture has a worker of its own, whose memory goes with it. */
async function shrinkInWorker(picture: File, size: PictureSize): Promise<File> {
  const worker = new Worker(new URL('./shrink-picture.worker.ts', import.meta.url), {
    type: 'module',
  });
  const jpeg = await new Promise<Blob | undefined>((resolve) => {
    worker.addEventListener('message', ({ data }) => resolve(data));
    worker.addEventListener('error', () => resolve(undefined));
    setTimeout(resolve, PATIENCE, undefined);
    worker.postMessage([picture, size] satisfies Order);
  });
  worker.terminate();
  if (!jpeg) return picture;
  return new File([jpeg], `${picture.name.replace(/\.[^.]*$/, '')}.jpg`, { type: jpeg.type });
}
