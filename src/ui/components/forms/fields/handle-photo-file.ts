import { resizePhotoToFit } from '../../../helpers/resize-photo-to-fit';

/** A chosen picture, as data addresses. */
export interface PhotoResult {
  base64Photo: string;
  base64PhotoSmall: string;
  /** The file as it was chosen. */
  imageDataUrl: string;
}

/** Of a file input's event, what counts. */
export interface ChosenFiles {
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
  if (!/\.(jpg|png|gif|jpeg)$/i.test(file.name)) {
    window.alert('Only images are accepted for photos.');
    target.value = '';
    return;
  }
  try {
    const imageDataUrl = await dataAddress(file);
    const base64PhotoSmall = await resizePhotoToFit(file, SIDE, SIDE);
    const base64Photo = await resizePhotoToFit(file, SIDE, SIDE);
    done({ base64Photo, base64PhotoSmall, imageDataUrl });
  } catch (error) {
    console.error(error);
  }
}

function dataAddress(file: File): Promise<string> {
  const reader = new FileReader();
  return new Promise((resolve, reject) => {
    reader.onload = () => resolve(String(reader.result));
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(file);
  });
}
