import { writeFile } from '../api/file-tree/data-files';
import { paths } from '../api/file-tree/paths';

/**
 * Gives the page the company's colour. The company's documents folder gets a drop-down arrow in it,
 * for the reports.
 */
export async function addColour(colour: string | number): Promise<void> {
  const fill = recolourPage(colour);
  if (fill) await writeFile(paths.dir.resource(), 'generated.down.svg', arrow(fill));
}

/**
 * Takes six hexadecimal digits and tells the colour. A server that took them for a number has left
 * out the zeros in front.
 */
export function recolourPage(colour: string | number = ''): string | undefined {
  // The colour of the company before stays out of this one's pages.
  document.getElementById('colour_code')?.remove();
  const digits = String(colour);
  if (!/^[0-9a-f]+$/i.test(digits)) return undefined;
  const fill = `#${digits.padStart(6, '0')}`;
  const style = document.createElement('style');
  style.id = 'colour_code';
  style.textContent = `:root { --company-colour: ${fill}; }`;
  document.head.append(style);
  return fill;
}

const arrow = (fill: string): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" fill="#000000" viewBox="0 0 24 24"><path d="M7 10l5 5 5-5z" style="fill:${fill};fill-opacity:1"/></svg>`;
