/*
 * Fills tldraw's component slots with the sketch's own parts and sets the unwanted ones to null,
 * which leaves them out. The table stands outside any component, so its entries keep their
 * identity between renders.
 */
import type { ReactElement } from 'react';
import type { TLComponents } from 'tldraw';
import { useLayoutSlots } from './layout';
import { SketchMainMenu } from './menus/SketchMainMenu';
import { SketchSelectionForeground } from './SketchSelectionForeground';
import { GridRulerOverlay, ShapeContextMenu, SketchHandle, SketchHandles } from './walls';

function TopPanel(): ReactElement {
  // The empty div is handed to the layout through its ref, and React passes null when the panel
  // goes away.
  const { setTopToolbar } = useLayoutSlots();
  return <div ref={setTopToolbar} />;
}

const InFrontOfTheCanvas = (): ReactElement => (
  <>
    <GridRulerOverlay />
    <ShapeContextMenu />
  </>
);

/** What stands in the place of the kit's own interface. */
export const sketchComponents: TLComponents = {
  TopPanel,
  InFrontOfTheCanvas,
  Handles: SketchHandles,
  Handle: SketchHandle,
  SelectionForeground: SketchSelectionForeground,
  ShapeIndicator: null,
  MenuPanel: SketchMainMenu,
  StylePanel: null,
  ContextMenu: null,
  ActionsMenu: null,
  HelpMenu: null,
  QuickActions: null,
  PageMenu: null,
  SharePanel: null,
  DebugMenu: null,
  DebugPanel: null,
  HelperButtons: null,
  NavigationPanel: null,
  RichTextToolbar: null,
  ImageToolbar: null,
  VideoToolbar: null,
};
