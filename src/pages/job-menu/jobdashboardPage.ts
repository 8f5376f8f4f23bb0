/*
 * Shows a menu of two tiles and leads from them to the quotes or the job list. `open` draws the
 * page, and `init`, registered for the same page name at the end, binds the taps. Other pages are
 * reached through `window` and skipped if absent.
 */
import { on, type Page, pages } from '../../page-kit';
import tIconList from '../tIconList.hbs';
import { tileGrid } from '../tile-grid';
import tJobMenuPage from './tJobMenuPage.hbs';

const tiles = [
  {
    title: 'Quotes',
    link: '#',
    icon: 'dash-icon icon-pencil',
    class: 'jobdashboard-quote',
    disabled: true,
  },
  {
    title: 'Active Jobs',
    link: '#',
    icon: 'dash-icon icon-refresh',
    class: 'jobdashboard-progress',
  },
];

/** A menu of its own for whoever works with jobs alone. */
export const jobdashboardPage = {
  open(): void {
    pages.open('jobdashboard', tJobMenuPage({ tiles: tIconList(tileGrid(tiles, 2)) }));
  },

  init({ element }: Page): void {
    on(element, 'click', '.jobdashboard-back', () => void window.dashboardPage?.open());
    on(element, 'click', '.jobdashboard-quote', (event) => {
      // The link is "#", which would otherwise change the address.
      event.preventDefault();
      window.quotelistPage?.open();
    });
    on(element, 'click', '.jobdashboard-progress', (event) => {
      event.preventDefault();
      window.joblistPage?.open();
    });
  },
};

pages.onInit('jobdashboard', jobdashboardPage.init);
