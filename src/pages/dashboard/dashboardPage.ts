import { compliance } from '../../api/db/compliance';
import { count } from '../../api/db/job/workers-jobs';
import { sync } from '../../api/sync';
import { activePage, pages, showNotification } from '../../page-kit';
import '../../shell/every-page';
import { syncbar } from '../../shell/syncbar/syncbar';
import { bindControls } from './controls';
import { followSync } from './follow-sync';
import './go-on';
import tDashboardPage from './tDashboardPage.hbs';

const TIMED_OUT = 'Sync failed due to a timeout. Please try again by pulling down on the screen.';

/** The main menu's page. It mounts and feeds the screen that people see. */
export const dashboardPage = {
  open(): void {
    pages.open('dashboard', tDashboardPage(), { animate: false });
  },

  /** Back to the sign-in. */
  exit(): void {
    sync.cancelSync();
    window.indexPage?.open();
  },

  /** Every opening of the menu brings the device up to date. */
  async init(): Promise<void> {
    const page = activePage();
    const jobs = await count.promise();
    const workflows = Object.values(await compliance.list.promise());
    if (page?.signal.aborted) return;

    if (!sync.inSync) sync.clean();
    dashboardPage.attachEvents();
    await window.mountScreen?.('dashboard', {
      workflows: workflows.map(({ id, title }) => ({ id, title })),
      badges: jobs > 0 ? { jobs } : {},
    });
    if (!page?.signal.aborted) void sync.init();
  },

  attachEvents(): void {
    const page = activePage();
    if (page) bindControls(page);
    followSync('syncTimeout');
  },

  syncStart(): void {
    syncbar.show();
  },

  // The sync bar hears from the engine itself how far it is.
  syncProgress(): void {},
  resourceSyncProgress(): void {},

  syncFinished(): void {
    syncbar.hide();
    sync.clean();
  },

  syncTimeout(): void {
    dashboardPage.syncFinished();
    // What a broken line has ended goes on by itself.
    if (!sync.isInterrupted) showNotification({ text: TIMED_OUT, closeAfter: 8000 });
  },
};

pages.onInit('dashboard', () => void dashboardPage.init());
