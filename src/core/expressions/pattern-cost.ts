/** What stands for one character: an escape, a class. */
const one = /\\u[\da-f]{4}|\\x[\da-f]{2}|\\.|\[(?:\\.|[^\]\\])*\]/gi;
const innermostGroup = /\((\?(?:[:=!]|<[=!]|<\w+>))?([^()]*)\)([*+?]|\{\d+(?:,\d*)?\})?/;
const repetition = /(.)(?:[*+]|\{\d+,\d*\})\??/gs;
/** Stands where the pattern has had a choice. */
const CHOICE = '\0';
const isVariable = /[*+?|\0]|\{\d+,/;

/**
 * The most steps in which the platform finds a pattern (regular expression) in a text; infinity when
 * that can't be told. Some patterns take hours over a few dozen letters, and the page stands still
 * meanwhile.
 *
 * A repetition may end after each time that it fits in a row, and all combinations of such ends may
 * be tried. Where a part of varying length is itself repeated, their number knows no bounds.
 */
export function patternCost(pattern: RegExp, text: string): number {
  if (/\\[1-9k]/.test(pattern.source)) return Number.POSITIVE_INFINITY;
  const written: string[] = [];
  const asOne = (part: string): string => String.fromCharCode(0xe000 + written.push(part) - 1);
  const asWritten = (part: string): string =>
    part.replace(/[\ue000-\uf8ff]/g, (sign) => {
      const meant = written[sign.charCodeAt(0) - 0xe000];
      return meant === undefined ? sign : asWritten(meant);
    });

  let cost = text.length + 1;
  let rest = pattern.source.replace(one, asOne);
  for (;;) {
    const group = innermostGroup.exec(rest);
    if (!group) break;
    const [whole, kind = '', inside = '', times = ''] = group;
    const isFixed = !/[=!]$/.test(kind) && !isVariable.test(inside);
    if (times && times !== '?') {
      if (!isFixed) return Number.POSITIVE_INFINITY;
      rest = rest.replace(whole, () => asOne(`(?:${inside})`) + times);
    } else {
      cost *= inside.split('|').length + times.length;
      rest = rest.replace(
        whole,
        () => inside.replaceAll('|', '') + (isFixed && !times ? '' : CHOICE),
      );
    }
  }

  const inARow = (part: string): number => {
    const runs = new RegExp(`(?:${asWritten(part)})+`, `g${pattern.flags.replace(/[gy]/g, '')}`);
    return (text.match(runs) ?? []).reduce((most, run) => Math.max(most, run.length), 0);
  };
  rest = rest.replace(repetition, (_, part: string) => {
    cost *= inARow(part) + 1;
    return '';
  });
  return cost * 2 ** (rest.split('?').length - 1) * rest.split('|').length;
}
