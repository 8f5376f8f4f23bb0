import VisibilityOff from '@mui/icons-material/VisibilityOffOutlined';
import Visibility from '@mui/icons-material/VisibilityOutlined';
import IconButton from '@mui/material/IconButton';
import InputAdornment from '@mui/material/InputAdornment';
import type { ReactElement } from 'react';

interface EyeButtonProps {
  label?: string;
  shown: boolean;
  onToggle(shown: boolean): void;
}

/** At the end of a password field: shows what has been typed. */
export const EyeButton = ({
  label = 'Show password',
  shown,
  onToggle,
}: EyeButtonProps): ReactElement => (
  <InputAdornment position="end">
    <IconButton
      aria-label={label}
      aria-pressed={shown}
      edge="end"
      // The cursor stays in the field, and a phone's keyboard stays open.
      onMouseDown={(event) => event.preventDefault()}
      onClick={() => onToggle(!shown)}
    >
      {shown ? <VisibilityOff /> : <Visibility />}
    </IconButton>
  </InputAdornment>
);
