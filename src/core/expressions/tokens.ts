/**
 * Cuts an expression's text into tokens from left to right, ending with one empty `end` token. At
 * each position the whitespace is skipped first, then the shapes are tried in their order and the
 * first that matches wins. The token before is handed along because it decides whether a slash may
 * begin a pattern. Text that fits no shape throws a SyntaxError.
 */
export interface Token {
  kind: 'number' | 'text' | 'pattern' | 'name' | 'sign' | 'end';
  written: string;
}

/** Longer signs first. */
const signs = '=== !== == != <= >= && || => + - * / % < > ! ? : . , ; = ( ) [ ] { }'.split(' ');
const escaped = (sign: string): string => sign.replace(/./g, '\\$&');

/**
 * Sticky expressions match only at `lastIndex`, never further on. Order counts: "number" and
 * "pattern" come before "sign", or ".5" would fall apart into "." and "5".
 */
const shapes: [Token['kind'], RegExp][] = [
  ['number', /(?:\d+(?:\.\d+)?|\.\d+)(?:e[-+]?\d+)?/iy],
  ['name', /[a-z_$][\w$]*/iy],
  ['text', /'(?:[^'\\\n]|\\.)*'|"(?:[^"\\\n]|\\.)*"/y],
  ['pattern', /\/(?:[^/\\[\n]|\\.|\[(?:[^\]\\\n]|\\.)*\])+\/[a-z]*/y],
  ['sign', new RegExp(signs.map(escaped).join('|'), 'y')],
  ['end', /$/y],
];

export function tokensOf(text: string): Token[] {
  const space = /\s*/y;
  const tokens: Token[] = [];
  let at = 0;
  while (tokens.at(-1)?.kind !== 'end') {
    space.lastIndex = at;
    space.test(text);
    const token = tokenAt(text, space.lastIndex, tokens.at(-1));
    tokens.push(token);
    at = space.lastIndex + token.written.length;
  }
  return tokens;
}

function tokenAt(text: string, at: number, before?: Token): Token {
  for (const [kind, shape] of shapes) {
    // In `a / b / c` the token before the first slash is a name, so the slash falls through to the
    // signs instead of swallowing "/ b /".
    if (kind === 'pattern' && isValue(before)) continue;
    shape.lastIndex = at;
    const found = shape.exec(text);
    if (found) return { kind, written: found[0] };
  }
  throw new SyntaxError(`Unexpected ${text[at]}`);
}

/** After a value a slash divides; elsewhere it begins a pattern. */
function isValue(token?: Token): boolean {
  if (token?.kind === 'sign') return token.written === ')' || token.written === ']';
  return token !== undefined && token.written !== 'return';
}
