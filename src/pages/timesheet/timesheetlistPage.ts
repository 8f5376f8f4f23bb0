import { GLOBAL_TOAST, on, openPopup, type Page, pages } from '../../page-kit';
import { getTemplate } from '../../shell/templates';
import './timesheet.css';
import tTimesheetPage from './tTimesheetPage.hbs';

/** The place of a module that keeps no data yet. */
export const timesheetlistPage = {
  open(): void {
    pages.open('timesheetlist', tTimesheetPage());
  },

  init({ element }: Page): void {
    on(element, 'click', '.timesheet-back', () => void window.dashboardPage?.open());
    on(element, 'click', '.timesheet-new', (_event, button) => openTimesheetEditor(button));
  },
};

/** The editor of an entry comes with the module's template. */
function openTimesheetEditor(tapped: Element): void {
  const markup = getTemplate('tTimesheet_Entry')({ id: tapped.getAttribute('key') ?? 0 });
  if (markup) openPopup(markup);
  else GLOBAL_TOAST.show("Hours can't be entered on the phone yet.");
}

pages.onInit('timesheetlist', timesheetlistPage.init);
