import GlobalStyles from '@mui/material/GlobalStyles';
import { SnackbarProvider } from 'notistack';
import type { ReactElement, ReactNode } from 'react';
import { page } from '../../theme';

const ground = (backgroundColor: string) => ({
  '&&': { backgroundColor, color: page.surface, borderRadius: page.radius },
});

const styles = {
  // As high as it gets: above drawers, whatever layer they are on.
  'body > .notistack-SnackbarContainer': { zIndex: 2147483647 },
  '.notistack-MuiContent-default': ground(page.text),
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
