/*
 * Gives a handler that loads the user adapter and the form when they are first needed, opens the
 * form in a drawer and saves what is submitted. The adapter comes first: where there is none, the
 * form isn't fetched and people read why.
 */
import { loadAdapter, NoAdapterError } from '../../adapters/adapter';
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
    // Of a failure people have been told.
    await create(user).catch(() => {});
    // Closes the topmost open drawer, which leaves an explanation below the form open.
    closeDrawer();
  };

  return async () => {
    try {
      await loadAdapter('user');
      const { UserForm } = await import('../forms/UserForm');
      openDrawer(
        <UserForm
          ToolbarProps={{ onBack: closeDrawer }}
          FieldsComponentProps={{ hide: ['meta', 'profilePhoto'] }}
          onSubmit={save}
        />,
        { zIndexAddition: ABOVE_THE_EXPLANATION },
      );
    } catch (error) {
      // A failed import of the form ends here too, as `NOT_LOADED`.
      onErrorHandler(error instanceof NoAdapterError ? NOT_HERE : NOT_LOADED);
    }
  };
}
