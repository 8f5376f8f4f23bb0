import VisibilityOff from '@mui/icons-material/VisibilityOffOutlined';
import Visibility from '@mui/icons-material/VisibilityOutlined';
import IconButton from '@mui/material/IconButton';
import InputAdornment from '@mui/material/InputAdornment';
import { type ReactElement, useState } from 'react';
import { LabelledInput } from '../../ui/components/forms/elements/LabelledInput';

interface PasswordFieldProps {
  value: string;
  /** Stands in the empty field while the device keeps a password. */
  placeholder: string;
  onChange(password: string): void;
}

export function PasswordField({ value, placeholder, onChange }: PasswordFieldProps): ReactElement {
  const [shown, setShown] = useState(false);
  const eye = (
    <InputAdornment position="end">
      <IconButton
        aria-label="Show password"
        aria-pressed={shown}
        edge="end"
        // The cursor stays in the field, and a phone's keyboard stays open.
        onMouseDown={(event) => event.preventDefault()}
        onClick={() => setShown(!shown)}
      >
        {shown ? <VisibilityOff /> : <Visibility />}
      </IconButton>
    </InputAdornment>
  );
  return (
    <LabelledInput
      label="Password"
      type={shown ? 'text' : 'password'}
      required
      value={value}
      placeholder={placeholder}
      onChange={({ target }) => onChange(target.value)}
      endAdornment={eye}
      inputProps={{
        autoComplete: 'current-password',
        autoCapitalize: 'none',
        autoCorrect: 'off',
        spellCheck: false,
        enterKeyHint: 'go',
      }}
    />
  );
}
