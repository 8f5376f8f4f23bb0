/*
 * Draws a bar fixed to the foot of the window, with a Home button, the caller's icons and a Menu
 * button in one centred row. Either built-in button can be left out, and props that the bar
 * doesn't use itself go on to the `Paper`.
 */
import HomeOutlined from '@mui/icons-material/HomeOutlined';
import Box from '@mui/material/Box';
import Paper, { type PaperProps } from '@mui/material/Paper';
import { Children, type ReactElement } from 'react';
import { joinSx } from '../../ui/components/sx';
import { FooterIcon } from './FooterIcon';
import { QuillavenLogoSymbol } from './QuillavenLogoSymbol';

export interface FixedFooterProps extends PaperProps {
  rounded?: boolean;
  showHome?: boolean;
  showMenu?: boolean;
  /** `FooterIcon`s between the two. */
  icons?: readonly ReactElement[];
}

/**
 * It depends on no prop, so one element serves every render. `currentcolor` makes it take the
 * colour that `FooterIcon` sets around it.
 */
const logo = <QuillavenLogoSymbol color="currentcolor" sx={{ width: 34, height: 34 }} />;

/** The bar that stays at the foot of the screen. */
export function FixedFooter({
  rounded = true,
  showHome = true,
  showMenu = true,
  icons = [],
  sx,
  ...paper
}: FixedFooterProps): ReactElement {
  // A fixed box would shrink to its content, so the full width is asked for.
  const bar = { position: 'fixed', bottom: 0, left: 0, width: '100%', zIndex: 2 };
  // The bar rests on the lower edge, so only the upper corners may be round.
  const corners = { borderBottomLeftRadius: 0, borderBottomRightRadius: 0 };
  return (
    <Paper
      component="footer"
      elevation={6}
      square={!rounded}
      sx={joinSx(bar, corners, sx)}
      {...paper}
    >
      <Box component="nav" sx={{ display: 'flex', justifyContent: 'center', gap: 3, p: 1 }}>
        {showHome && (
          <FooterIcon title="Home" icon={<HomeOutlined />} onClick={() => alert('Go home')} />
        )}
        {Children.toArray(icons)}
        {showMenu && <FooterIcon title="Menu" icon={logo} onClick={() => alert('Open menu')} />}
      </Box>
    </Paper>
  );
}
