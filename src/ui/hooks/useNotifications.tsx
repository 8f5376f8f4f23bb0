import Close from '@mui/icons-material/Close';
import IconButton from '@mui/material/IconButton';
import { type ProviderContext, useSnackbar } from 'notistack';
import type { ReactElement } from 'react';

export interface Notifications extends ProviderContext {
  /** A success; with an icon a plain message that begins with it. */
  onSaveHandler(message: string, icon?: ReactElement): void;
  onErrorHandler(message: string): void;
  onSavedSuccessfully(message?: string): void;
  onDeletedSuccessfully(message?: string): void;
}

/** Short messages at the edge of the screen. */
export function useNotifications(): Notifications {
  const { enqueueSnackbar, closeSnackbar } = useSnackbar();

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
