/*
 * Lays out the bars around the canvas. The top parts are sent through portals into slots that the
 * layout provides, while the style bar and the tools at the bottom are rendered in place. The
 * width of the window decides where the quick actions go: into the menu bar on a wide one, into a
 * row of their own on a small one. Undo, redo and save stay in the menu bar in both cases.
 */
import type { ReactElement } from 'react';
import { createPortal } from 'react-dom';
import {
  TldrawUiMenuActionItem,
  TldrawUiMenuContextProvider,
  TldrawUiToolbar,
  useActions,
  useCanRedo,
  useCanUndo,
} from 'tldraw';
import type { SketchAction } from '../actions';
import { useLayoutSlots } from '../layout';
import { useMediaQuery } from '../media-query';
import { SketchPageMenu } from '../page-menu/SketchPageMenu';
import { StylePanelBar } from '../style/StylePanelBar';
import { BottomToolItems } from './BottomToolItems';
import { TopQuickActionsBar } from './TopQuickActionsBar';

/**
 * Options that are left out count as true, so a caller only names what it wants to switch off.
 */
export interface SketchToolbarProps {
  canDuplicate?: boolean;
  canCreatePage?: boolean;
  showGridOptions?: boolean;
}

/** Everything around the canvas that people touch, but for the menu. */
export function SketchToolbar({
  canDuplicate = true,
  canCreatePage = true,
  showGridOptions = true,
}: SketchToolbarProps): ReactElement {
  // Either slot can be empty, and createPortal needs a real element, so each portal waits for its
  // own slot. The bottom bar depends on neither.
  const { menubarRef, topToolbarRef } = useLayoutSlots();
  // The limit is inclusive: 780 pixels is still mobile, 781 is not.
  const isMobile = useMediaQuery('(max-width: 780px)');
  // Made once and placed once: the two places below test isMobile in opposite ways, so the bar
  // never shows twice.
  const quickActions = <TopQuickActionsBar isMobile={isMobile} showGridOptions={showGridOptions} />;
  return (
    <>
      {menubarRef &&
        createPortal(
          <div
            className={`tlui-buttons__grid ${isMobile ? 'top-drawing-tool' : 'top-drawing-tool-desktop'}`}
          >
            <div className="top-menu-page-selection">
              <SketchPageMenu canDuplicate={canDuplicate} canCreatePage={canCreatePage} />
            </div>
            {!isMobile && <div className="top-drawing-tool-desktop-icons">{quickActions}</div>}
            <div className="top-menubar-history">
              <ToolbarHistoryGroup />
            </div>
          </div>,
          menubarRef,
        )}
      {isMobile &&
        topToolbarRef &&
        createPortal(<div className="sketch-quick-row">{quickActions}</div>, topToolbarRef)}
      <div className="tlui-toolbar sketch-bottom">
        <StylePanelBar />
        <div className="tlui-toolbar__inner" data-testid="ui.toolbar-bottom">
          <TldrawUiMenuContextProvider type="toolbar" sourceId="toolbar">
            <TldrawUiToolbar label="Tools" role="radiogroup" className="tlui-toolbar__tools">
              <div id="my-custom-toolbar_main" className="tlui-toolbar__tools__list toolbar_bottom">
                <BottomToolItems />
              </div>
            </TldrawUiToolbar>
          </TldrawUiMenuContextProvider>
        </div>
      </div>
    </>
  );
}

/**
 * Undo and redo stay in place and are greyed out when there is nothing to step to, whereas the
 * save button is left out altogether unless its action exists and has canSave set.
 */
function ToolbarHistoryGroup(): ReactElement {
  const save: SketchAction | undefined = useActions()['form-sketch-save'];
  const canUndo = useCanUndo();
  const canRedo = useCanRedo();
  return (
    <TldrawUiMenuContextProvider type="icons" sourceId="toolbar">
      <TldrawUiToolbar label="Save and undo" className="tlui-buttons__horizontal">
        {save?.canSave && <TldrawUiMenuActionItem actionId="form-sketch-save" />}
        <TldrawUiMenuActionItem actionId="undo" disabled={!canUndo} />
        <TldrawUiMenuActionItem actionId="redo" disabled={!canRedo} />
      </TldrawUiToolbar>
    </TldrawUiMenuContextProvider>
  );
}
