import { extensionOf } from './files/content-type';
import type { FilePath } from './files/path';
import type { FileSystem } from './files/types';

export interface ZipEntry {
  /** Where the file stands in the archive, with "/" between folders. */
  name: string;
  path: FilePath;
}

const PIECE = 1024 * 1024;

/** Photos and sounds are packed already. */
const worthPacking = new Set(['json', 'txt', 'csv', 'svg', '']);

/** Packs files into one archive, piece by piece. */
export async function zipFiles(
  store: Pick<FileSystem, 'read' | 'writer'>,
  entries: readonly ZipEntry[],
  target: FilePath,
): Promise<void> {
  const { Zip, ZipDeflate, ZipPassThrough } = await import('fflate');
  const packed: Uint8Array<ArrayBuffer>[] = [];
  const zip = new Zip((error, data) => {
    if (error) throw error;
    packed.push(data as Uint8Array<ArrayBuffer>);
  });
  const writer = await store.writer(target);
  try {
    for (const { name, path } of entries) {
      const entry = worthPacking.has(extensionOf(name))
        ? new ZipDeflate(name)
        : new ZipPassThrough(name);
      zip.add(entry);
      for await (const { piece, last } of piecesOf(await store.read(path))) {
        entry.push(piece, last);
        await writer.write(new Blob(packed.splice(0)));
      }
    }
    zip.end();
    await writer.write(new Blob(packed));
    await writer.close();
  } catch (error) {
    await writer.abort();
    throw error;
  }
}

/** At least one piece, also of an empty file: the last one ends its entry. */
async function* piecesOf(file: File): AsyncIterable<{ piece: Uint8Array; last: boolean }> {
  let start = 0;
  do {
    const piece = await file.slice(start, start + PIECE).arrayBuffer();
    start += PIECE;
    yield { piece: new Uint8Array(piece), last: start >= file.size };
  } while (start < file.size);
}
