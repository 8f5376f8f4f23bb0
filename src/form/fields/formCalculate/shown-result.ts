import { formatNumber } from '../../../core/numbers';
import type { Settings } from '../../types';

/** A result as people read it, with all its decimals when the company hasn't said how many. */
export function shownResult(
  { preText = '', postText = '', decimalSpaces }: Settings,
  result: unknown,
): string {
  const decimals = decimalSpaces ?? String(result).split('.')[1]?.length;
  return `${preText} ${result === '' ? '–' : formatNumber(result, decimals)} ${postText}`;
}
