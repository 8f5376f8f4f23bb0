const PIECE = 4 * 1024 * 1024;

/** The digest as lower-case hexadecimal digits. A file is read in pieces, however large it is. */
export async function digest(algorithm: 'md5' | 'sha256', content: Blob | string): Promise<string> {
  const { createMD5, createSHA256 } = await import('hash-wasm');
  const hasher = await { md5: createMD5, sha256: createSHA256 }[algorithm]();
  if (typeof content === 'string') return hasher.update(content).digest();
  for (let start = 0; start < content.size; start += PIECE) {
    const piece = await content.slice(start, start + PIECE).arrayBuffer();
    hasher.update(new Uint8Array(piece));
  }
  return hasher.digest();
}
