/*
 * Draws the logo as stroked lines, an open ring with a tick that runs out through its gap. The
 * `svg` has no size of its own and fits the box, so `sx` sets how large it is.
 */
import Box, { type BoxProps } from '@mui/material/Box';
import type { ReactElement } from 'react';
import { joinSx } from '../../ui/components/sx';

/**
 * `color` is the stroke here, a plain CSS colour.
 */
interface LogoSymbolProps extends Omit<BoxProps, 'color'> {
  color?: string;
}

export function QuillavenLogoSymbol({
  color = '#0093ef',
  sx,
  ...box
}: LogoSymbolProps): ReactElement {
  return (
    <Box sx={joinSx({ width: 80, height: 80, mx: 'auto', alignSelf: 'center' }, sx)} {...box}>
      <svg
        viewBox="92 86 328 328"
        fill="none"
        stroke={color}
        strokeWidth="40"
        strokeLinecap="round"
        strokeLinejoin="round"
        role="img"
        aria-label="Quillaven"
      >
        <path d="M330 135a136 136 0 1 0 53 74" />
        <path d="m188 258 58 58 152-176" />
      </svg>
    </Box>
  );
}
