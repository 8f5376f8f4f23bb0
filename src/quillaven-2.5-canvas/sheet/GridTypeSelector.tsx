/*
 * Shows two toolbar buttons for the current page's sheet: one opens a choice between grid and no
 * grid, the other opens the settings dialog. The sheet is read reactively from the editor, so the
 * icon and the checked choice follow the sheet's own props, and choosing writes straight to them
 * without any local state.
 */
import type { ReactElement } from 'react';
import {
  TldrawUiButton,
  TldrawUiPopover,
  TldrawUiPopoverTrigger,
  useDialogs,
  useEditor,
  useValue,
} from 'tldraw';
import { NamedPopoverContent } from '../buttons/names';
import { ToolbarIcon } from '../buttons/ToolbarIcon';
import { useMediaQuery } from '../media-query';
import { GridSettingsDialog } from './GridSettingsDialog';
import { type GridProps, type GridShape, sheetOf } from './grid-shape';

/** Whether the sheet shows its grid, and its settings. */
export function GridTypeSelector(): ReactElement | null {
  const editor = useEditor();
  // Runs again when the page or its shapes change, so the buttons follow people to another page.
  const sheet = useValue('sheet', () => sheetOf(editor), [editor]);
  const isNarrow = useMediaQuery('(max-width: 660px)');
  const { addDialog, clearDialogs } = useDialogs();
  // Has to stay below the hooks, which React needs to run in the same order on every render. A
  // page without a sheet gets no buttons.
  if (!sheet) return null;

  // A sheet without a render type counts as showing its grid, which agrees with drawGrid: that
  // leaves out the lines only for 'none'.
  const current = sheet.props.renderType ?? 'grid';
  function choose(renderType: GridProps['renderType']): void {
    editor.markHistory('grid type');
    // Only the render type is passed, and the editor merges it into the props, so size and ruler
    // stay. The cast is needed because the check for a missing sheet doesn't narrow the type
    // inside this function.
    editor.updateShape({ id: (sheet as GridShape).id, type: 'grid', props: { renderType } });
  }
  const choice = (renderType: NonNullable<GridProps['renderType']>, icon: string): ReactElement => (
    <TldrawUiButton
      type="tool"
      role="radio"
      aria-checked={current === renderType}
      title={renderType === 'grid' ? 'Grid' : 'No grid'}
      onClick={() => choose(renderType)}
    >
      <ToolbarIcon icon={icon} />
    </TldrawUiButton>
  );

  return (
    <>
      <TldrawUiPopover id="grid-selection">
        <TldrawUiPopoverTrigger>
          <TldrawUiButton type="tool" title="Grid" data-testid="grid-selection.button">
            <ToolbarIcon icon={current === 'none' ? 'grid-empty' : 'grid'} />
          </TldrawUiButton>
        </TldrawUiPopoverTrigger>
        <NamedPopoverContent
          name="Grid"
          side="bottom"
          className={isNarrow ? 'tlui-layout__mobile' : undefined}
        >
          <div className="tlui-toolbar__col" role="radiogroup" aria-label="Grid">
            {choice('grid', 'grid')}
            {choice('none', 'grid-empty')}
          </div>
        </NamedPopoverContent>
      </TldrawUiPopover>
      <TldrawUiButton
        type="tool"
        title="Settings"
        data-testid="grid-settings.button"
        onPointerDown={(event) => {
          // Keeps the press from moving the focus, and from reaching handlers further up.
          event.preventDefault();
          event.stopPropagation();
        }}
        onClick={(event) => {
          event.preventDefault();
          event.stopPropagation();
          // Closes open dialogs first, so that pressing the button again doesn't stack a second
          // settings dialog on the first.
          clearDialogs();
          addDialog({ component: GridSettingsDialog });
        }}
      >
        <ToolbarIcon icon="settings" />
      </TldrawUiButton>
    </>
  );
}
