import { activePage, type Page, pages } from './pages';
import { closePopup, openPopup } from './popup';
import { preloader } from './preloader';

/** What people at a debugger and other windows of the app call by name. Screens import the modules. */
export const myApp = {
  showPreloader: preloader.show,
  hidePreloader: preloader.hide,
  popup: openPopup,
  closeModal: closePopup,
};

export const mainView = {
  get activePage(): Page | undefined {
    return activePage();
  },
  loadPage: pages.open,
};
