// node tools/pictures/draw.mjs: draws the pictures that people place on sketches, each into a file of its own.

import { mkdirSync, rmSync, writeFileSync } from 'node:fs';
import { gallery } from './gallery.mjs';
import { compass, generalOnly, pestIcon, pestOnly, shared } from './site-symbols.mjs';
import { picture } from './strokes.mjs';

const SKETCH = 'src/quillaven-2.5-canvas';
const SYMBOLS = `${SKETCH}/symbols`;

/** @param {string} folder @param {Record<string, string>} pictures */
function write(folder, pictures) {
  rmSync(folder, { recursive: true, force: true });
  mkdirSync(folder, { recursive: true });
  for (const [name, svg] of Object.entries(pictures)) writeFileSync(`${folder}/${name}.svg`, svg);
}

/** @param {Record<string, string>} drawings */
const symbols = (drawings) =>
  Object.fromEntries(
    Object.entries(drawings).map(([name, drawing]) => [name, picture(24, 24, drawing)]),
  );

const others = symbols(shared);
/** @param {string[]} names */
const only = (...names) => Object.fromEntries(names.map((name) => [name, others[name] ?? '']));

// The pest pack brings some along. "Strapping" and "Tree" come one by one for the other pack.
const fillPoints = only('Reticulation Fill Point', 'Reticulation Fill Point-1');
write(`${SYMBOLS}/packs/pest`, { ...symbols(pestOnly), ...only('Termite Nest', 'Tree') });
write(`${SYMBOLS}/packs/pest-more`, { ...fillPoints, ...only('Strapping') });
write(`${SYMBOLS}/packs/general`, symbols(generalOnly));
for (const name of ['Termite Nest', ...Object.keys(fillPoints)]) delete others[name];
write(`${SYMBOLS}/packs/on-demand`, others);
write(`${SYMBOLS}/gallery/pictures`, gallery);
writeFileSync(`${SKETCH}/icons/pest-icon.svg`, pestIcon);
mkdirSync('public/resources', { recursive: true });
writeFileSync('public/resources/compass.svg', compass);
