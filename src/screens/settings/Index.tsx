/*
 * Shows the links to the settings pages, the app's version and, when signed in, the button that
 * signs out.
 */
import Button from '@mui/material/Button';
import Stack from '@mui/material/Stack';
import { type ReactElement, useEffect, useRef } from 'react';
import useAuthentication from '../../ui/adapters/hooks/useAuthentication';
import useDevice from '../../ui/adapters/hooks/useDevice';
import { useNSStore } from '../stores/useNSStore';
import { AppSettingsTabs } from './AppSettingsTabs';

/** The first page of the settings. */
export function Index({ onLogout }: { onLogout(): void }): ReactElement {
  const isLoggedIn = useNSStore((store) => store.isLoggedIn());
  const { logout } = useAuthentication();
  const { version, readVersion } = useDevice();
  const first = useRef(readVersion);
  // The ref keeps the first readVersion, so drawing again doesn't read again, and a failed read is
  // ignored. React would take a returned promise for a cleanup, hence the void.
  useEffect(() => void first.current().catch(() => {}), []);

  const leave = async (): Promise<void> => {
    // Comes first: if it fails, nothing below runs and the settings stay open.
    await logout();
    window.postMessage('logoutSuccess', location.origin);
    window.indexPage?.open();
    // The store keeps its own copy of the session, so it has to be renewed once the logout is
    // done.
    useNSStore.getState().setSessionFromNS();
    onLogout();
  };

  return (
    <>
      <AppSettingsTabs />
      <Stack spacing={2} sx={{ alignItems: 'center' }}>
        {isLoggedIn && (
          // Of a failure the worker has been told.
          <Button variant="contained" color="secondary" onClick={() => leave().catch(() => {})}>
            Logout
          </Button>
        )}
        <div>{version}</div>
      </Stack>
    </>
  );
}
