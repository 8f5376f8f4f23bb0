/*
 * Shows the main menu with ten sample tiles. `viewsOf` loads the page and has `render` fill it;
 * `render` is also exposed by itself, for a page whose content element is already there.
 */
import { find } from '../../page-kit';
import tDashboardPage from '../../pages/dashboard/tDashboardPage.hbs';
import tIconList from '../../pages/tIconList.hbs';
import { type Tile, tileGrid } from '../../pages/tile-grid';
import { viewsOf } from './view';

/**
 * Icon and area are separate because they can differ: Contacts has `icon-clients` but
 * `dashboard-client`. Without a link a tile leads to `#`.
 */
const tile = (title: string, icon: string, area: string, link = '#'): Tile => ({
  title,
  link,
  icon: `dash-icon icon-${icon}`,
  class: `dashboard-icon dashboard-${area}`,
});

const tiles = [
  tile('Forms', 'forms', 'form'),
  tile('Jobs', 'jobs', 'job'),
  tile('Assets', 'assets', 'assets'),
  tile('Resources', 'resources', 'library'),
  tile('Contacts', 'clients', 'client'),
  tile('Accounts', 'accounts', 'accounts', '#customers'),
  tile('Diary', 'schedule', 'diary'),
  tile('Leads', 'leads', 'lead'),
  tile('Help', 'help', 'help'),
  tile('Settings', 'settings', 'settings'),
];

function render(): void {
  find(document, '#dashboardPage_content').innerHTML = tIconList(tileGrid(tiles));
}

/** The older main menu. */
export const Dashboard = { ...viewsOf('dashboard', tDashboardPage)(render), render };
