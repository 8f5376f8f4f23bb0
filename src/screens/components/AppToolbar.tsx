/*
 * Gives two shared toolbars the app's spacing. A caller's `sx` is joined to these defaults, and
 * other props are passed on.
 */
import type { ReactElement } from 'react';
import { joinSx } from '../../ui/components/sx';
import PaperToolbar, {
  BackPaperToolbar,
  type BackPaperToolbarProps,
  type PaperToolbarProps,
} from '../../ui/components/ui/PaperToolbar';

/** A toolbar that scrolls with its screen. */
export const AppToolbar = ({ sx, ...toolbar }: PaperToolbarProps): ReactElement => (
  <PaperToolbar sx={joinSx({ p: '60px 10px 10px' }, sx)} {...toolbar} />
);

/**
 * The joined `sx` comes after the spread of `TitleProps`; in front of it, the caller's own would
 * replace the defaults.
 */
export const BackAppToolbar = ({
  sx,
  TitleProps,
  ...toolbar
}: BackPaperToolbarProps): ReactElement => (
  <BackPaperToolbar
    TitleProps={{ ...TitleProps, sx: joinSx({ m: 0, p: 0 }, TitleProps?.sx) }}
    sx={joinSx({ m: 0, p: '60px 10px 6px', zIndex: 2, position: 'relative' }, sx)}
    {...toolbar}
  />
);
