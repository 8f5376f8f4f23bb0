import { type RefObject, useLayoutEffect, useRef, useState } from 'react';

interface KeptScroll {
  box: RefObject<HTMLDivElement | null>;
  keepScroll(): void;
}

/** A list that shrinks to what people choose in it comes back to where it was. */
export function useKeptScroll(selected: string | undefined): KeptScroll {
  const box = useRef<HTMLDivElement>(null);
  const [kept, setKept] = useState(0);
  useLayoutEffect(() => {
    if (box.current) box.current.scrollTop = kept;
  }, [selected, kept]);
  return { box, keepScroll: () => setKept(box.current?.scrollTop ?? 0) };
}
