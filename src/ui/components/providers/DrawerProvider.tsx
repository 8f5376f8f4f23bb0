/*
 * Keeps one stack of drawers for everything below it and renders each entry after the children. A
 * drawer leaves in two steps: closeDrawer closes it, and remove takes its entry off the stack once
 * the drawer reports that it is gone.
 */
import { createContext, type ReactElement, type ReactNode, useContext, useEffect } from 'react';
import { type Drawers, useDrawerStack } from './drawer-stack';
import { StackedDrawer } from './StackedDrawer';

/**
 * Without a provider above, useDrawer still works, but its calls do nothing.
 */
const DrawerContext = createContext<Drawers>({
  openDrawer: () => '',
  closeDrawer() {},
  replaceDrawer: () => undefined,
  loading: false,
  setLoading() {},
  stack: [],
});

/** Drawers that slide in over the page, one above the other. */
export const useDrawer = (): Drawers => useContext(DrawerContext);

export function DrawerProvider({ children }: { children?: ReactNode }): ReactElement {
  const [drawers, remove] = useDrawerStack();
  const { closeDrawer } = drawers;
  // Closed entries can still be on the stack, so its length wouldn't tell whether a drawer is
  // open.
  const isOpen = drawers.stack.some(({ open }) => open);

  useEffect(() => {
    if (!isOpen) return;
    const goBack = (press: Event): void => {
      // The device's own dialogs lie above everything.
      if (document.querySelector('dialog:modal')) return;
      // Together with the capture phase this keeps the press from the page's own listeners, so one
      // press closes one drawer and does nothing else.
      press.stopImmediatePropagation();
      closeDrawer();
    };
    document.addEventListener('backbutton', goBack, { capture: true });
    // The capture flag has to match the one used for adding, or the listener would stay.
    return () => document.removeEventListener('backbutton', goBack, { capture: true });
  }, [isOpen, closeDrawer]);

  return (
    <DrawerContext value={drawers}>
      {children}
      {drawers.stack.map((entry, index) => (
        <StackedDrawer
          key={entry.key}
          entry={entry}
          index={index}
          loading={drawers.loading}
          onBackdropTap={drawers.closeDrawer}
          onGone={() => remove(entry.key)}
        />
      ))}
    </DrawerContext>
  );
}
