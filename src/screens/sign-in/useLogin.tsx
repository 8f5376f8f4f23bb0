import Alert from '@mui/material/Alert';
import { type ReactElement, useEffect, useRef, useState } from 'react';
import type { SignedIn } from '../../api/network/sign-in';
import { attrEncode } from '../../core/text';
import { isAsked } from '../../core/values';
import { loadPart } from '../../page-kit';
import { doLogin } from '../../pages/sign-in/do-login';
import { currentSession, endSession } from '../../records/session';
import { OFFLINE_MODE_SWITCHED } from '../../shell/offline-mode';
import useAuthentication from '../../ui/adapters/hooks/useAuthentication';
import type { Credentials, LoginResult } from '../../ui/adapters/types';
import { useAppDrawer } from '../hooks/useAppDrawer';

const NO_DETAILS = 'There was a problem retrieving your two-factor details.';

/** The screen of a step between sign-in and work. It calls `taken` once the worker has done it. */
type Step = (taken: () => void) => ReactElement;

const stepPanel = {
  paper: {
    elevation: 0,
    sx: { width: '100%', maxWidth: 400, mx: 'auto', p: 1, bgcolor: 'transparent' },
  },
};

/** Leads from the tap to the main menu, or to a message that says why not. */
export function useLogin(): {
  loggingIn: boolean;
  /** The same details again change nothing while they are on their way; others take their place. */
  handleLogin(details: Credentials): Promise<void>;
  /** The screen places it where its message belongs. */
  Error: ReactElement | null;
  /** What the company asks for between sign-in and work comes up in it. */
  Drawer: ReactElement;
} {
  const [loggingIn, setLoggingIn] = useState(false);
  const [error, showError] = useState({ text: '', id: '' });
  const { login, logout } = useAuthentication();
  const { openDrawer, closeDrawer, Drawer } = useAppDrawer();
  const underWay = useRef<Credentials>(undefined);
  /** A new id each time has the same text shown again as a new message. */
  const setError = (text: string): void => showError({ text, id: crypto.randomUUID() });

  const end = (): void => {
    underWay.current = undefined;
    setLoggingIn(false);
  };

  useEffect(() => {
    const giveUp = (): void => {
      if (!underWay.current) return;
      endSession();
      end();
    };
    window.addEventListener(OFFLINE_MODE_SWITCHED, giveUp);
    return () => window.removeEventListener(OFFLINE_MODE_SWITCHED, giveUp);
  }, []);

  /** Tells whether the worker has taken the step, and not left it. */
  const take = async (step: Step, signal: AbortSignal): Promise<boolean> => {
    // Somebody has given up, or signed in otherwise, while the step was loading.
    if (signal.aborted) return false;
    const isTaken = await new Promise<boolean>((resolve) => {
      const onClose = (): void => resolve(false);
      signal.addEventListener('abort', onClose, { once: true });
      const DrawerOptions = { onClose, slotProps: stepPanel };
      openDrawer(
        step(() => resolve(true)),
        { anchor: 'bottom', DrawerOptions },
      );
    });
    closeDrawer();
    return isTaken;
  };

  const checkReset = async (reply: SignedIn, username: string): Promise<boolean> => {
    if (!isAsked(reply.reset_password)) return true;
    const { signal } = currentSession();
    const { ResetPassword } = await loadPart(() => import('./ResetPassword'));
    const step: Step = (taken) => (
      <ResetPassword
        userID={reply.userID}
        companyID={reply.companyID}
        username={username}
        passwordLength={Number(reply.pw_length) || 0}
        passwordComplexity={Number(reply.pw_complexity) || 0}
        onSuccess={taken}
      />
    );
    return take(step, signal);
  };

  const check2fa = async (reply: SignedIn): Promise<boolean> => {
    if (!isAsked(reply.two_fa_required)) return true;
    const { signal } = currentSession();
    const [{ needsCode }, { TwoFactor }] = await loadPart(() =>
      Promise.all([import('../../pages/sign-in/steps/needs-code'), import('./TwoFactor')]),
    );
    if (!(await needsCode(reply))) return true;
    const { email, phone_number } = reply.two_fa_details?.status ?? {};
    if (email || phone_number) {
      const step: Step = (taken) => (
        <TwoFactor phone={phone_number} email={email} onSuccess={taken} />
      );
      return take(step, signal);
    }
    if (!signal.aborted) setError(NO_DETAILS);
    return false;
  };

  const attempt = async (result: LoginResult, username: string): Promise<void> => {
    if (!result.success) return setError(await formatted(result.message));
    const reply = result.loginResponse as unknown as SignedIn;
    const { signal } = currentSession();
    let isDone = false;
    try {
      isDone = (await checkReset(reply, username)) && (await check2fa(reply));
    } finally {
      // Whoever leaves a step, or can't have it, isn't signed in.
      if (!isDone && !signal.aborted) await logout();
    }
    if (isDone && !signal.aborted) await doLogin();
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
        if (details === underWay.current) await attempt(result, details.username);
      } finally {
        if (details === underWay.current) end();
      }
    },
    Error: error.text ? (
      <Alert key={error.id} severity="error" ref={bringIntoView} onClose={() => setError('')}>
        <span dangerouslySetInnerHTML={{ __html: error.text }} />
      </Alert>
    ) : null,
    Drawer,
  };
}

/** It loads while the server is asked. When that fails, the menu tells, or tries again, as it opens. */
function loadMenu(): void {
  const parts = [
    import('../../pages/sign-in/begin-work'),
    import('../../pages/dashboard/dashboardPage'),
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
const bringIntoView = (message: Element | null): void =>
  message?.closest('form')?.querySelector('[type=submit]')?.scrollIntoView({ block: 'nearest' });
