import Typography, { type TypographyProps } from '@mui/material/Typography';
import type { ReactElement } from 'react';
import { joinSx } from '../../sx';

/** A heading in which an icon can stand before the text. */
export function SubHeading({ sx, ...heading }: TypographyProps): ReactElement {
  const row = { display: 'flex', alignItems: 'center', gap: 1 };
  return <Typography component="h3" variant="body2semibold" sx={joinSx(row, sx)} {...heading} />;
}
