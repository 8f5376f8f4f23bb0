import type { Editor } from 'tldraw';

/**
 * The kit cancels touches near the window's edges, so that browsers don't take them for a swipe back.
 * Buttons that lie there would never hear of a tap. So this listener keeps touches on tools and menus
 * from the kit's own, which is added later, once the editor has mounted.
 */
export function keepTouchesOnTools(editor: Editor): void {
  editor.getContainer().addEventListener('touchstart', (event) => {
    const isOnSheet = event.target instanceof Element && event.target.closest('.tl-canvas');
    if (!isOnSheet) event.stopImmediatePropagation();
  });
}
