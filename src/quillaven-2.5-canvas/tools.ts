import type { Editor, TLUiToolItem, TLUiToolsContextType } from 'tldraw';

type Entry = [id: string, label: string, icon: string, key?: string];

const entries: Entry[] = [
  ['floor-planner', 'Floor Planner', 'tool-floorplanner', 'c'],
  ['floor-planner.wall-tool', 'Wall', 'wall', 'w'],
  ['floor-planner.door-tool', 'Door', 'door', 'd'],
  ['floor-planner.window-tool', 'Window', 'window', 'w'],
  ['floor-planner.intersect-tool', 'Intersect Wall', 'wall-intersect', 's'],
  ['floor-planner.ruler-tool', 'Measure Wall', 'ruler', 'fr'],
  ['floor-planner.eraser-tool', 'Erase Wall', 'tool-eraser', 's'],
  ['eraser-tool', 'Erase', 'tool-eraser', 's'],
  ['compass-tool', 'Compass Tool', 'color', 'q'],
];

/** Tools that ask for a symbol or a picture first. */
const choosing: Entry[] = [
  ['legend-tool', 'Icon', 'icon-library', 'q'],
  ['image-gallery-tool', 'Icon', 'image-gallery-icon', 'q'],
];

/** The kit's table of tools with the sketch's own. */
export function sketchTools(editor: Editor, tools: TLUiToolsContextType): TLUiToolsContextType {
  const table = { ...tools };
  const add = ([id, label, icon, kbd]: Entry, onSelect: TLUiToolItem['onSelect']): void => {
    table[id] = { id, label, icon, kbd, onSelect };
  };
  const change = (id: string, changes: Partial<TLUiToolItem>): void => {
    if (tools[id]) table[id] = { ...tools[id], ...changes };
  };

  // No button offers a frame: it would be a second sheet on the sheet.
  delete table.frame;
  change('eraser', { label: 'Delete', icon: 'bin' });
  change('asset', { label: 'tool.asset' });
  add(['back', 'Back', 'back-arrow'], () => editor.setCurrentTool('select'));
  for (const entry of entries) add(entry, () => editor.setCurrentTool(entry[0]));
  add(['icon-library', 'Icon Library', 'icon-library', 'i'], () => undefined);
  for (const entry of choosing) {
    add(entry, () => {
      editor.setCurrentTool(entry[0]);
      editor.menus.addOpenMenu('menu-icon-bar');
    });
  }
  return oneForEachKey(editor, table);
}

/** The kit calls all tools that share a key. A press of it takes up one of them. */
function oneForEachKey(editor: Editor, table: TLUiToolsContextType): TLUiToolsContextType {
  let called: TLUiToolItem[] = [];
  const call = (tool: TLUiToolItem): void => {
    if (called.length === 0) {
      queueMicrotask(() => {
        nextTool(editor, called)?.onSelect('kbd');
        called = [];
      });
    }
    called.push(tool);
  };
  const select = (tool: TLUiToolItem): TLUiToolItem => ({
    ...tool,
    onSelect: (source) => (source === 'kbd' ? call(tool) : tool.onSelect(source)),
  });
  return Object.fromEntries(Object.entries(table).map(([id, tool]) => [id, select(tool)]));
}

/** Of the tools for what people are doing, a plan or a drawing, the one after that in hand. */
function nextTool(editor: Editor, tools: TLUiToolItem[]): TLUiToolItem | undefined {
  const isPlanning = editor.isIn('floor-planner');
  const fitting = tools.filter(({ id }) => id.startsWith('floor-planner.') === isPlanning);
  const choice = fitting.length ? fitting : tools;
  const inHand = choice.findIndex(({ id }) => editor.isIn(id));
  return choice[(inHand + 1) % choice.length];
}
