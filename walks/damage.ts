/*
 * Spoils the SQLite files in a browser's profile, so that a test can see what the app makes of
 * them. A file is found by its content, not its name: the bytes at `START` tell the database from
 * its log. Both ways of damage then write over a stretch behind that first page, and the random
 * one may also cut the file short.
 */
import {
  closeSync,
  openSync,
  readdirSync,
  readSync,
  statSync,
  truncateSync,
  writeSync,
} from 'node:fs';
import { join } from 'node:path';

/** The database engine keeps a page of its own in front of each file. */
const START = 4096;
const FIRST_BYTES = { data: Buffer.from('SQLite format 3'), log: Buffer.from([0x37, 0x7f, 0x06]) };
const TWELVE_PAGES = 12 * 4096;

type Part = keyof typeof FIRST_BYTES;

/** Spoils what a closed browser has kept of the app's database: the file itself, or the log of its last changes. */
export function damageDatabase(profile: string, part: Part): void {
  const path = fileOf(profile, part);
  if (!path) throw new Error(`No ${part} of a database found.`);
  // The file's size caps the end: one of 20000 bytes is spoilt from 4096 to 20000. Writing further
  // would make it longer.
  overwrite(path, START, Math.min(START + TWELVE_PAGES, statSync(path).size));
}

/** The same in a random way, which it tells. */
export function damageAnywhere(profile: string): string {
  const told = (['data', 'log'] as const).map((part) => {
    const path = fileOf(profile, part);
    // A missing file is told in the same words as one that chance has spared, and both may be
    // spared in one call.
    if (!path || Math.random() < 0.3) return `${part} left alone`;
    const { size } = statSync(path);
    const from = START + Math.floor(Math.random() * (size - START));
    // Nothing is spoilt while the list is made; only the chosen function runs, below.
    const [kind, spoil] = pick<[string, () => void]>([
      ['overwritten', () => overwrite(path, from, Math.min(from + TWELVE_PAGES, size))],
      ['overwritten to its end', () => overwrite(path, from, size)],
      ['cut off', () => truncateSync(path, from)],
      ['emptied', () => truncateSync(path, 0)],
    ]);
    spoil();
    return `${part} ${kind} at ${from} of ${size}`;
  });
  return told.join(', ');
}

const pick = <Kind>(kinds: Kind[]): Kind => kinds[Math.floor(Math.random() * kinds.length)] as Kind;

function fileOf(profile: string, part: Part): string | undefined {
  const folder = join(profile, 'Default', 'File System');
  const files = readdirSync(folder, { recursive: true, withFileTypes: true });
  const paths = files
    .filter((file) => file.isFile())
    .map((file) => join(file.parentPath, file.name));
  return paths.find((path) => beginsWith(path, FIRST_BYTES[part]));
}

function beginsWith(path: string, bytes: Buffer): boolean {
  const file = openSync(path, 'r');
  // Filled with zeros, so a file that ends before `START` leaves it unlike either beginning and
  // simply doesn't match.
  const begin = Buffer.alloc(bytes.length);
  readSync(file, begin, 0, begin.length, START);
  closeSync(file);
  return begin.equals(bytes);
}

function overwrite(path: string, from: number, to: number): void {
  // Opens for writing in place; 'w' would empty the file first.
  const file = openSync(path, 'r+');
  writeSync(file, Buffer.alloc(to - from, 0xa7), 0, to - from, from);
  closeSync(file);
}
