/*
 * A password input whose text belongs to the caller, while its own state is just whether the text
 * can be read. The eye button switches the input's type and leaves the value alone.
 */
import { type ReactElement, useState } from 'react';
import { EyeButton } from '../../ui/components/forms/elements/EyeButton';
import { LabelledInput } from '../../ui/components/forms/elements/LabelledInput';

interface PasswordFieldProps {
  value: string;
  /** Stands in the empty field while the device keeps a password. */
  placeholder: string;
  onChange(password: string): void;
}

export function PasswordField({ value, placeholder, onChange }: PasswordFieldProps): ReactElement {
  // Hidden again whenever the field is mounted anew.
  const [shown, setShown] = useState(false);
  return (
    <LabelledInput
      label="Password"
      type={shown ? 'text' : 'password'}
      required
      value={value}
      placeholder={placeholder}
      onChange={({ target }) => onChange(target.value)}
      endAdornment={<EyeButton shown={shown} onToggle={setShown} />}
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
