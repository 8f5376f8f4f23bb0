/** The start of the page: what the sign-in screen needs. The rest loads behind it. */
import './core/text-methods';
import { api } from './api';
import { downloader } from './api/background/downloader';
import { endContiniousSync } from './api/continuous-send-back';
import { events } from './api/events';
import { log_error, logUncaughtError } from './api/log-error';
import { uploadQueue } from './api/upload/upload-queue';
import { views } from './core/templates';
import { myNS, quillaven, quillavenState } from './namespace';
import { enterPages, pageObject } from './page-kit';
import { pageTable } from './pages/table';
import { startLifeCycle } from './platform/life-cycle';
import { keepPageOffline } from './platform/offline-page';
import { defaultRecords } from './records';
import { mountScreen } from './screens/app';
import { addColour } from './shell/company-colour';
import { handleOpenURL, onBodyLoad, started } from './shell/start';

window.onerror = logUncaughtError;
window.addEventListener('unhandledrejection', ({ reason }) => log_error(reason));

Object.assign(myNS, defaultRecords());
Object.assign(quillaven, { api, downloader, events, uploader: uploadQueue, views });
// Called from below, and by the phone when a link opens the app.
const called = { log_error, mountScreen, addColour, endContiniousSync, handleOpenURL };
Object.assign(window, { quillaven, myNS, quillavenState, ...called });
enterPages(pageTable);

const stamp = document.getElementById('app_version');
if (stamp) stamp.textContent = myNS.config.app_version;

downloader.start();
uploadQueue.start();
api.formsync.start();
onBodyLoad();
void pageObject('indexPage').then(({ init }) => init());
startLifeCycle();
void started.then(() => import('./named-globals')).then(({ giveNames }) => giveNames());
void keepPageOffline();
