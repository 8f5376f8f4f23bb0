import type { ReactElement } from 'react';
import { joinSx } from '../../ui/components/sx';
import PaperToolbar, {
  BackButton,
  type BackPaperToolbarProps,
} from '../../ui/components/ui/PaperToolbar';

export interface FixedToolbarProps extends BackPaperToolbarProps {
  showBack?: boolean;
}

/** The bar that stays at the top while a screen scrolls. */
export function FixedToolbar({
  showBack = false,
  leftActions = [],
  onBack,
  TitleProps,
  sx,
  ...toolbar
}: FixedToolbarProps): ReactElement {
  const back = showBack ? [<BackButton key="back" onClick={onBack} />] : [];
  const bar = {
    position: 'sticky',
    top: 0,
    zIndex: 2,
    m: 0,
    p: showBack ? '52px 30px 6px 10px' : '60px 30px 20px',
  };
  const title = { m: 0, p: 0 };
  return (
    <PaperToolbar
      elevation={3}
      leftActions={[...back, ...leftActions]}
      TitleProps={{
        component: 'h1',
        variant: 'h1',
        ...TitleProps,
        sx: joinSx(title, TitleProps?.sx),
      }}
      sx={joinSx(bar, sx)}
      {...toolbar}
    />
  );
}
