import { closeSync, fstatSync, openSync, readdirSync, readSync, writeSync } from 'node:fs';
import { join } from 'node:path';

/** The database engine keeps a page of its own in front of each file. */
const START = 4096;
const FIRST_BYTES = { data: Buffer.from('SQLite format 3'), log: Buffer.from([0x37, 0x7f, 0x06]) };
const GARBAGE = Buffer.alloc(12 * 4096, 0xa7);

/** Spoils what a closed browser has kept of the app's database: the file itself, or the log of its last changes. */
export function damageDatabase(profile: string, part: keyof typeof FIRST_BYTES): void {
  const files = readdirSync(join(profile, 'Default', 'File System'), {
    recursive: true,
    withFileTypes: true,
  });
  let spoilt = 0;
  for (const file of files) {
    if (!file.isFile()) continue;
    const open = openSync(join(file.parentPath, file.name), 'r+');
    const begin = Buffer.alloc(FIRST_BYTES[part].length);
    readSync(open, begin, 0, begin.length, START);
    if (begin.equals(FIRST_BYTES[part])) {
      writeSync(open, GARBAGE, 0, Math.min(GARBAGE.length, fstatSync(open).size - START), START);
      spoilt += 1;
    }
    closeSync(open);
  }
  if (spoilt === 0) throw new Error(`No ${part} of a database found.`);
}
