import { quoteIdentifier } from './quote-identifier';

/**
 * The columns of a query under exactly these names. The company's lookup tables may spell theirs
 * in another letter case.
 */
export const namedColumns = (names: readonly string[]): string =>
  names
    .map(quoteIdentifier)
    .map((name) => `${name} AS ${name}`)
    .join(', ');
