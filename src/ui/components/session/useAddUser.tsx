import { NoAdapterError } from '../../adapters/adapter';
import useUsers from '../../adapters/hooks/useUsers';
import type { AdapterUserDef } from '../../adapters/types';
import { useNotifications } from '../../hooks/useNotifications';
import { useDrawer } from '../providers/DrawerProvider';

const ABOVE_THE_EXPLANATION = 9999999999;

const NOT_LOADED = "This part couldn't be loaded. Check your connection and try again.";
const NOT_HERE = "Users can't be added in the app. Please add them on the Quillaven website.";

/** Opens the form for a new user, and saves what comes of it. */
export function useAddUser(): () => Promise<void> {
  const { openDrawer, closeDrawer } = useDrawer();
  const { create } = useUsers();
  const { onErrorHandler } = useNotifications();

  const save = async (user: AdapterUserDef): Promise<void> => {
    try {
      await create(user);
    } catch (error) {
      // Any other failure has been shown.
      if (error instanceof NoAdapterError) onErrorHandler(NOT_HERE);
    } finally {
      closeDrawer();
    }
  };

  return async () => {
    const form = await import('../forms/UserForm').catch(() => onErrorHandler(NOT_LOADED));
    if (!form) return;
    openDrawer(
      <form.UserForm
        ToolbarProps={{ onBack: closeDrawer }}
        FieldsComponentProps={{ hide: ['meta', 'profilePhoto'] }}
        onSubmit={save}
      />,
      { zIndexAddition: ABOVE_THE_EXPLANATION },
    );
  };
}
