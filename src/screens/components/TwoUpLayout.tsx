import Box, { type BoxProps } from '@mui/material/Box';
import type { ReactElement, ReactNode } from 'react';
import { joinSx } from '../../ui/components/sx';

interface TwoUpLayoutProps {
  left: ReactNode;
  right: ReactNode;
  /** Which pane a narrow screen shows. */
  rightActive?: boolean;
  leftProps?: BoxProps;
  rightProps?: BoxProps;
  className?: string;
  /** Classes for the strip that holds the panes, beside its usual style or in place of it. */
  extraInnerClasses?: string;
  innerClassName?: string;
}

/** Two panes: side by side where there is room, else one at a time, sliding. */
export function TwoUpLayout({
  left,
  right,
  rightActive = false,
  leftProps,
  rightProps,
  className,
  extraInnerClasses = '',
  innerClassName,
}: TwoUpLayoutProps): ReactElement {
  const strip = {
    display: 'flex',
    height: '100%',
    width: { xs: '200%', md: '100%' },
    transform: { xs: rightActive ? 'translateX(-50%)' : 'none', md: 'none' },
    transition: 'transform 0.3s',
  };
  return (
    <Box className={className} sx={{ width: '100%', height: '100%', overflowX: 'clip' }}>
      <Box
        className={`${innerClassName ?? ''} ${extraInnerClasses}`}
        sx={innerClassName ? undefined : strip}
      >
        <Pane basis="300px" shown={!rightActive} {...leftProps}>
          {left}
        </Pane>
        <Pane basis="0" grow shown={rightActive} {...rightProps}>
          {right}
        </Pane>
      </Box>
    </Box>
  );
}

interface PaneProps extends BoxProps {
  /** Where both panes show. */
  basis: string;
  grow?: boolean;
  shown: boolean;
}

function Pane({ basis, grow = false, shown, sx, ...pane }: PaneProps): ReactElement {
  const box = {
    minWidth: 0,
    flexBasis: { xs: '50%', md: basis },
    flexGrow: { xs: 0, md: grow ? 1 : 0 },
    flexShrink: 0,
    // A pane out of sight is out of the keyboard's reach too.
    visibility: { xs: shown ? 'visible' : 'hidden', md: 'visible' },
    transition: 'visibility 0.3s',
  };
  return <Box sx={joinSx(box, sx)} {...pane} />;
}
