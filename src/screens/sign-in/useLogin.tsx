import Alert from '@mui/material/Alert';
import { type ReactElement, useEffect, useRef, useState } from 'react';
import type { SignedIn } from '../../api/network/sign-in';
import { attrEncode } from '../../core/text';
import { doLogin } from '../../pages/sign-in/do-login';
import { refuseUnfinishedSignIn } from '../../pages/sign-in/missing-steps';
import { beginSession } from '../../records/session';
import useAuthentication from '../../ui/adapters/hooks/useAuthentication';
import type { Credentials, LoginResult } from '../../ui/adapters/types';
import { OFFLINE_MODE_SWITCHED } from '../offline-mode';

/** Leads from the tap to the main menu, or to a message that says why not. */
export function useLogin(): {
  loggingIn: boolean;
  /** The same details again change nothing while they are on their way; others take their place. */
  handleLogin(details: Credentials): Promise<void>;
  /** The screen places it where its message belongs. */
  Error: ReactElement | null;
} {
  const [loggingIn, setLoggingIn] = useState(false);
  const [error, setError] = useState('');
  const { login } = useAuthentication();
  const underWay = useRef<Credentials>(undefined);

  const end = (): void => {
    underWay.current = undefined;
    setLoggingIn(false);
  };

  useEffect(() => {
    const giveUp = (): void => {
      if (!underWay.current) return;
      beginSession();
      end();
    };
    window.addEventListener(OFFLINE_MODE_SWITCHED, giveUp);
    return () => window.removeEventListener(OFFLINE_MODE_SWITCHED, giveUp);
  }, []);

  const goOn = async (result: LoginResult): Promise<void> => {
    const refusal = result.success
      ? await refuseUnfinishedSignIn(result.loginResponse as unknown as SignedIn)
      : result.message;
    if (refusal === undefined) await doLogin();
    else setError(await formatted(refusal));
  };

  return {
    loggingIn,
    async handleLogin(details) {
      if (details === underWay.current) return;
      underWay.current = details;
      setLoggingIn(true);
      loadMenu();
      try {
        const result = await login(details);
        if (details === underWay.current) await goOn(result);
      } finally {
        if (details === underWay.current) end();
      }
    },
    Error: error ? (
      <Alert severity="error" ref={bringIntoView} onClose={() => setError('')}>
        <span dangerouslySetInnerHTML={{ __html: error }} />
      </Alert>
    ) : null,
  };
}

/** It loads while the server is asked. When that fails, the menu tells, or tries again, as it opens. */
function loadMenu(): void {
  const parts = [
    import('../../pages/sign-in/begin-work'),
    import('../../pages/dashboard'),
    import('../dashboard/DashboardIndex'),
  ];
  void Promise.allSettled(parts);
}

/** A company's words may have formatting. Where the cleaner can't be loaded they are plain text. */
async function formatted(text: string): Promise<string> {
  const cleaner = await import('../../core/clean-markup').catch(() => undefined);
  return (cleaner?.cleanMarkup ?? attrEncode)(text);
}

/** A small screen has no room for the form and its message at once; what people do next comes last. */
const bringIntoView = (message: Element | null): void => {
  const screen = message?.closest('main');
  screen?.scrollTo({ top: screen.scrollHeight });
};
