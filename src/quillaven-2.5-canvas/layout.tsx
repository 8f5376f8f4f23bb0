import type { CSSProperties } from 'react';
import { createContext, type ReactElement, type ReactNode, type Ref, useContext } from 'react';

interface AreaProps {
  style?: CSSProperties;
  children?: ReactNode;
}

/** Fills the window with the editor. */
export const SketchScreen = ({ style, children }: AreaProps): ReactElement => (
  <div className="sketch-screen" style={style}>
    {children}
  </div>
);

/** Takes the room that is left in its row. */
export const SketchFlexArea = ({
  ref,
  children,
}: {
  ref?: Ref<HTMLDivElement>;
  children?: ReactNode;
}): ReactElement => (
  <div ref={ref} className="sketch-flex-area">
    {children}
  </div>
);

interface LayoutSlots {
  navigatorRef: HTMLElement | null;
  menubarRef: HTMLElement | null;
  topToolbarRef: HTMLElement | null;
  setTopToolbar(slot: HTMLElement | null): void;
}

/** The places around the canvas that menus and toolbars draw themselves into. */
export const SketchLayoutRefs = createContext<LayoutSlots>({
  navigatorRef: null,
  menubarRef: null,
  topToolbarRef: null,
  setTopToolbar: () => undefined,
});

export const useLayoutSlots = (): LayoutSlots => useContext(SketchLayoutRefs);
