/*
 * Sets up a panel toolbar as the heading of a screen, with a large title whose variant the caller
 * may replace.
 */
import type { ReactElement } from 'react';
import { joinSx } from '../../ui/components/sx';
import { PanelToolbar, type PanelToolbarProps } from '../../ui/components/ui/PanelToolbar';

export type FixedToolbarProps = Omit<PanelToolbarProps, 'screenPadding'>;

/** The bar that stays at the top while a screen scrolls. */
export function FixedToolbar({ TitleProps, sx, ...toolbar }: FixedToolbarProps): ReactElement {
  // With a back button the left padding falls from 30px to 10px and the lower one from 20px to
  // 6px.
  const padding = toolbar.showBack ? '52px 30px 6px 10px' : '60px 30px 20px';
  return (
    <PanelToolbar
      TitleProps={{ variant: 'h1', ...TitleProps }}
      sx={joinSx({ padding }, sx)}
      {...toolbar}
    />
  );
}
