/*
 * Shows messages as alerts. The hook joins them to state, so a screen places the element once and
 * then only sets messages.
 */
import Alert from '@mui/material/Alert';
import Stack from '@mui/material/Stack';
import { type ReactElement, useState } from 'react';

/** One alert for each message. */
export function ErrorList({ errors }: { errors: readonly string[] }): ReactElement | null {
  if (errors.length === 0) return null;
  // Each message serves as its own key, so the messages of one list have to differ.
  return (
    <Stack spacing={1} sx={{ width: '100%' }}>
      {errors.map((message) => (
        <Alert key={message} severity="error">
          {message}
        </Alert>
      ))}
    </Stack>
  );
}

/** A list of messages, and the element that shows it. */
export function useErrors(): {
  errors: readonly string[];
  setErrors(errors: readonly string[]): void;
  ErrorList: ReactElement;
} {
  const [errors, setErrors] = useState<readonly string[]>([]);
  return { errors, setErrors, ErrorList: <ErrorList errors={errors} /> };
}
