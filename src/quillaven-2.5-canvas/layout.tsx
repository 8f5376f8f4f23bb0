import {
  type CSSProperties,
  createContext,
  type ReactElement,
  type ReactNode,
  type Ref,
  useContext,
  useMemo,
  useState,
} from 'react';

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

interface LayoutProps {
  style?: CSSProperties;
  isNarrow: boolean;
  /** The canvas, with the tools that lie above and below it. */
  children: ReactNode;
}

/** The editor's whole screen: a bar at the top, and the canvas below it. */
export function SketchLayout({ style, isNarrow, children }: LayoutProps): ReactElement {
  const [navigatorRef, setNavigator] = useState<HTMLElement | null>(null);
  const [menubarRef, setMenubar] = useState<HTMLElement | null>(null);
  const [topToolbarRef, setTopToolbar] = useState<HTMLElement | null>(null);
  const slots = useMemo(
    () => ({ navigatorRef, menubarRef, topToolbarRef, setTopToolbar }),
    [navigatorRef, menubarRef, topToolbarRef],
  );
  return (
    <SketchLayoutRefs value={slots}>
      <SketchScreen style={style}>
        <div className="app-toolbar tl-theme__light">
          <div ref={setNavigator} />
          <div className="app-toolbar-separator" />
          <SketchFlexArea ref={setMenubar} />
        </div>
        <div className={`sketch-canvas-row${isNarrow ? ' tlui-layout__mobile' : ''}`}>
          <SketchFlexArea>{children}</SketchFlexArea>
        </div>
      </SketchScreen>
    </SketchLayoutRefs>
  );
}
