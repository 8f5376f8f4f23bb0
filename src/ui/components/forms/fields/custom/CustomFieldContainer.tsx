import Delete from '@mui/icons-material/DeleteOutlined';
import Box from '@mui/material/Box';
import IconButton from '@mui/material/IconButton';
import type { ReactElement, ReactNode } from 'react';

interface CustomFieldContainerProps {
  children: ReactNode;
  onDelete(): void;
  /** Keeps the button out of sight until somebody points at the row. */
  showDeleteOnHover?: boolean;
}

/** A row with its delete button. */
export function CustomFieldContainer({
  children,
  onDelete,
  showDeleteOnHover = false,
}: CustomFieldContainerProps): ReactElement {
  // A finger can't point without tapping.
  const untilPointedAt = {
    '@media (hover: hover)': { '&:not(:hover, :focus-within) > button': { opacity: 0 } },
  };
  return (
    <Box
      sx={{ display: 'flex', alignItems: 'end', gap: 1, ...(showDeleteOnHover && untilPointedAt) }}
    >
      {children}
      <IconButton size="small" aria-label="Delete Custom Field" onClick={onDelete}>
        <Delete />
      </IconButton>
    </Box>
  );
}
