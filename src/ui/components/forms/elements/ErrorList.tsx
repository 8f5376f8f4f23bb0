/*
 * Lists messages in one full-width alert, of severity error unless a caller's props say otherwise.
 */
import Alert, { type AlertProps } from '@mui/material/Alert';
import type { ReactElement } from 'react';
import { joinSx } from '../../sx';

interface ErrorListProps extends AlertProps {
  /**
   * Each text also serves as the React key, so no two should be alike.
   */
  errors: readonly string[];
}

/** One alert for all messages, a line for each. */
export function ErrorList({ errors, sx, ...alert }: ErrorListProps): ReactElement {
  return (
    <Alert severity="error" sx={joinSx({ width: '100%' }, sx)} {...alert}>
      <ul style={{ listStyle: 'none', margin: 0, padding: 0 }}>
        {errors.map((text) => (
          <li key={text}>{text}</li>
        ))}
      </ul>
    </Alert>
  );
}
