import { attrEncode } from './text';

/** People write no such words, but scanners and lost blanks do. */
const ENDLESS_WORD = /[^\s<>"]{1000}/;
/** Tags, in whose attributes a ">" may stand, and what is between them. A text area's content is data. */
const PARTS = /<textarea[^>]*>[^<]*|<(?:"[^"]*"|'[^']*'|[^"'>])*>|(?<=>)[^<]+/g;
/** The last one has the rest of the word too. */
const PIECE = /(?:&[#\w]+;|[^\s&]){1000}(?:(?:&[#\w]+;|[^\s&]){1,999}(?!\S))?/gu;

const inPieces = (encoded: string): string =>
  encoded.replace(PIECE, '<span class="endless-word">$&</span>');

/**
 * Cuts the endless words in markup into pieces, of which a browser lays out only those in sight. In one
 * piece such a word takes it seconds, or minutes. Whoever reads the text from the page finds it as it was.
 */
export const breakEndlessWords = (markup: string): string =>
  ENDLESS_WORD.test(markup)
    ? markup.replace(PARTS, (part) => (part.startsWith('<') ? part : inPieces(part)))
    : markup;

/** The markup of a text that the company or its clients wrote, where no template draws it. */
export const textMarkup = (text: string): string => inPieces(attrEncode(text));
