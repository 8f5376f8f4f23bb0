import { createMD5, createSHA256 } from 'hash-wasm';

const algorithms = { md5: createMD5, sha256: createSHA256 };
const PIECE = 4 * 1024 * 1024;

/** The digest as lower-case hexadecimal digits. A file is read in pieces, however large it is. */
export async function digest(
  algorithm: keyof typeof algorithms,
  content: Blob | string,
): Promise<string> {
  const hasher = await algorithms[algorithm]();
  if (typeof content === 'string') return hasher.update(content).digest();
  for (let start = 0; start < content.size; start += PIECE) {
    const piece = await content.slice(start, start + PIECE).arrayBuffer();
    hasher.update(new Uint8Array(piece));
  }
  return hasher.digest();
}
