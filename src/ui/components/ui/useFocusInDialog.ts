import { type ReactNode, type RefObject, useEffect, useRef } from 'react';

/**
 * In a dialog that opens or turns to another page, readers begin at the title and say it, unless
 * something in there has the focus.
 */
export function useFocusInDialog(title: ReactNode): RefObject<HTMLHeadingElement | null> {
  const ref = useRef<HTMLHeadingElement>(null);
  useEffect(() => {
    const heading = ref.current;
    const dialog = heading?.closest('[role="dialog"]');
    const focused = document.activeElement;
    if (!heading || !dialog || (focused !== dialog && dialog.contains(focused))) return;
    heading.tabIndex = -1;
    heading.focus({ preventScroll: true });
  }, [title]); // another title is another page
  return ref;
}
