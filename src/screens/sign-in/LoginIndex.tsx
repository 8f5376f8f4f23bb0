/*
 * Gathers the kept details, the store's settings and session, and the stored logo, and then shows
 * LoginPage with both forms. A logo that the device lacks is fetched afterwards, so a slow network
 * holds up the logo and not the form.
 */
import { type ReactElement, useEffect, useState } from 'react';
import { log_error } from '../../api/base/log-error';
import { pageAddress } from '../../platform/files/page-address';
import { fetchLogo, storedLogo } from '../../shell/company-logo';
import useAuthentication from '../../ui/adapters/hooks/useAuthentication';
import type { SignInDetails } from '../../ui/adapters/types';
import { useNSStore } from '../stores/useNSStore';
import { LoginForm } from './LoginForm';
import { LoginPage } from './LoginPage';
import { SSO } from './SSO';

const freshDetails: SignInDetails = {
  company: '',
  username: 'admin',
  password: '',
  remember: true,
  autoSignOn: true,
  ssoLogin: false,
  signOnType: '',
};

interface LoginIndexProps {
  /** Signs in at once with the kept credential. */
  signInOnMount?: boolean;
}

/** The sign-in screen. It appears when it is complete, with what the device remembers. */
export function LoginIndex({ signInOnMount = false }: LoginIndexProps): ReactElement | null {
  const [details, setDetails] = useState<SignInDetails>();
  const [logoUrl, setLogoUrl] = useState('');
  const { read } = useAuthentication();

  useEffect(() => {
    const life = new AbortController();
    // The screen may be gone by the time a logo arrives; then no address is made for it.
    const showLogo = (logo: File | undefined): void => {
      if (logo && !life.signal.aborted) setLogoUrl(pageAddress(logo, life.signal));
    };
    const show = async (): Promise<void> => {
      // A failed read counts as a first start: the company is empty and 'admin' is suggested.
      const kept = await read().catch(() => freshDetails);
      useNSStore.getState().setSettingsFromNS();
      useNSStore.getState().setSessionFromNS();
      const logo = await storedLogo().catch(() => undefined);
      showLogo(logo);
      setDetails(kept);
      if (!logo) showLogo(await fetchLogo());
    };
    show().catch(log_error);
    return () => life.abort();
  }, []);

  // LoginForm must not mount earlier, because its sign-in on mount uses the details of its first
  // render.
  if (!details) return null;
  // Fresh details also reset LoginForm; if the read fails, the old ones stay.
  const readAgain = (): void => void read().then(setDetails, log_error);
  return (
    <LoginPage
      initialValue={details}
      ssoForm={<SSO initialValue={details} logoUrl={logoUrl} onForget={readAgain} />}
      loginForm={
        <LoginForm initialValue={details} logoUrl={logoUrl} signInOnMount={signInOnMount} />
      }
    />
  );
}
