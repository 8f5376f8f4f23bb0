import { dataAddress } from '../../../helpers/data-address';
import { resizePhotoToFit } from '../../../helpers/resize-photo-to-fit';

/** A chosen picture, as data addresses. */
export interface PhotoResult {
  base64Photo: string;
  base64PhotoSmall: string;
  /** The file as it was chosen. */
  imageDataUrl: string;
}

/** Of a file input's event, what counts. */
interface ChosenFiles {
  target: { files?: ArrayLike<File> | null; value?: string };
}

const SIDE = 300;

/** Makes profile photos of the first chosen file. What isn't a picture is refused in words. */
export async function handlePhotoFile(
  { target }: ChosenFiles,
  done: (photo: PhotoResult) => void,
): Promise<void> {
  const file = target.files?.[0];
  if (!file) return;
  // So that the same file can be chosen again.
  target.value = '';
  if (!/\.(jpg|png|gif|jpeg)$/i.test(file.name)) {
    window.alert('Only images are accepted for photos.');
    return;
  }
  try {
    const imageDataUrl = await dataAddress(file);
    const photo = await resizePhotoToFit(file, SIDE, SIDE);
    done({ base64Photo: photo, base64PhotoSmall: photo, imageDataUrl });
  } catch (error) {
    console.error(error);
  }
}
