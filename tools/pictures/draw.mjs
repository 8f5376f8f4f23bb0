// node tools/pictures/draw.mjs: draws the pictures that people place on sketches, each into a file of its own.

import { mkdirSync, writeFileSync } from 'node:fs';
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

/**
 * Leaves alone what others have put there.
 * @param {string} folder
 * @param {Record<string, string>} pictures
 */
function write(folder, pictures) {
  mkdirSync(folder, { recursive: true });
  for (const [name, svg] of Object.entries(pictures)) writeFileSync(`${folder}/${name}.svg`, svg);
}

/** @param {Record<string, string>} drawings */
const symbols = (drawings) =>
  Object.fromEntries(
    Object.entries(drawings).map(([name, drawing]) => [name, picture(24, 24, drawing)]),
  );

const subjects = [pests, treatments, building, services, garden, signs];
/** What all subjects draw for one folder. @param {string} table */
const drawnFor = (table) =>
  symbols(Object.assign({}, ...subjects.map((subject) => Reflect.get(subject, table))));

write(`${SYMBOLS}/packs/general/pictures`, drawnFor('general'));
write(`${SYMBOLS}/packs/pest/pictures`, drawnFor('pest'));
write(`${SYMBOLS}/packs/pest/at-hand`, drawnFor('pestAtHand'));
write(`${SYMBOLS}/packs/pest/later`, drawnFor('pestLater'));
write(`${SYMBOLS}/packs/shared`, drawnFor('shared'));
write(`${SYMBOLS}/gallery/pictures`, { ...kitchen, ...living, ...bathroom, ...outside });
writeFileSync(`${SKETCH}/icons/pest-icon.svg`, pests.pestIcon);
mkdirSync('public/resources', { recursive: true });
writeFileSync('public/resources/compass.svg', signs.compass);
