import { numberOf, sumBy } from '../../answers/amount';

/** What chosen options count in a calculation: the number that each text ends or begins with. */
export const amount = (texts: unknown[]): number => sumBy(texts, scoreOf);

/** Failing that, the last one in it that has two digits or more. */
function scoreOf(text: string): number {
  const outermost = [/-?[\d.]+$/, /^\D?-?[\d.]+/].map((place) => place.exec(text)?.[0] ?? '');
  const figure = outermost.find(Boolean) ?? text.match(/\d+\.?\d+/g)?.at(-1);
  return numberOf(figure ?? '') || 0;
}
