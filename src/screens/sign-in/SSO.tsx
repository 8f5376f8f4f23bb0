/*
 * Shows either the remembered provider account or the button for a new sign-in, as the store's
 * settings decide. Whatever records or forgets an account must therefore bring the store up to
 * date, and the view switches by itself. Signing in again goes through handleLogin; a new sign-in
 * goes through the MicrosoftSSO sheet, whose success closes the drawer and reads the records
 * again.
 */
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import Checkbox from '@mui/material/Checkbox';
import FormControlLabel from '@mui/material/FormControlLabel';
import Stack from '@mui/material/Stack';
import Typography from '@mui/material/Typography';
import { type FormEvent, type ReactElement, useMemo, useState } from 'react';
import { isOn } from '../../core/values';
import { loadPart } from '../../page-kit';
import { currentSession } from '../../records/session';
import useAuthentication from '../../ui/adapters/hooks/useAuthentication';
import type { SignInDetails } from '../../ui/adapters/types';
import { useDrawer } from '../../ui/components/providers/DrawerProvider';
import { useNSStore } from '../stores/useNSStore';
import { LoginButton } from './LoginButton';
import { Logo } from './Logo';
import { MicrosoftLogoSvg } from './MicrosoftLogoSvg';
import { SSOCard } from './SSOCard';
import { useLogin } from './useLogin';

interface SSOProps {
  logoUrl?: string;
  initialValue: SignInDetails;
  /** The remembered account is gone. */
  onForget?(): void;
}

/** The ways to sign in without a password of the company's own. */
export function SSO({ logoUrl, ...account }: SSOProps): ReactElement {
  // Taken from the store rather than from initialValue, which still holds the old account until
  // the parent has read again.
  const { ssoLogin, signOnType } = useNSStore(({ settings }) => settings);
  return (
    <Stack spacing={2}>
      <Box sx={{ display: { md: 'none' } }}>
        <Logo url={logoUrl} />
      </Box>
      {isOn(ssoLogin) && signOnType !== '' ? <RememberedAccount {...account} /> : <OtherMethods />}
    </Stack>
  );
}

function RememberedAccount({ initialValue, onForget }: SSOProps): ReactElement {
  const { company, username, signOnType, autoSignOn } = useNSStore(({ settings }) => settings);
  // The setting just gives the box its first state; after that the worker's choice counts.
  const [signsOn, setSignsOn] = useState(isOn(autoSignOn));
  const { loggingIn, handleLogin, Error: refusal, Drawer } = useLogin();
  const { logout } = useAuthentication();
  // The box overrides the kept autoSignOn, and the object stays the same until one of the two
  // changes.
  const details = useMemo(
    () => ({ ...initialValue, autoSignOn: signsOn }),
    [initialValue, signsOn],
  );
  // The store is asked again once handleLogin is done, since the values of this render are old by
  // then. With ssoLogin still on, nothing more happens; with it off, the parent learns that the
  // account is gone.
  const submit = (event: FormEvent): void => {
    event.preventDefault();
    // Whoever leaves a step between sign-in and work is signed out, and that forgets the account.
    void handleLogin(details).then(
      () => isOn(useNSStore.getState().settings.ssoLogin) || onForget?.(),
    );
  };
  // The parent is told after logout has succeeded; if it fails, onForget isn't called.
  const forget = (): void => void logout().then(onForget, () => {}); // A failure has been told.
  return (
    <>
      <Stack component="form" noValidate spacing={2} onSubmit={submit}>
        <SSOCard company={company} username={username} provider={signOnType} onClose={forget} />
        {refusal}
        <FormControlLabel
          label="Automatically sign me in"
          control={<Checkbox checked={signsOn} />}
          onChange={(_, checked) => setSignsOn(checked)}
        />
        <LoginButton loggingIn={loggingIn} />
      </Stack>
      {Drawer}
    </>
  );
}

function OtherMethods(): ReactElement {
  const { openDrawer, closeDrawer } = useDrawer();
  // When these records name a provider, SSO puts RememberedAccount in the place of this component.
  const readRecords = (): void => {
    useNSStore.getState().setSettingsFromNS();
    useNSStore.getState().setSessionFromNS();
  };
  const goOn = (): void => {
    closeDrawer();
    readRecords();
    // The sign-in that is under way ends this session, and a refused one leaves no account behind.
    const { signal } = currentSession();
    // The timeout lets the code that runs during the abort finish, so the records are read as it
    // leaves them. The listener touches nothing but the store, and so still works when this
    // component is gone.
    signal.addEventListener('abort', () => setTimeout(readRecords), { once: true });
  };
  const askForCode = async (): Promise<void> => {
    // Loaded on the first click, so the sheet's code doesn't weigh on the start of the sign-in
    // screen.
    const { MicrosoftSSO } = await loadPart(() => import('./MicrosoftSSO'));
    const sheet = <MicrosoftSSO onSuccess={goOn} onCancel={closeDrawer} />;
    openDrawer(sheet, { position: 'bottom', transparent: true });
  };
  return (
    <>
      <Typography variant="h2">Other Sign-in Methods</Typography>
      <Button
        variant="contained"
        size="large"
        startIcon={<MicrosoftLogoSvg />}
        onClick={() => void askForCode()}
      >
        Sign In With Microsoft
      </Button>
    </>
  );
}
