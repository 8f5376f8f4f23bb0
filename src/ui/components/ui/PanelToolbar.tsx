import type { ReactElement } from 'react';
import { joinSx } from '../sx';
import PaperToolbar, { BackButton, type BackPaperToolbarProps } from './PaperToolbar';

export interface PanelToolbarProps extends BackPaperToolbarProps {
  showBack?: boolean;
  /** Leaves room above the title for the top of the screen. */
  screenPadding?: boolean;
}

/** The bar that stays at the top while a panel scrolls. */
export function PanelToolbar({
  showBack = false,
  onBack,
  leftActions = [],
  TitleProps,
  screenPadding = true,
  sx,
  ...toolbar
}: PanelToolbarProps): ReactElement {
  const back = showBack ? [<BackButton key="back" onClick={onBack} />] : [];
  const bar = {
    position: 'sticky',
    top: 0,
    zIndex: 2,
    m: 0,
    pt: screenPadding ? 6 : 2,
    pb: 2,
    pr: 3,
    pl: showBack ? 1 : 3,
  };
  return (
    <PaperToolbar
      elevation={3}
      leftActions={[...back, ...leftActions]}
      TitleProps={{
        component: 'h1',
        variant: 'h2',
        ...TitleProps,
        sx: joinSx({ m: 0, p: 0 }, TitleProps?.sx),
      }}
      sx={joinSx(bar, sx)}
      {...toolbar}
    />
  );
}
