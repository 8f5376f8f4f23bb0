import { log_error } from '../../api/base/log-error';
import { loadedPage, loadPart } from '../../page-kit';

/** Leads from a completed sign-in to the main menu, whichever screen signed in. */
export async function doLogin(): Promise<void> {
  forgetFilters();
  (await loadPart(() => import('./begin-work'))).beginWork();
}

/**
 * Whoever was signed in before may have looked for clients, users and forms of another company. A list
 * that is out of order keeps nobody from signing in.
 */
function forgetFilters(): void {
  try {
    loadedPage('joblistPage')?.jobList.complete.clearFilters();
    Object.assign(loadedPage('formsNLPage') ?? {}, { filterData: {} });
  } catch (error) {
    log_error(error);
  }
}
