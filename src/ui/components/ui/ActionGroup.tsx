import Box from '@mui/material/Box';
import { Children, type ReactElement } from 'react';

interface ActionGroupProps {
  actions: readonly (ReactElement | undefined)[];
  /** Pushed to the far end of its row. */
  atEnd?: boolean;
}

/** Buttons in a row; nothing at all when there are none. */
export function ActionGroup({ actions, atEnd = false }: ActionGroupProps): ReactElement | null {
  if (actions.length === 0) return null;
  return (
    <Box sx={{ display: 'flex', alignItems: 'center', ml: atEnd ? 'auto' : 0 }}>
      {Children.toArray(actions)}
    </Box>
  );
}
