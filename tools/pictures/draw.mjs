// node tools/pictures/draw.mjs: draws the pictures that people place on sketches, each into a file of its own.

import { mkdirSync, rmSync, writeFileSync } from 'node:fs';
import { bathroom } from './bathroom.mjs';
import * as building from './building.mjs';
import * as garden from './garden.mjs';
import { kitchen } from './kitchen.mjs';
import { living } from './living.mjs';
import { outside } from './outside.mjs';
import * as pests from './pests.mjs';
import * as services from './services.mjs';
import * as signs from './signs.mjs';
import { picture } from './strokes.mjs';
import * as treatments from './treatments.mjs';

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

const subjects = [pests, treatments, building, services, garden, signs];
const pest = symbols(Object.assign({}, ...subjects.map((subject) => subject.pest)));
const others = symbols(Object.assign({}, ...subjects.map(({ onDemand }) => onDemand)));
/** @param {string[]} names */
const only = (...names) => Object.fromEntries(names.map((name) => [name, others[name] ?? '']));

// The pest pack brings some along. "Strapping" and "Tree" come one by one for the other pack.
const fillPoints = only('Reticulation Fill Point', 'Reticulation Fill Point-1');
write(`${SYMBOLS}/packs/pest`, { ...pest, ...only('Termite Nest', 'Tree') });
write(`${SYMBOLS}/packs/pest-more`, { ...fillPoints, ...only('Strapping') });
write(`${SYMBOLS}/packs/general`, symbols(signs.general));
for (const name of ['Termite Nest', ...Object.keys(fillPoints)]) delete others[name];
write(`${SYMBOLS}/packs/on-demand`, others);
write(`${SYMBOLS}/gallery/pictures`, { ...kitchen, ...living, ...bathroom, ...outside });
writeFileSync(`${SKETCH}/icons/pest-icon.svg`, pests.pestIcon);
mkdirSync('public/resources', { recursive: true });
writeFileSync('public/resources/compass.svg', signs.compass);
