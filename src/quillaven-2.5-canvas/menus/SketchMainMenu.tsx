/*
 * Draws the button of the main menu into a slot of the layout, and the entries into its dropdown.
 * The settings decide whether saving, exporting and leaving are offered. The flag for exporting is
 * also handed down to the edit submenu, so both places with export entries follow the same value.
 */
import type { ReactElement } from 'react';
import { createPortal } from 'react-dom';
import {
  ClipboardMenuGroup,
  SelectAllMenuItem,
  TldrawUiButton,
  TldrawUiButtonIcon,
  TldrawUiDropdownMenuContent,
  TldrawUiDropdownMenuRoot,
  TldrawUiDropdownMenuTrigger,
  TldrawUiMenuActionItem,
  TldrawUiMenuContextProvider,
  TldrawUiMenuSubmenu,
  useCanRedo,
  useCanUndo,
  useEditor,
  useTranslation,
  useValue,
  ViewSubmenu,
} from 'tldraw';
import { useLayoutSlots } from '../layout';
import { getSketchSettings } from '../state';
import { ExportAsMenu } from './ExportAsMenu';
import { MenuGroup } from './MenuGroup';

export function SketchMainMenu(): ReactElement | null {
  const { navigatorRef } = useLayoutSlots();
  // The slot is null until the layout's element has been mounted. The layout keeps it in state, so
  // mounting renders this again and the button appears. A portal changes the place in the page but
  // not in the React tree, so the contexts around this component still reach the dropdown.
  return navigatorRef && createPortal(<MainMenuDropdown />, navigatorRef);
}

function MainMenuDropdown(): ReactElement {
  const translate = useTranslation();
  return (
    <TldrawUiDropdownMenuRoot id="main menu">
      <TldrawUiDropdownMenuTrigger>
        <TldrawUiButton type="icon" data-testid="main-menu.button" title={translate('menu.title')}>
          <TldrawUiButtonIcon icon="menu" small />
        </TldrawUiButton>
      </TldrawUiDropdownMenuTrigger>
      <TldrawUiDropdownMenuContent side="bottom" align="start" sideOffset={6} alignOffset={0}>
        <TldrawUiMenuContextProvider type="menu" sourceId="main-menu">
          <MainMenuContent />
        </TldrawUiMenuContextProvider>
      </TldrawUiDropdownMenuContent>
    </TldrawUiDropdownMenuRoot>
  );
}

function MainMenuContent(): ReactElement {
  // Entries that aren't allowed are left out altogether, unlike undo and redo, which stay in sight
  // and are disabled.
  const { canSave, canExport, canExit } = getSketchSettings();
  return (
    <>
      {canSave && <TldrawUiMenuActionItem actionId="form-sketch-save" />}
      <SketchEditMenu canExport={canExport} />
      <ViewSubmenu />
      {canExport && (
        <ExportAsMenu
          baseId="base-conversions"
          menuId="base-export-as-menu"
          groupId="base-export-as-group"
        />
      )}
      <MenuGroup id="extras">
        <TldrawUiMenuActionItem actionId="insert-media" />
      </MenuGroup>
      {canExit && <TldrawUiMenuActionItem actionId="form-sketch-exit" />}
    </>
  );
}

function SketchEditMenu({ canExport }: { canExport: boolean }): ReactElement {
  const editor = useEditor();
  const canUndo = useCanUndo();
  const canRedo = useCanRedo();
  // With any tool but select, the edit submenu stays visible but is disabled as a whole, and undo,
  // redo and its own export entries can't be reached through it.
  const isSelecting = useValue('is selecting', () => editor.getCurrentToolId() === 'select', [
    editor,
  ]);
  return (
    <TldrawUiMenuSubmenu id="edit" label="menu.edit" disabled={!isSelecting}>
      <MenuGroup id="undo-redo">
        <TldrawUiMenuActionItem actionId="undo" disabled={!canUndo} />
        <TldrawUiMenuActionItem actionId="redo" disabled={!canRedo} />
      </MenuGroup>
      <ClipboardMenuGroup />
      {canExport && <ExportAsMenu />}
      <MenuGroup id="select-all">
        <SelectAllMenuItem />
      </MenuGroup>
    </TldrawUiMenuSubmenu>
  );
}
