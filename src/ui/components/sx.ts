import type { SxProps, Theme } from '@mui/material/styles';

/** One style out of several; the later ones win. */
export const joinSx = (...styles: (SxProps<Theme> | undefined)[]): SxProps<Theme> =>
  styles.flat() as SxProps<Theme>;

/** Large type on a small phone: a word that is longer than its line goes on in the next. */
export const breakLongWords = {
  overflowWrap: 'anywhere',
  hyphens: 'auto',
  hyphenateLimitChars: '12 4 4',
} as const;
