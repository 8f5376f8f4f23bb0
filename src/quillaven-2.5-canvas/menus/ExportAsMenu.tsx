/*
 * Shows a submenu of three export actions, which vanishes while the current page has no shapes.
 * The entries name their actions by id, so what they do is settled where those actions are
 * registered.
 */
import type { ReactElement } from 'react';
import { TldrawUiMenuActionItem, TldrawUiMenuSubmenu, useEditor, useValue } from 'tldraw';
import { MenuGroup } from './MenuGroup';

/**
 * The main menu shows this component twice, and these ids let the two differ.
 */
interface Props {
  baseId?: string;
  menuId?: string;
  groupId?: string;
}

/** Offers the page as a file, as long as there is something on it. */
export function ExportAsMenu({
  baseId = 'conversions',
  menuId = 'export-as',
  groupId = 'export-as-group',
}: Props): ReactElement | null {
  const editor = useEditor();
  const isEmpty = useValue('is empty', () => editor.getCurrentPageShapeIds().size === 0, [editor]);
  if (isEmpty) return null;
  return (
    <MenuGroup id={baseId}>
      <TldrawUiMenuSubmenu id={menuId} label="context-menu.export-all-as" size="small">
        <MenuGroup id={groupId}>
          <TldrawUiMenuActionItem actionId="export-as-svg" />
          <TldrawUiMenuActionItem actionId="export-as-png" />
          <TldrawUiMenuActionItem actionId="export-as-json" />
        </MenuGroup>
      </TldrawUiMenuSubmenu>
    </MenuGroup>
  );
}
