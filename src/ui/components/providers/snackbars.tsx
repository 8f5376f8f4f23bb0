/** Shows the short messages of `useNotifications`, one host for the whole page. */
import GlobalStyles from '@mui/material/GlobalStyles';
import { ThemeProvider } from '@mui/material/styles';
import { closeSnackbar, enqueueSnackbar, SnackbarProvider } from 'notistack';
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { page, theme } from '../../theme';

const ground = (backgroundColor: string, color = page.surface) => ({
  '&&': { backgroundColor, color, borderRadius: page.radius, fontSize: page.body },
});

const styles = {
  // The highest layer there is: messages show above drawers, whatever layer those are on.
  'body > .notistack-SnackbarContainer': {
    zIndex: 2147483647,
    bottom: 'calc(12px + anchor(--foot top, env(safe-area-inset-bottom)))',
  },
  '.notistack-MuiContent-default': ground(page.notice, page.onNotice),
  '.notistack-MuiContent-success': ground(page.success),
  '.notistack-MuiContent-error': ground(page.danger),
};

const host = document.createElement('div');
document.body.append(host);
flushSync(() =>
  createRoot(host).render(
    <ThemeProvider theme={theme} storageManager={null}>
      <GlobalStyles styles={styles} />
      <SnackbarProvider
        domRoot={document.body}
        anchorOrigin={{ horizontal: 'center', vertical: 'bottom' }}
      />
    </ThemeProvider>,
  ),
);

export { closeSnackbar, enqueueSnackbar };
