import { atom, type Editor, react } from 'tldraw';

export interface ContextMenuItem {
  label: string;
  onClick(): void;
}

/** The strip of buttons that a shape offers on the canvas, and where on the screen it opened. */
export interface ContextMenu {
  isOpen: boolean;
  canvasX?: number;
  canvasY?: number;
  menuItems?: ContextMenuItem[];
}

export const contextMenuAtom = atom<ContextMenu>('context menu atom', {
  canvasX: 0,
  canvasY: 0,
  isOpen: false,
});

/** Closes the menu when people take up another tool: only the select tool goes on with it. */
export function closeMenuWithTool(editor: Editor): void {
  let last = '';
  const stop = react('tool of the context menu', () => {
    const [tool = '', child = ''] = editor.getPath().split('.');
    const current = tool === 'select' ? tool : `${tool}.${tool === 'floor-planner' ? child : ''}`;
    if (current !== last && tool !== 'select') contextMenuAtom.set({ isOpen: false });
    last = current;
  });
  editor.disposables.add(stop);
}
