/*
 * Shows the buttons held in contextMenuAtom as a strip over the canvas. anchorOf works out the
 * strip's place again whenever the menu, the tool, the selection or the camera changes, and gives
 * nothing when no strip is due. After rendering, keepInWindow moves the inner panel sideways if it
 * sticks out.
 */
import { type ReactElement, useLayoutEffect, useRef } from 'react';
import { type Editor, TldrawUiButton, TldrawUiButtonLabel, useEditor, useValue } from 'tldraw';
import { type ContextMenu, contextMenuAtom } from './context-menu';
import { hooksOf } from './shape-hooks';

const EDGE = 16;

/** The buttons that a shape offers on the canvas, above the shape or near where it was placed. */
export function ShapeContextMenu(): ReactElement | null {
  const editor = useEditor();
  const menu = useValue(contextMenuAtom);
  const anchor = useValue('anchor of the menu', () => anchorOf(editor, menu), [editor, menu]);
  const panel = useRef<HTMLDivElement>(null);
  // Without a dependency list this runs after every render and before painting, so a panel with
  // new items or a new place isn't seen out of bounds.
  useLayoutEffect(() => {
    if (panel.current) keepInWindow(panel.current);
  });
  if (!anchor) return null;
  const { x, y, width } = anchor;
  return (
    <div
      className="sketch-context-menu"
      style={{ top: Math.max(EDGE, y - 48), left: Math.max(EDGE, x), width }}
      onPointerDown={(event) => event.stopPropagation()}
    >
      <div ref={panel} className="sketch-context-menu-panel">
        {menu.menuItems?.map(({ label, onClick }) => (
          <TldrawUiButton key={label} type="normal" onClick={onClick}>
            <TldrawUiButtonLabel>{label}</TldrawUiButtonLabel>
          </TldrawUiButton>
        ))}
      </div>
    </div>
  );
}

function anchorOf(
  editor: Editor,
  { isOpen, canvasX = 0, canvasY = 0 }: ContextMenu,
): { x: number; y: number; width: number } | undefined {
  if (!isOpen) return undefined;
  // A press at y 60 gives 160 and one at y 400 gives 370, from which the strip's style takes
  // another 48.
  if (editor.getCurrentToolId() !== 'select') {
    return { x: canvasX, y: canvasY + (canvasY < 100 ? 100 : -30), width: 50 };
  }
  const bounds = editor.getSelectionRotatedPageBounds();
  const isOffered = editor
    .getSelectedShapes()
    .some((shape) => hooksOf(editor, shape).hasContextMenu?.(shape));
  if (!bounds || !isOffered) return undefined;
  const { x, y } = editor.pageToViewport(bounds.point);
  return { x, y, width: bounds.width * editor.getZoomLevel() };
}

/** The panel is centred on a strip that may be narrower than it, and lie at the window's edge. */
function keepInWindow(panel: HTMLElement): void {
  // The old shift has to go first, or it would be measured as part of the panel's place.
  panel.style.translate = '';
  const { left, right } = panel.getBoundingClientRect();
  const shift = Math.max(0, EDGE - left) + Math.min(0, innerWidth - EDGE - right);
  if (shift) panel.style.translate = `${shift}px`;
}
