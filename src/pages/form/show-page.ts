import { activePage, openPopup, pageObject, pages } from '../../page-kit';
import { howOpened } from './how-opened';
import tFormPage from './tFormPage.hbs';
import tFormPopup from './tFormPopup.hbs';

/** Shows the open form as the page, or over it. */
export function showFormPage(): void {
  if (howOpened.inPopup) void openPopup(tFormPopup()).closed.then(refreshDiary);
  else pages.open('form', tFormPage());
}

/** It shows how far the forms of a job are. */
function refreshDiary(): void {
  if (activePage()?.name === 'calendar') void pageObject('calendarPage').then(({ init }) => init());
}
