import { type ReactNode, type RefObject, useEffect, useRef } from 'react';

/**
 * In a dialog that opens or turns to another page, readers begin at the title and say it, unless
 * something in there has the focus. The dialog goes by its first heading.
 */
export function useDialogTitle(title: ReactNode): RefObject<HTMLHeadingElement | null> {
  const ref = useRef<HTMLHeadingElement>(null);
  useEffect(() => {
    const heading = ref.current;
    const dialog = heading?.closest('[role="dialog"]');
    if (!heading || !dialog) return;
    dialog.ariaLabel = dialog.querySelector('h1, h2')?.textContent ?? null;
    const focused = document.activeElement;
    if (focused !== dialog && dialog.contains(focused)) return;
    heading.tabIndex = -1;
    heading.focus({ preventScroll: true });
  }, [title]); // another title is another page
  return ref;
}
