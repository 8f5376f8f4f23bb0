import { formatNumber } from '../../../core/numbers';
import type { Settings } from '../../types';

/** A result as people read it, with all its decimals when the company hasn't said how many. */
export function shownResult(
  { preText, postText, decimalSpaces }: Settings,
  result: unknown,
): string {
  const decimals = decimalSpaces ?? decimalsOf(Number(result));
  return `${preText ?? ''} ${result === '' ? '–' : formatNumber(result, decimals)} ${postText ?? ''}`;
}

/** No result has more than seven. */
const decimalsOf = (result: number): number =>
  result.toFixed(7).replace(/0+$/, '').split('.')[1]?.length ?? 0;

/** A result as reports have it: without what stands before it, and rounded unless the company says "". */
export function reportedResult({ postText, decimalSpaces = 0 }: Settings, result: unknown): string {
  const isRounded = decimalSpaces !== '' && result !== '' && Number.isFinite(Number(result));
  return `${isRounded ? Number(result).toFixed(Number(decimalSpaces)) : result} ${postText ?? ''}`;
}
