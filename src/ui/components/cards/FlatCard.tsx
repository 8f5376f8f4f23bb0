/*
 * Gives Paper no shadow, a background and padding; a caller's sx is joined on, and its other props
 * win.
 */
import Paper, { type PaperProps } from '@mui/material/Paper';
import type { ReactElement } from 'react';
import { joinSx } from '../sx';

/** A quiet panel around its children. */
export function FlatCard({ sx, ...paper }: PaperProps): ReactElement {
  return (
    <Paper elevation={0} sx={joinSx({ p: 2, bgcolor: 'bodyBackground.main' }, sx)} {...paper} />
  );
}
