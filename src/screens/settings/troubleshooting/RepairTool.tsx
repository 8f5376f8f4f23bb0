/*
 * Draws the three faces that the repair tools share: the button that starts one, its progress and
 * its outcome. They hold no state; each tool decides which to show. Progress without a value runs
 * as an endless bar, while 0 counts as a known value.
 */
import Alert from '@mui/material/Alert';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import LinearProgress from '@mui/material/LinearProgress';
import type { ReactElement } from 'react';

interface RepairButtonProps {
  label: string;
  icon: ReactElement;
  disabled?: boolean;
  onClick(): void;
}

/**
 * `disabled` and `onClick` reach the button through the rest of the props.
 */
export const RepairButton = ({ label, icon, ...button }: RepairButtonProps): ReactElement => (
  <Button variant="outlined" color="error" startIcon={icon} {...button}>
    {label}
  </Button>
);

/** How far a tool is, in words and, if that is known, in per cent. */
export const RepairProgress = ({ text, value }: { text: string; value?: number }): ReactElement => (
  <Box role="status" sx={{ width: '100%', textAlign: 'center', whiteSpace: 'pre-line' }}>
    {text}
    <LinearProgress
      aria-hidden
      variant={value === undefined ? 'indeterminate' : 'determinate'}
      value={value}
      sx={{ mt: 1 }}
    />
  </Box>
);

export const RepairNotice = ({
  text,
  failed,
}: {
  text: string;
  /**
   * Without it the notice is one of success.
   */
  failed?: boolean;
}): ReactElement => (
  <Alert severity={failed ? 'error' : 'success'} sx={{ width: '100%' }}>
    {text}
  </Alert>
);
