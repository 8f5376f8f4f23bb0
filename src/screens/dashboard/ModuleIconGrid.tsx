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

/** Three tiles beside each other, four on a wide screen. Two where captions are large. */
const tiles = {
  display: 'grid',
  gridTemplateColumns: 'repeat(auto-fill, minmax(max(85px, 4.75rem), 1fr))',
  gap: { xs: '15px', md: 3 },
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
