/*
 * Finds the company's logo for the header: first the stored one, then a fetched one. If neither
 * exists, it looks again when a synchronisation ends in any of three ways, and until then the hook
 * returns undefined.
 */
import { useEffect, useState } from 'react';
import { log_error } from '../../api/base/log-error';
import { sync } from '../../api/sync';
import { pageAddress } from '../../platform/files/page-address';
import { fetchLogo, storedLogo } from '../../shell/company-logo';

const syncEnds = ['FINISHED', 'CANCELLED', 'TIMEOUT'] as const;

/** The address of the company's logo. A new device has it after the first synchronisation. */
export function useCompanyLogo(): string | undefined {
  const [address, setAddress] = useState<string>();
  useEffect(() => {
    const life = new AbortController();
    const show = async (): Promise<void> => {
      const logo = (await storedLogo()) ?? (await fetchLogo());
      // The menu may have gone during the waiting above.
      if (life.signal.aborted) return;
      if (logo) setAddress(pageAddress(logo, life.signal));
      else showAfterSync();
    };
    const showAfterSync = (): void => {
      const lookAgain = (): void => {
        // The listener can be called after the menu has gone, and then does nothing.
        if (!life.signal.aborted) show().catch(log_error);
      };
      for (const end of syncEnds) sync.attachListener(sync.eventTypes[end], lookAgain);
    };
    show().catch(log_error);
    return () => life.abort();
  }, []);
  return address;
}
