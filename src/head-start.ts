/** Runs before the app's own script. On a device that has a database its engine gets ready meanwhile. */
import { beginWorker } from './platform/database/engine-worker';

if (localStorage.getItem('database')) beginWorker();
