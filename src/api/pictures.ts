/** Photographs from the phone's camera and library, in the size and quality that the company wants. */
import { myNS } from '../namespace';
import { preloader } from '../page-kit';
import { dialogs } from '../platform/dialogs';
import { fileChooser } from '../platform/file-chooser';
import { type PictureSize, shrinkPicture } from '../platform/shrink-picture';

const WIDEST = 3200;
/** Width to height, as accurately as every other device has it. */
const SHAPE = 1.333333;

/** The settings tell one side; the other follows from it. */
export function pictureSize(): PictureSize {
  const { resizeWidth, resizeHeight, photoQuality } = myNS.settings;
  let width = Math.min(Number(resizeWidth), WIDEST);
  let height = Number(resizeHeight);
  if (width > height) height = Math.round(width / SHAPE);
  if (height > width) width = Math.round(height * SHAPE);
  if (width > WIDEST) [width, height] = [WIDEST, 2400];
  return { width, height, quality: Number(photoQuality) };
}

/** One new photograph. Rejects with the reason in words, also when the person takes none. */
export const takePicture = async (size = pictureSize()): Promise<File> =>
  untilSmall(await onePicture(true, size));

/** One picture out of the library. */
export const choosePicture = async (size = pictureSize()): Promise<File> =>
  untilSmall(await onePicture(false, size));

/** For people who go on as soon as they have taken it: the picture is there once it is small. */
export const openCamera = (): Promise<{ picture: Promise<File> }> =>
  onePicture(true, pictureSize());

/** People wait for it: they would save what it is for without it. */
function untilSmall({ picture }: { picture: Promise<File> }): Promise<File> {
  const done = preloader.show('Adding photo...');
  return picture.finally(done);
}

async function onePicture(
  fromCamera: boolean,
  size: PictureSize,
): Promise<{ picture: Promise<File> }> {
  const [picture] = await fileChooser.open({ accept: 'image/*', fromCamera });
  if (!picture) throw new Error(fromCamera ? 'No picture taken.' : 'No picture selected.');
  return { picture: shrinkPicture(picture, size) };
}

export const tellNoPicture = ({ message }: Error): void =>
  void dialogs.alert(`Failed to take picture - ${message}`);

/** As many as people choose at once; more would fill the device before anybody notices. */
export const mostAtOnce = { count: 40, megabytes: 180 };

interface ChosenPictures {
  /** In the order in which they were chosen. Each is there as soon as it is small. */
  pictures: Promise<File>[];
  /** How many were chosen beyond what can be taken at once. */
  left: number;
}

/** @param wanted ends with the need for them */
export async function choosePictures(wanted?: AbortSignal): Promise<ChosenPictures> {
  const chosen = await fileChooser.open({ accept: 'image/*', several: true });
  let bytes = 0;
  const taken = chosen.slice(0, mostAtOnce.count).filter(({ size }) => {
    bytes += size;
    return bytes <= mostAtOnce.megabytes * 1024 * 1024;
  });
  const size = pictureSize();
  return {
    pictures: taken.map((picture) => shrinkPicture(picture, size, wanted)),
    left: chosen.length - taken.length,
  };
}
