/** Pages, popups and every other piece of screen furniture. README.md shows each in use. */
export { on } from './events';
export { type FormRecord, type FormValue, fillForm, readForm } from './form-data';
export { mainView, myApp } from './my-app';
export { activePage, type Page, pageOf, pages } from './pages';
export { closePopup, openPopup, openPopups, type Popup } from './popup';
export { preloader } from './preloader';
export { GLOBAL_TOAST } from './toast';
