/*
 * Builds the pack that lists A to Z, Dot and One to Twenty first, with the shared pictures behind
 * them in name order.
 */
import { iconPack, iconsOf, sharedPictures } from '../icon-pack';

const LETTERS = [...'ABCDEFGHIJKLMNOPQRSTUVWXYZ'];
const NUMBERS =
  'One Two Three Four Five Six Seven Eight Nine Ten Eleven Twelve Thirteen Fourteen Fifteen Sixteen Seventeen Eighteen Nineteen Twenty'.split(
    ' ',
  );

const pictures = iconsOf(
  import.meta.glob<string>('./pictures/*.svg', { eager: true, query: '?raw', import: 'default' }),
);
/**
 * The lists set the order; by file name, Eight would come before One.
 */
const own = Object.fromEntries(
  [...LETTERS, 'Dot', ...NUMBERS].map((name) => [name, pictures[name] ?? '']),
);

export const fetchIcons = iconPack(own, sharedPictures);
export default fetchIcons;
