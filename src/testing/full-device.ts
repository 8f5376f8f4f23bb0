import { cdp } from 'vitest/browser';
import { close } from '../api/db/connection';

/** Takes all room from the page until the returned function is called. What is stored stays. */
export async function fillDevice(): Promise<() => Promise<void>> {
  const { origin } = location;
  const limit = async (quotaSize?: number): Promise<void> => {
    await cdp().send('Storage.overrideQuotaForOrigin', { origin, quotaSize });
  };
  // The browser has set room aside for files that are open.
  await close();
  await limit(1);
  return () => limit();
}
