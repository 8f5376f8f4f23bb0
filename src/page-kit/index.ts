import '../styles/app.css';

/**
 * Pages, popups and every other piece of screen furniture. README.md shows each in use. All of it loads
 * before the sign-in screen; only `date-fields`, which reads dates of every kind, is imported by itself.
 */
export { showActivity } from './activity';
export { openActionSheet, openModal } from './choices';
export { keepFocus } from './drawn-again';
export { on, onTap } from './events';
export { find } from './find';
export { type FormRecord, fillForm, readForm } from './form-data';
export { SimpleGesture } from './gestures';
export { Keypad } from './keypad';
export { leftPanel } from './left-panel';
export { loadPart } from './load-part';
export { onLongPress } from './long-press';
export { mainView, myApp } from './my-app';
export { type Notification, showNotification } from './notification';
export {
  backActions,
  enterPages,
  loadAhead,
  loadedPage,
  type PageRow,
  pageObject,
} from './page-objects';
export { activePage, type Page, pageOf, pages, startAtTitle } from './pages';
export { PhotoBrowser } from './photo-browser';
export { createPicker, Picker } from './picker';
export { closePopup, cover, openPopup, openPopups, type Popup } from './popup';
export { preloader, waitFor } from './preloader';
export { pullToRefresh, pullToRefreshDone } from './pull-to-refresh';

import './read-only-fields';

export { searchBar } from './search-bar';
export { selectText } from './select-text';
export { selectOrAddValue, selectValueOrFirst } from './select-value';
export { SignaturePad, type Stroke } from './signature-pad';

import './swipe-rows';

export { markChoice, showTab } from './tabs';
export { resizeTextAreas } from './text-areas';
export { pageToShow, toShow } from './to-show';
export { GLOBAL_TOAST } from './toast';
export { VirtualList } from './virtual-list';
export { letZoom } from './zoom';
