/*
 * Turns the kit's table of actions into the sketch's. It copies the table without two entries,
 * replaces a few with altered copies, and adds the sketch's own last. Save and exit come from the
 * caller, while the exports work on the editor directly.
 */
import type { Editor, TLUiActionItem, TLUiActionsContextType } from 'tldraw';
import { downloadDocument, downloadPage } from './export/download';
import { type SketchSheetSize, selectWhatIsDrawn } from './sheet/sheets';

export interface SketchCommands {
  canSave: boolean;
  sheetSize: SketchSheetSize;
  save(): void;
  exit(): void;
}

export type SketchAction = TLUiActionItem & { canSave?: boolean };

/** The kit's table of actions with the sketch's own. */
export function sketchActions(
  editor: Editor,
  actions: TLUiActionsContextType,
  { canSave, sheetSize, save, exit }: SketchCommands,
): TLUiActionsContextType {
  const own: SketchAction[] = [
    { id: 'form-sketch-exit', label: 'Exit', onSelect: exit },
    { id: 'form-sketch-save', label: 'Save', icon: 'save', canSave, onSelect: save },
    exportAction('svg', () => downloadPage(editor, 'svg', sheetSize)),
    exportAction('png', () => downloadPage(editor, 'png', sheetSize)),
    exportAction('json', () => downloadDocument(editor)),
  ];
  // `insert-embed` would open other companies' sites on the sheet. `toggle-tool-lock` has the
  // compass's shortcut, and would keep the next tool selected unasked.
  const { 'insert-embed': _, 'toggle-tool-lock': __, ...table } = actions;
  // The entries are copied, not changed, so the kit's own table keeps its objects. An action that
  // the kit lacks is passed over.
  for (const flip of ['flip-horizontal', 'flip-vertical']) {
    const action = actions[flip];
    if (action) table[flip] = { ...action, icon: flip };
  }
  const selectAll = actions['select-all'];
  if (selectAll) {
    // The kit's selection has to come first, as selectWhatIsDrawn sets to work on the selection
    // after it.
    const onSelect: SketchAction['onSelect'] = (source) => {
      void selectAll.onSelect(source);
      selectWhatIsDrawn(editor);
    };
    table['select-all'] = { ...selectAll, onSelect };
  }
  // Set last, so an own action replaces a kit's action with the same id. The flag keeps them
  // usable while the editor is read-only.
  for (const action of own) table[action.id] = { ...action, readonlyOk: true };
  return table;
}

function exportAction(format: string, onSelect: SketchAction['onSelect']): SketchAction {
  // For 'svg' the id is export-as-svg, the label action.export-as-svg, and both menus use
  // action.export-as-svg.short.
  const label = `action.export-as-${format}`;
  const short = `${label}.short`;
  return {
    id: `export-as-${format}`,
    label: { default: label, menu: short, 'context-menu': short },
    onSelect,
  };
}
