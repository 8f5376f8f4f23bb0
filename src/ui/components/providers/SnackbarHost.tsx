import GlobalStyles from '@mui/material/GlobalStyles';
import { SnackbarProvider } from 'notistack';
import type { ReactElement, ReactNode } from 'react';
import { page } from '../../theme';

const ground = (backgroundColor: string, color = page.surface) => ({
  '&&': { backgroundColor, color, borderRadius: page.radius, fontSize: page.body },
});

const styles = {
  // As high as it gets: above drawers, whatever layer they are on.
  'body > .notistack-SnackbarContainer': {
    zIndex: 2147483647,
    bottom: 'calc(12px + anchor(--foot top, env(safe-area-inset-bottom)))',
  },
  '.notistack-MuiContent-default': ground(page.notice, page.onNotice),
  '.notistack-MuiContent-success': ground(page.success),
  '.notistack-MuiContent-error': ground(page.danger),
};

/** Shows the short messages of `useNotifications` above everything else on the page. */
export function SnackbarHost({ children }: { children?: ReactNode }): ReactElement {
  return (
    <SnackbarProvider
      domRoot={document.body}
      anchorOrigin={{ horizontal: 'center', vertical: 'bottom' }}
    >
      <GlobalStyles styles={styles} />
      {children}
    </SnackbarProvider>
  );
}
