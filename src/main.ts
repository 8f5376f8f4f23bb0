/** The start of the page: what the sign-in screen needs. The rest loads behind it. */
import './core/text-methods';
import { log_error, logUncaughtError, logUncaughtRejection } from './api/base/log-error';
import { events } from './api/events';
import { submitError } from './api/network/submit-error';
import { views } from './core/templates';
import { myNS, quillaven, quillavenState } from './namespace';
import { enterPages, loadAhead, loadedPage } from './page-kit';
import { pageTable } from './pages/table';
import { makeRoomForKeyboard } from './platform/keyboard';
import { startLifeCycle } from './platform/life-cycle';
import { keepPageOffline } from './platform/offline-page';
import { defaultRecords } from './records/shared-records';
import { mountScreen, showHelp } from './screens/app';
import { addColour } from './shell/company-colour';
import { handleOpenURL, onBodyLoad, started } from './shell/start/start-up';

const NAMES_AFTER = 3000;

window.onerror = logUncaughtError;
window.addEventListener('unhandledrejection', logUncaughtRejection);

Object.assign(myNS, defaultRecords());
// The services join behind the sign-in; errors are reported from the start.
const api = { network: { request: { submitError } } };
Object.assign(quillaven, { api, events, views });
// Called from below, and by the phone when a link opens the app.
const called = { log_error, mountScreen, showHelp, addColour, handleOpenURL };
Object.assign(window, { quillaven, myNS, quillavenState, ...called });
enterPages(pageTable);

const stamp = document.getElementById('app_version');
if (stamp) stamp.textContent = myNS.config.app_version;

onBodyLoad();
void loadAhead('indexPage').then(() => loadedPage('indexPage')?.init());
startLifeCycle();
makeRoomForKeyboard();
void started.then(() => setTimeout(nameAll, NAMES_AFTER));
void keepPageOffline();

/** Nobody inside the app waits for them. A worker whom the phone signs in by itself has the menu by then. */
async function nameAll(): Promise<void> {
  (await import('./named-globals')).giveNames();
}
