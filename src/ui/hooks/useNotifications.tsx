/*
 * Gives components the functions that show short messages. The two basic ones load the display
 * through `host` and hand the call on; the others choose content and options and end in
 * `enqueueSnackbar`. No React state is held, so showing a message doesn't by itself render the
 * calling component again.
 */
import Close from '@mui/icons-material/Close';
import IconButton from '@mui/material/IconButton';
import type { OptionsObject, SnackbarKey, SnackbarMessage } from 'notistack';
import type { ReactElement } from 'react';

export interface Notifications {
  enqueueSnackbar(message: SnackbarMessage, options?: OptionsObject): SnackbarKey;
  closeSnackbar(key?: SnackbarKey): void;
  /** A success; with an icon a plain message that begins with it. */
  onSaveHandler(message: string, icon?: ReactElement): void;
  onErrorHandler(message: string): void;
  onSavedSuccessfully(message?: string): void;
  onDeletedSuccessfully(message?: string): void;
}

/** What shows the messages loads with the first one. */
const host = () => import('../components/providers/snackbars');

const enqueueSnackbar: Notifications['enqueueSnackbar'] = (message, options) => {
  // The key is made here because the caller gets it at once, while the display may still be
  // loading. The same key travels in the options, so it can close the message later.
  const key = options?.key ?? crypto.randomUUID();
  // If the display can't be loaded, a text falls back to an alert. A message made of elements,
  // such as one with an icon, can't be shown there and is dropped.
  host().then(
    (snackbars) => snackbars.enqueueSnackbar(message, { ...options, key }),
    () => typeof message === 'string' && window.alert(message),
  );
  return key;
};

const closeSnackbar: Notifications['closeSnackbar'] = (key) =>
  void host().then((snackbars) => snackbars.closeSnackbar(key));

/** Short messages at the edge of the screen. */
export function useNotifications(): Notifications {
  const onSaveHandler: Notifications['onSaveHandler'] = (message, icon) => {
    const content = icon ? (
      <>
        {icon}&ensp;{message}
      </>
    ) : (
      message
    );
    enqueueSnackbar(content, {
      variant: icon ? undefined : 'success',
      action: (key) => (
        <IconButton aria-label="Dismiss" color="inherit" onClick={() => closeSnackbar(key)}>
          <Close />
        </IconButton>
      ),
    });
  };

  return {
    enqueueSnackbar,
    closeSnackbar,
    onSaveHandler,
    onErrorHandler: (message) => enqueueSnackbar(message, { variant: 'error' }),
    onSavedSuccessfully: (message = 'Saved successfully') => onSaveHandler(message),
    onDeletedSuccessfully: (message = 'Deleted successfully') => onSaveHandler(message),
  };
}
