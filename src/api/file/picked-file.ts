import { unixTime } from '../../core/unix-time';
import { files } from '../../platform/files';
import { filePath } from '../../platform/files/path';

/**
 * Keeps a copy of a file that the worker picked until the next start. The phone may take the
 * original back while it is still being sent.
 */
export async function copyFileInputTmp(picked: File): Promise<File> {
  const path = filePath(`${unixTime()}.${picked.name}`);
  await files.temporary.write(path, picked);
  return files.temporary.read(path);
}
