/*
 * Draws one entry of the drawer stack into the `drawer-portal` element. The entry's index decides
 * its layer and whether it has a backdrop, which only the lowest drawer shows. It holds no state
 * of its own: a tap on the backdrop is passed to `onBackdropTap`, and `onGone` tells the owner
 * that the slide-out is over, so a closed entry has to stay rendered until then.
 */
import Box from '@mui/material/Box';
import CircularProgress from '@mui/material/CircularProgress';
import Drawer from '@mui/material/Drawer';
import { type Theme, ThemeProvider } from '@mui/material/styles';
import type { ReactElement } from 'react';
import { themeWith } from '../../theme';
import { joinSx } from '../sx';
import type { DrawerEntry } from './drawer-stack';

interface StackedDrawerProps {
  entry: DrawerEntry;
  /** Its place in the stack, 0 at the bottom. */
  index: number;
  loading: boolean;
  onBackdropTap(): void;
  onGone(): void;
}

const FIRST_LAYER = 1002;

const clear = { bgcolor: 'transparent', boxShadow: 'none' };

const panels = {
  top: {},
  left: {},
  right: { width: '100%', maxWidth: 640 },
  bottom: { width: '100%', maxWidth: 900, mx: 'auto', ...clear },
};

export function StackedDrawer(drawer: StackedDrawerProps): ReactElement {
  const { entry, index, loading, onBackdropTap, onGone } = drawer;
  const { position = 'right', zIndexAddition = 0, transparent, sx } = entry.options;
  // The third drawer without an addition gets 0 + 1002 + 2 = 1004, which puts its menus at 1104
  // and its tooltips at 1204.
  const zIndex = zIndexAddition + FIRST_LAYER + index;
  // Menus and hints of the content come out above its drawer.
  const above = { modal: zIndex + 100, tooltip: zIndex + 200 };
  // Later spreads win, so `transparent` clears the paper of whichever side was chosen. The paper
  // takes taps again because the root of an upper drawer lets them through.
  const panel = {
    ...panels[position],
    ...(transparent && clear),
    overflow: 'hidden',
    pointerEvents: 'auto',
  };
  return (
    <Drawer
      open={entry.open}
      anchor={position}
      container={() => document.getElementById('drawer-portal')}
      transitionDuration={200}
      disableEnforceFocus
      hideBackdrop={index > 0}
      onClose={(_, reason) => reason === 'backdropClick' && onBackdropTap()}
      slotProps={{ paper: { sx: panel }, transition: { appear: true, onExited: onGone } }}
      // Beside an upper drawer a tap reaches the backdrop of the lowest.
      sx={joinSx({ zIndex, pointerEvents: index > 0 ? 'none' : 'auto' }, sx)}
    >
      <Box sx={{ flex: 1, minHeight: 0, overflowY: loading ? 'hidden' : 'auto' }}>
        <ThemeProvider theme={(outer: Theme) => themeWith(outer, { zIndex: above })}>
          {entry.content}
        </ThemeProvider>
      </Box>
      {loading && <Veil />}
    </Drawer>
  );
}

const Veil = (): ReactElement => (
  <Box
    sx={{
      position: 'absolute',
      inset: 0,
      display: 'grid',
      placeItems: 'center',
      bgcolor: 'background.paper',
      opacity: 0.8,
      pointerEvents: 'none',
    }}
  >
    <CircularProgress />
  </Box>
);
