import { refresh } from '../../pages/dashboard/follow-sync';

/** Starts a full synchronisation, which the menu page shows. */
const onPull = async (): Promise<void> => refresh();

/** The action is the same at every drawing of the screen, so that it can be bound once. */
export const usePullToRefresh = (): { onPull(): Promise<void> } => ({ onPull });
