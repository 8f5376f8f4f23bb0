import { quillaven } from '../../namespace';

/** Which events of a synchronisation the menu page follows, and with what. */
const followers = [
  ['FORM_DOWNLOAD_START', 'syncStart'],
  ['JOB_DOWNLOAD_START', 'syncStart'],
  ['TABLE_DOWNLOAD_START', 'syncStart'],
  ['RESOURCE_DOWNLOAD_START', 'syncStart'],
  ['FORM_DOWNLOAD_PROGRESS', 'syncProgress'],
  ['JOB_DOWNLOAD_PROGRESS', 'syncProgress'],
  ['TABLE_DOWNLOAD_PROGRESS', 'syncProgress'],
  ['RESOURCE_DOWNLOAD_PROGRESS', 'resourceSyncProgress'],
  ['FINISHED', 'syncFinished'],
  ['CANCELLED', 'syncFinished'],
  ['TIMEOUT', 'syncFinished'],
] as const;

/**
 * Starts a full synchronisation and lets go of the pulled area at once: from then on the sync bar
 * shows how it goes.
 */
export const usePullToRefresh = (): { onPull(): Promise<void> } => ({ onPull });

async function onPull(): Promise<void> {
  const { sync } = quillaven.api;
  if (!sync) return;
  if (!sync.inSync) {
    for (const [event, follower] of followers) {
      sync.attachListener(sync.eventTypes[event], (...told) =>
        window.dashboardPage?.[follower](...told),
      );
    }
  }
  sync.init();
}
