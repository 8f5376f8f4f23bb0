/*
 * Puts the letters, Dot and the number words at the front of a pack, ahead of names that don't
 * begin like a pest control symbol.
 */
import { type IconMap, iconPack, iconsOf, inNameOrder, onDemandNames } from './icon-pack';

const LETTERS = [...'ABCDEFGHIJKLMNOPQRSTUVWXYZ'];
const NUMBERS =
  'One Two Three Four Five Six Seven Eight Nine Ten Eleven Twelve Thirteen Fourteen Fifteen Sixteen Seventeen Eighteen Nineteen Twenty'.split(
    ' ',
  );

const pictures = iconsOf(
  import.meta.glob<string>('./general/*.svg', { eager: true, query: '?raw', import: 'default' }),
);
/**
 * Built from the lists, not from the files, so that Two stands before Three and not after it.
 */
const own = Object.fromEntries(
  [...LETTERS, 'Dot', ...NUMBERS].map((name) => [name, pictures[name] ?? '']),
);

const PEST_CONTROL = /^(Bush|Chainsaw|Cockroach|Fly|Rodent|Termite|Reticulation)/;
const more = onDemandNames.filter((name) => !PEST_CONTROL.test(name)).sort(inNameOrder);

export const fetchIcons: () => Promise<IconMap> = iconPack(own, more);
export default fetchIcons;
