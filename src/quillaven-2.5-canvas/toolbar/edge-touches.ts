import type { Editor } from 'tldraw';

/**
 * The kit swallows touches at the window's edges, where browsers take them for the way back. Tools
 * and menus lie there too, and keep theirs: this listener stands before the kit's, which the kit
 * adds once the editor is there.
 */
export function keepTouchesOnTools(editor: Editor): void {
  editor.getContainer().addEventListener('touchstart', (event) => {
    const isOnSheet = event.target instanceof Element && event.target.closest('.tl-canvas');
    if (!isOnSheet) event.stopImmediatePropagation();
  });
}
