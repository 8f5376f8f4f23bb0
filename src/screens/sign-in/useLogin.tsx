import Alert from '@mui/material/Alert';
import { type ReactElement, useState } from 'react';
import type { SignedIn } from '../../api/network/sign-in';
import { cleanMarkup } from '../../core/clean-markup';
import { doLogin } from '../../pages/sign-in/do-login';
import { refuseUnfinishedSignIn } from '../../pages/sign-in/missing-steps';
import useAuthentication from '../../ui/adapters/hooks/useAuthentication';
import type { Credentials, LoginResult } from '../../ui/adapters/types';

/** One sign-in attempt at a time, from the tap to the main menu or to a message that says why not. */
export function useLogin(): {
  loggingIn: boolean;
  handleLogin(details: Credentials): Promise<void>;
  /** The screen places it where its message belongs. */
  Error: ReactElement | null;
} {
  const [loggingIn, setLoggingIn] = useState(false);
  const [error, setError] = useState('');
  const { login } = useAuthentication();

  const attempt = async (result: LoginResult): Promise<void> => {
    const refusal = result.success
      ? await refuseUnfinishedSignIn(result.loginResponse as unknown as SignedIn)
      : result.message;
    if (refusal === undefined) doLogin();
    else setError(refusal);
  };

  return {
    loggingIn,
    async handleLogin(details) {
      if (loggingIn) return;
      setLoggingIn(true);
      try {
        await attempt(await login(details));
      } finally {
        setLoggingIn(false);
      }
    },
    Error: error ? (
      <Alert severity="error" onClose={() => setError('')}>
        <span dangerouslySetInnerHTML={{ __html: cleanMarkup(error) }} />
      </Alert>
    ) : null,
  };
}
