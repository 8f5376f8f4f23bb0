import { activePage, type Page, pages } from './pages';
import { PhotoBrowser, type PhotoBrowserOptions } from './photo-browser';
import { closePopup, openPopup } from './popup';
import { preloader } from './preloader';
import { pullToRefreshDone } from './pull-to-refresh';
import { searchBar } from './search-bar';

/** What people at a debugger and other windows of the app call by name. Screens import the modules. */
export const myApp = {
  showPreloader: preloader.showUntilHidden,
  hidePreloader: preloader.hide,
  popup: openPopup,
  closeModal: closePopup,
  photoBrowser: (options: PhotoBrowserOptions): PhotoBrowser => new PhotoBrowser(options),
  searchbar: searchBar,
  pullToRefreshDone: (): void => pullToRefreshDone(),
};

export const mainView = {
  get activePage(): Page | undefined {
    return activePage();
  },
  loadPage: pages.open,
  reloadPage: pages.open,
};
