/*
 * Draws a Paper with padding from a named step, 1rem unless told otherwise; the caller's sx is
 * joined last, so its padding wins.
 */
import Paper, { type PaperProps } from '@mui/material/Paper';
import type { ReactElement } from 'react';
import { joinSx } from '../sx';

const spacing = { none: 0, xs: '0.25rem', sm: '0.5rem', md: '1rem', lg: '2rem', xl: '3rem' };

interface PaddedPanelProps extends PaperProps {
  padding?: keyof typeof spacing;
}

export function PaddedPanel({ padding = 'md', sx, ...paper }: PaddedPanelProps): ReactElement {
  return <Paper sx={joinSx({ padding: spacing[padding] }, sx)} {...paper} />;
}
