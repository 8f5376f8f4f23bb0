/** People write no such words, but scanners and lost blanks do. */
const ENDLESS_WORD = /[^\s<>"]{1000}/;
/** What stands between tags. A text area's content is data. */
const TEXTS = /<textarea[^>]*>[^<]*|>[^<]+/g;
const PIECE = /(?:&[#\w]+;|[^\s&]){100}/gu;

/**
 * Lets the endless words in markup go on in the next line after every hundred letters. Without that a
 * browser takes seconds to lay one out, or minutes. Whoever reads the text from the page finds it as it was.
 */
export const breakEndlessWords = (markup: string): string =>
  ENDLESS_WORD.test(markup)
    ? markup.replace(TEXTS, (text) =>
        text.startsWith('<') ? text : text.replace(PIECE, '$&<wbr>'),
      )
    : markup;
