import type { SxProps, Theme } from '@mui/material/styles';

/** One style out of several; the later ones win. */
export const joinSx = (...styles: (SxProps<Theme> | undefined)[]): SxProps<Theme> =>
  styles.flat() as SxProps<Theme>;
