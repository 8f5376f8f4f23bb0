import Box, { type BoxProps } from '@mui/material/Box';
import { Children, type ReactElement } from 'react';
import { joinSx } from '../../ui/components/sx';

interface ModuleIconGridProps extends Omit<BoxProps, 'title'> {
  /** `ModuleIcon`s. */
  moduleIcons?: readonly ReactElement[];
  centred?: boolean;
  /** Stands above the tiles. */
  title?: ReactElement;
}

/** Three tiles beside each other, four where there is room. On a small phone they share the width. */
const tiles = {
  display: 'grid',
  gridTemplateColumns: { xs: 'repeat(3, minmax(0, 110px))', md: 'repeat(4, 110px)' },
  gap: { xs: '15px', md: 3 },
  justifyContent: 'center',
  justifyItems: 'center',
};

export const ModuleIconGrid = ({
  moduleIcons = [],
  centred = true,
  title,
  sx,
  ...box
}: ModuleIconGridProps): ReactElement => (
  <Box sx={{ width: '100%', maxWidth: { xs: 360, md: 512 }, mx: centred ? 'auto' : 0 }}>
    {title}
    <Box sx={joinSx(tiles, sx)} {...box}>
      {Children.toArray(moduleIcons)}
    </Box>
  </Box>
);
