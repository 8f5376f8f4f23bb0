import FormControl from '@mui/material/FormControl';
import InputLabel from '@mui/material/InputLabel';
import OutlinedInput, { type OutlinedInputProps } from '@mui/material/OutlinedInput';
import { type ReactElement, useId } from 'react';

interface LabelledInputProps extends OutlinedInputProps {
  label: string;
}

/** One line of text under its caption. The kit's `TextField` brings the choice lists along, 12 kB. */
export function LabelledInput({
  label,
  required,
  fullWidth,
  ...input
}: LabelledInputProps): ReactElement {
  const id = useId();
  return (
    <FormControl required={required} fullWidth={fullWidth}>
      <InputLabel htmlFor={id}>{label}</InputLabel>
      <OutlinedInput id={id} {...input} />
    </FormControl>
  );
}
