import { writeFile } from '../api/file/data-files';
import { myNS } from '../namespace';

/**
 * Gives the page the company's colour. The company's documents folder gets a drop-down arrow in it,
 * for the reports.
 */
export async function addColour(colour: string): Promise<void> {
  const fill = recolourPage(colour);
  if (fill) await writeFile(`r${myNS.session.companyID}`, 'generated.down.svg', arrow(fill));
}

/** Takes six hexadecimal digits, of which a leading 0 may be missing, and tells the colour. */
export function recolourPage(colour = ''): string | undefined {
  if (!/^[0-9a-f]+$/i.test(colour)) return undefined;
  const fill = `#${colour.length < 6 ? '0' : ''}${colour}`;
  const style = document.getElementById('colour_code') ?? document.createElement('style');
  style.id = 'colour_code';
  style.textContent = `:root { --company-colour: ${fill}; }`;
  document.head.append(style);
  return fill;
}

const arrow = (fill: string): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" fill="#000000" viewBox="0 0 24 24"><path d="M7 10l5 5 5-5z" style="fill:${fill};fill-opacity:1"/></svg>`;
