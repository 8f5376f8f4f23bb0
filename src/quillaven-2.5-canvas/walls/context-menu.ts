import { atom } from 'tldraw';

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
