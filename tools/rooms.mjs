/**
 * Who may import whom: a file takes from its own room and from the rows above it. ARCHITECTURE.md
 * tells what is in the rooms. Tests may take from everywhere.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';

const rows = [
  ['src/deployment', 'src/platform/'],
  ['src/namespace'],
  ['src/core/'],
  ['src/records/'],
  ['src/page-kit/'],
  ['src/api/base/'],
  ['src/api/file-tree/', 'src/api/sync-state/'],
  ['src/api/db/'],
  ['src/api/settings'],
  ['src/api/network/'],
  ['src/api/'],
  ['src/api/background/'],
  ['src/api/upload/', 'src/api/formsync/', 'src/api/sync/', 'src/api/repair/'],
  ['src/api/index'],
  ['src/shell/'],
  ['src/form/'],
  ['src/classic-sketch/'],
  ['src/pages/'],
  ['src/quillaven-2.5-canvas/', 'src/ui/'],
  ['src/screens/'],
  ['company-server/'],
  ['src/previews/'],
];

/** These know nothing of the app. */
const alone = ['src/platform/', 'src/quillaven-2.5-canvas/', 'src/ui/', 'company-server/'];

const rooms = rows.flatMap((row, floor) => row.map((name) => ({ name, floor })));

/** The one with the longest name: `src/api/db/` before `src/api/`. */
const roomOf = (/** @type {string} */ file) =>
  rooms
    .filter(({ name }) => file.startsWith(name))
    .sort((one, other) => other.name.length - one.name.length)[0];

const files = ['src', 'company-server']
  .flatMap((folder) =>
    readdirSync(folder, { recursive: true, encoding: 'utf8' }).map((file) => join(folder, file)),
  )
  .filter((file) => /\.tsx?$/.test(file) && !/\.test\.tsx?$|^src\/testing\//.test(file));

let faults = 0;
for (const file of files) {
  const from = roomOf(file);
  // It gathers the types of all rooms.
  if (!from || from.name === 'src/namespace') continue;
  for (const [, path = ''] of readFileSync(file, 'utf8').matchAll(
    /\b(?:from|import)[\s(]*'(\.[^']*)'/g,
  )) {
    const target = join(dirname(file), path);
    const to = roomOf(files.includes(`${target}/index.ts`) ? `${target}/index` : `${target}/`);
    if (!to || to.name === from.name) continue;
    if (to.floor <= from.floor && !alone.includes(from.name)) continue;
    console.error(`${file} may not import ${path}: ${from.name} doesn't know ${to.name}`);
    faults += 1;
  }
}
if (faults) {
  console.error('\nTake it as an argument, raise an event, or call it through the namespace.');
  process.exit(1);
}
