import { cdp } from 'vitest/browser';

/** Takes all room from the page until the returned function is called. What is stored stays. */
export async function fillDevice(): Promise<() => Promise<void>> {
  const { origin } = location;
  const limit = async (quotaSize?: number): Promise<void> => {
    await cdp().send('Storage.overrideQuotaForOrigin', { origin, quotaSize });
  };
  await limit(1);
  return () => limit();
}
