import { loadPart } from '../../page-kit';

/** Leads from a completed sign-in to the main menu, whichever screen signed in. */
export async function doLogin(): Promise<void> {
  (await loadPart(() => import('./begin-work'))).beginWork();
}
