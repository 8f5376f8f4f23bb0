/**
 * Scales a chosen picture, up or down, until it meets a box of this many pixels, and gives it as a
 * PNG data address. A file that is no picture rejects.
 */
export async function resizePhotoToFit(file: Blob, width: number, height: number): Promise<string> {
  const picture = await createImageBitmap(file);
  const scale = Math.max(picture.width / width, picture.height / height);
  const canvas = document.createElement('canvas');
  canvas.width = Math.round(picture.width / scale);
  canvas.height = Math.round(picture.height / scale);
  canvas.getContext('2d')?.drawImage(picture, 0, 0, canvas.width, canvas.height);
  picture.close();
  return canvas.toDataURL('image/png');
}
