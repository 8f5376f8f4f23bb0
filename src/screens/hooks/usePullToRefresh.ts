import { refresh } from '../../pages/dashboard/follow-sync';

/** Starts a full synchronisation, which the menu page shows. */
export const usePullToRefresh = (): { onPull(): Promise<void> } => ({
  onPull: async () => refresh(),
});
