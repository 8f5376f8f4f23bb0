/** What works on every page behind the sign-in. It loads with the main menu, which comes before them. */
import { api } from '../api';
import { downloader } from '../api/background/downloader';
import { endContiniousSync } from '../api/continuous-send-back';
import { setInterrupted } from '../api/sync-state/sync-state';
import { quillaven } from '../namespace';
import '../page-kit/date-fields';
import '../page-kit/number-inputs';
import './collapsible-sections';
import './live-texts';
import './slider-boxes';
import './template-helpers';
import { uploader } from './uploader/uploader';

Object.assign(quillaven, { api, downloader, uploader });
Object.assign(window, { endContiniousSync });

// What a sign-in finds missing is fetched once the menu has appeared.
setTimeout(() => downloader.start(), 2500);
uploader.start();
uploader.injectButton();
api.formsync.start();
// What the company has sent before is gone, also what a synchronisation under way has just brought.
window.addEventListener('database.mended', () => {
  if (api.sync.inSync) setInterrupted(true);
  else void api.sync.init();
});
