/*
 * Wraps MUI's TextField so that a list of error texts marks it as wrong and stands above the usual
 * helper text. The remaining props are spread last, so a caller's own error or autoComplete wins
 * over the values set here.
 */
import TextField, { type TextFieldProps } from '@mui/material/TextField';
import type { ReactElement } from 'react';

export type FormFieldProps = TextFieldProps & {
  /** What is wrong with the value. */
  errors?: readonly string[];
};

/** A field of a form with its messages. */
export function FormField({ errors = [], helperText, ...field }: FormFieldProps): ReactElement {
  const messages = errors.map((text) => (
    <span key={text} style={{ display: 'block' }}>
      {text}
    </span>
  ));
  return (
    <TextField
      fullWidth
      autoComplete="off"
      error={messages.length > 0}
      helperText={
        messages.length > 0 ? (
          <>
            {messages}
            {helperText}
          </>
        ) : (
          helperText
        )
      }
      {...field}
    />
  );
}
