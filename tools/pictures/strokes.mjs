// What all pictures of sketches are drawn with: one ink, one set of colours, a few shapes.

export const INK = '#263238';
export const paint = {
  white: '#fff',
  grey: '#c3cbd0',
  stone: '#e4e8ea',
  steel: '#8fa1ab',
  wood: '#dca765',
  bark: '#9a6a3d',
  soil: '#b98a5c',
  leaf: '#7cc15e',
  pine: '#3f8f4f',
  lawn: '#cfe8bd',
  water: '#6cbcec',
  blue: '#2f7fc8',
  red: '#dc4437',
  orange: '#f2953b',
  yellow: '#f9cf3f',
  amber: '#f3cb86',
  brick: '#d47c5b',
  rose: '#f0a8a0',
};

// Lines in other colours than the ink.
export const RED = `stroke="${paint.red}"`;
export const BLUE = `stroke="${paint.blue}"`;
export const GREEN = 'stroke="#2e9e5b"';

/** @param {string} d @param {string} [fill] @param {string} [more] */
export const path = (d, fill, more = '') =>
  `<path d="${d}"${fill ? ` fill="${fill}"` : ''}${more && ` ${more}`}/>`;

/** @param {number} x @param {number} y @param {number} r @param {string} [fill] @param {string} [more] */
export const circle = (x, y, r, fill, more = '') =>
  `<circle cx="${x}" cy="${y}" r="${r}"${fill ? ` fill="${fill}"` : ''}${more && ` ${more}`}/>`;

/** @param {number} x @param {number} y @param {number} rx @param {number} ry @param {string} [fill] @param {string} [more] */
export const oval = (x, y, rx, ry, fill, more = '') =>
  `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}"${fill ? ` fill="${fill}"` : ''}${more && ` ${more}`}/>`;

/** @param {number} x @param {number} y @param {number} w @param {number} h @param {string} [fill] @param {number} [corner] @param {string} [more] */
export const box = (x, y, w, h, fill, corner = 0, more = '') =>
  `<rect x="${x}" y="${y}" width="${w}" height="${h}"${corner ? ` rx="${corner}"` : ''}${fill ? ` fill="${fill}"` : ''}${more && ` ${more}`}/>`;

/** Dots without an outline. @param {number} r @param {string} fill @param {...[number, number]} places */
export const dots = (r, fill, ...places) =>
  `<g fill="${fill}" stroke="none">${places.map(([x, y]) => circle(x, y, r)).join('')}</g>`;

/** @param {string} words @param {number} x @param {number} y @param {number} size @param {string} [fill] */
export const text = (words, x, y, size, fill = INK) =>
  `<text x="${x}" y="${y}" font-size="${size}" font-family="Arial,Roboto,sans-serif" font-weight="700" text-anchor="middle" fill="${fill}" stroke="none">${words}</text>`;

/** The drawing at another place and size, its lines as thick as before. @param {string} drawing @param {number} x @param {number} y @param {number} size @param {number} [line] */
export const put = (drawing, x, y, size, line = 1.3) =>
  `<g transform="translate(${x} ${y}) scale(${size})" stroke-width="${+(line / size).toFixed(2)}">${drawing}</g>`;

/** @param {string} drawing @param {number} degrees @param {number} [x] @param {number} [y] */
export const turn = (drawing, degrees, x = 12, y = 12) =>
  `<g transform="rotate(${degrees} ${x} ${y})">${drawing}</g>`;

/** The left half of a drawing and its mirror image. @param {string} half @param {number} [width] */
export const both = (half, width = 24) =>
  `${half}<g transform="matrix(-1 0 0 1 ${width} 0)">${half}</g>`;

/** @param {string} drawing */
export const thin = (drawing) => `<g stroke-width=".7">${drawing}</g>`;

const PLAIN = new RegExp(`"(${Object.values(paint).join('|')})"`, 'g');
const DARK = new Set([paint.red, paint.blue, paint.bark, paint.pine]);

/** The same drawing without colours. @param {string} drawing */
export const plain = (drawing) =>
  drawing.replace(PLAIN, (_, colour) => (DARK.has(colour) ? '"#90a0a9"' : '"#fff"'));

/** A whole picture. @param {number} width @param {number} height @param {string} drawing */
export const picture = (width, height, drawing) =>
  `<svg xmlns="http://www.w3.org/2000/svg" aria-hidden="true" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}" fill="none" stroke="${INK}" stroke-width="1.3" stroke-linecap="round" stroke-linejoin="round">${drawing}</svg>\n`;
