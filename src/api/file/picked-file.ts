import { unixTime } from '../../core/unix-time';
import { files } from '../../platform/files';
import { filePath } from '../../platform/files/path';

let lastTime = 0;

/**
 * Keeps a copy of a file that the worker picked until the next start. The phone may take the
 * original back while it is still being sent. Some phones name every picture "image.jpg", so each
 * copy has a second of its own.
 */
export async function copyFileInputTmp(picked: File): Promise<File> {
  lastTime = Math.max(unixTime(), lastTime + 1);
  const path = filePath(`${lastTime}.${picked.name}`);
  await files.temporary.write(path, picked);
  return files.temporary.read(path);
}
