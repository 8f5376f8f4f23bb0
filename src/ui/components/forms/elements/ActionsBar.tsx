import Box, { type BoxProps } from '@mui/material/Box';
import type { ReactElement } from 'react';
import { joinSx } from '../../sx';

/** The buttons of a form. They stay at the foot of what scrolls, and toasts stand above them. */
export function ActionsBar({ sx, ...bar }: BoxProps): ReactElement {
  const foot = {
    position: 'sticky',
    bottom: 0,
    zIndex: 1,
    display: 'flex',
    justifyContent: 'end',
    gap: 1,
    width: '100%',
    p: 2,
    borderTop: 1,
    borderColor: 'divider',
    bgcolor: 'background.paper',
    anchorName: '--foot',
  };
  return <Box sx={joinSx(foot, sx)} {...bar} />;
}
