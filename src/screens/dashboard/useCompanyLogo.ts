import { useEffect, useState } from 'react';
import { log_error } from '../../api/log-error';
import { quillaven } from '../../namespace';
import { pageAddress } from '../../platform/files/page-address';
import { fetchLogo, storedLogo } from '../../shell/company-logo';

/** The address of the company's logo. On a new device it comes with the first synchronisation. */
export function useCompanyLogo(): string | undefined {
  const [address, setAddress] = useState<string>();
  useEffect(() => {
    const life = new AbortController();
    const show = async (): Promise<void> => {
      const logo = (await storedLogo()) ?? (await fetchLogo());
      if (logo && !life.signal.aborted) setAddress(pageAddress(logo, life.signal));
    };
    const tryToShow = (): unknown => show().catch(log_error);
    tryToShow();
    const { sync } = quillaven.api;
    sync.attachListener(sync.eventTypes.FINISHED, tryToShow);
    return () => life.abort();
  }, []);
  return address;
}
