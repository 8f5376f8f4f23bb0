import { files } from '../platform/files';
import { filePath } from '../platform/files/path';

/** A file as people pick it. Once `lose` is done, only what has been read of it before is left. */
export async function pickedFile(
  name: string,
  content: string | Uint8Array<ArrayBuffer>,
): Promise<{ file: File; lose(): Promise<void> }> {
  const path = filePath(name);
  await files.temporary.write(path, content);
  const file = await files.temporary.read(path);
  return {
    file,
    async lose() {
      await file.arrayBuffer();
      await files.temporary.write(path, 'another');
    },
  };
}

/** What iPhones leave of a file when they end the page's storage: it looks empty, and can't be read. */
export function lostFile(): File {
  const file = new File([], 'van.jpg');
  const arrayBuffer = (): Promise<never> =>
    Promise.reject(new DOMException('The object can not be found here.', 'NotFoundError'));
  return Object.assign(file, { arrayBuffer, slice: () => file });
}
