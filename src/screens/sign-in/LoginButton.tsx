import Button from '@mui/material/Button';
import CircularProgress from '@mui/material/CircularProgress';
import type { ReactElement } from 'react';

/** Hands the form around it in. */
export const LoginButton = ({ loggingIn }: { loggingIn: boolean }): ReactElement => (
  <Button
    type="submit"
    variant="contained"
    size="large"
    aria-label={loggingIn ? 'Signing in' : undefined}
  >
    {loggingIn ? <CircularProgress color="inherit" size={21} /> : 'Login'}
  </Button>
);
