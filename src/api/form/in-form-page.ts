import { activePage } from '../../page-kit';

/** Whether a form is on screen to be worked on: as the page, or in a popup over another. */
export const inFormPage = (): boolean =>
  activePage()?.name === 'form' || document.getElementById('popupForm') !== null;
