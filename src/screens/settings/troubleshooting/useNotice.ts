import { useEffect, useState } from 'react';

const SHOWN_FOR = 5000;

/** What a tool has to say once it is done, for a while. */
export function useNotice<Notice>(): [notice: Notice | undefined, show: (notice: Notice) => void] {
  const [notice, show] = useState<Notice>();
  useEffect(() => {
    if (notice === undefined) return;
    const timer = setTimeout(() => show(undefined), SHOWN_FOR);
    return () => clearTimeout(timer);
  }, [notice]);
  return [notice, show];
}
