import './core/text-methods';
import { api } from './api';
import { downloader } from './api/background/downloader';
import { events } from './api/events';
import { log_error, logUncaughtError } from './api/log-error';
import { namedGlobals } from './named-globals';
import { myNS, quillaven } from './namespace';
import { enterPages, pageObject } from './page-kit';
import { pageTable } from './pages/table';
import { startLifeCycle } from './platform/life-cycle';
import { keepPageOffline } from './platform/offline-page';
import { defaultRecords } from './records';
import { attachments } from './shell/attachments';
import { map, mapHelpers } from './shell/maps';
import { onboard } from './shell/onboard';
import { recordPickers } from './shell/record-pickers';
import { uploader } from './shell/uploader';
import './shell/live-texts';
import './shell/slider-boxes';
import { views } from './core/templates';
import { onBodyLoad } from './shell/start';
import { syncbar } from './shell/syncbar';

window.onerror = logUncaughtError;
window.addEventListener('unhandledrejection', ({ reason }) => log_error(reason));

Object.assign(myNS, defaultRecords());
Object.assign(myNS.helper, mapHelpers);
Object.assign(quillaven, {
  api: {
    ...api,
    ...attachments,
    client: recordPickers,
    onboard,
    syncbar,
    helper: { ...api.helper, map },
  },
  downloader,
  events,
  uploader,
  views,
});
Object.assign(window, namedGlobals);
enterPages(pageTable);

const stamp = document.getElementById('app_version');
if (stamp) stamp.textContent = myNS.config.app_version;

downloader.start();
uploader.start();
uploader.injectButton();
api.formsync.start();
onBodyLoad();
void pageObject('indexPage').then(({ init }) => init());
startLifeCycle();
void keepPageOffline();
