import { failureText } from '../../api/network/catalogue/notices';
import { sync } from '../../api/sync';
import { GLOBAL_TOAST, loadedPage } from '../../page-kit';

/** Which events of a synchronisation the menu page follows, and with what. */
const followers = {
  FORM_DOWNLOAD_START: 'syncStart',
  JOB_DOWNLOAD_START: 'syncStart',
  TABLE_DOWNLOAD_START: 'syncStart',
  RESOURCE_DOWNLOAD_START: 'syncStart',
  FORM_DOWNLOAD_PROGRESS: 'syncProgress',
  JOB_DOWNLOAD_PROGRESS: 'syncProgress',
  TABLE_DOWNLOAD_PROGRESS: 'syncProgress',
  RESOURCE_DOWNLOAD_PROGRESS: 'resourceSyncProgress',
  FINISHED: 'syncFinished',
  CANCELLED: 'syncFinished',
  TIMEOUT: 'syncFinished',
} as const;

type Event = keyof typeof followers;

/**
 * Lets the menu page follow the synchronisation that is about to start. One that is under way has
 * its listeners; the engine drops them when it ends.
 */
export function followSync(onTimeout: 'syncFinished' | 'syncTimeout' = 'syncFinished'): void {
  const dashboardPage = loadedPage('dashboardPage');
  if (!dashboardPage || sync.inSync) return;
  for (const [event, follower] of Object.entries({ ...followers, TIMEOUT: onTimeout })) {
    sync.attachListener(sync.eventTypes[event as Event], dashboardPage[follower]);
  }
}

/**
 * Lets go of the pulled area at once: from then on the sync bar shows how it goes. Whoever has pulled
 * hears when the server can't be reached.
 */
export function refresh(): void {
  followSync();
  void sync.init(undefined, (failure) => GLOBAL_TOAST.show(failureText(failure)));
}
