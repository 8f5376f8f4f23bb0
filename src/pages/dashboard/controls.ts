import { logOut } from '../../api/network/log-out';
import { on, type Page, pullToRefresh } from '../../page-kit';
import { refresh } from './follow-sync';

/** What the tiles of the older menu open, by their class. */
const tiles = {
  'dashboard-form': 'formsNLPage',
  'dashboard-assets': 'assetSchemaListPage',
  'dashboard-job': 'joblistPage',
  'dashboard-library': 'resourcelistPage',
  'dashboard-diary': 'calendarPage',
  'dashboard-accounts': 'accountsdashboardPage',
  'dashboard-client': 'clientlistPage',
  'diary-dashboard-timesheet': 'timesheetlistPage',
  'dashboard-compliance': 'compliancelistPage',
  'dashboard-help': 'helpdashboardPage',
  'dashboard-lead': 'leadlistPage',
} as const;

/** Gives life to the controls of the older menu that the page's markup holds. */
export function bindControls({ element }: Page): void {
  for (const [tile, screen] of Object.entries(tiles)) {
    on(element, 'click', `.${tile}`, (_event, { dataset }) => window[screen]?.open(dataset.id));
  }
  const off = on(element, 'click', '.logout', () => {
    off();
    logOut();
    window.indexPage?.open();
  });
  for (const area of element.querySelectorAll<HTMLElement>('.pull-to-refresh-content')) {
    pullToRefresh(area, refresh);
  }
}
