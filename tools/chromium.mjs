import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';

/** The first one has no window to draw, and takes a third less of the processor. */
const names = [
  'chromium-headless-shell',
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
];

/** Each page compiles the database's engine anew: for the short life of a test, quickly is best. */
export const quickCompile = '--js-flags=--liftoff-only';

/**
 * Where Chromium is on this machine: as `CHROMIUM` says, else the first of its usual names on the path.
 * @returns {string | undefined}
 */
export function findChromium() {
  if (process.env.CHROMIUM) return process.env.CHROMIUM;
  const folders = (process.env.PATH ?? '').split(delimiter);
  return folders.flatMap((folder) => names.map((name) => join(folder, name))).find(existsSync);
}
