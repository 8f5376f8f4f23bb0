import { createContext, type ReactElement, type ReactNode, useContext } from 'react';
import { type Drawers, useDrawerStack } from './drawer-stack';
import { StackedDrawer } from './StackedDrawer';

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
