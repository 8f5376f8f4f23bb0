/*
 * Draws the kit's selection frame with its large touch handles for every pointer, and adds
 * invisible targets when the pointer is a fine one. The kit's frame gets a proxy of the editor
 * through the context, which reports a coarse pointer, while MouseTargets stays outside that
 * context and works with the real editor. Both take their cursor from cursorOver, so an open menu
 * silences them alike.
 */
import { type ReactElement, type RefObject, useMemo, useRef } from 'react';
import {
  type Editor,
  EditorContext,
  getCursor,
  type TLSelectionForegroundProps,
  type TLSelectionHandle,
  TldrawSelectionForeground,
  track,
  useEditor,
  useSelectionEvents,
  useTransform,
} from 'tldraw';

/** The frame round the selection, large enough for a finger whatever people point with. */
export const SketchSelectionForeground = track(function SketchSelectionForeground(
  props: TLSelectionForegroundProps,
): ReactElement {
  const editor = useEditor();
  // Kept for as long as the editor is the same, since a new proxy at each render would be a new
  // context value for the whole frame.
  const forFingers = useMemo(() => asForFingers(editor), [editor]);
  const { isCoarsePointer } = editor.getInstanceState();
  return (
    <>
      {!isCoarsePointer && <MouseTargets {...props} />}
      <EditorContext value={forFingers}>
        <TldrawSelectionForeground {...props} />
      </EditorContext>
    </>
  );
});

type InstanceState = ReturnType<Editor['getInstanceState']>;

/** Cursors show what the frame does only while no menu lies over it. */
function cursorOver(editor: Editor): InstanceState['cursor'] {
  const { cursor } = editor.getInstanceState();
  // The type 'none' fails the test for 'default' in MouseTargets, so the targets set no cursor.
  // Only a copy is altered, and the editor's state stays as it is.
  return editor.menus.hasAnyOpenMenus() ? { ...cursor, type: 'none' } : cursor;
}

/** The editor as it is for fingers, so that the kit draws its large handles for a mouse too. */
function asForFingers(editor: Editor): Editor {
  const getInstanceState = (): InstanceState => ({
    ...editor.getInstanceState(),
    isCoarsePointer: true,
    cursor: cursorOver(editor),
  });
  return new Proxy(editor, {
    // Getters and methods run against the real editor, because private fields can't be reached
    // through a proxy. The editor's own code therefore still sees the true pointer, and only
    // callers that hold the proxy get the altered state.
    get(target, key) {
      if (key === 'getInstanceState') return getInstanceState;
      const member: unknown = Reflect.get(target, key, target);
      return typeof member === 'function' ? member.bind(target) : member;
    },
  });
}

/** What the kit gives to a mouse alone: the sides resize, and the space at the corners rotates. */
const MouseTargets = track(function MouseTargets({
  bounds,
  rotation,
}: TLSelectionForegroundProps): ReactElement | null {
  const editor = useEditor();
  const ref = useRef<SVGSVGElement>(null);
  const shape = editor.getOnlySelectedShape();
  const util = shape && editor.getShapeUtil(shape);
  const { w, h } = bounds;
  // Moves the group to the corner of the selection and turns it, so the targets below count x and
  // y from that corner.
  useTransform(
    ref as RefObject<SVGSVGElement>,
    bounds.x,
    bounds.y,
    1,
    editor.getSelectionRotation(),
  );

  const isReady =
    editor.isInAny('select.idle', 'select.pointing_selection', 'select.pointing_shape') &&
    !editor.getInstanceState().isChangingStyle &&
    !editor.getIsReadonly();
  if (!isReady || (shape && editor.isShapeOrAncestorLocked(shape))) return null;

  const zoom = editor.getZoomLevel();
  // Sizes are divided by the zoom to stay the same on the screen. At zoom 2, handle is 4 and
  // target 5.25, which show as 8 and 10.5 pixels.
  const handle = 8 / zoom;
  const target = (6 / zoom) * 1.75;
  if (w < handle * 2 || h < handle * 2) return null;
  // How far a side's target goes to either side of its edge. At zoom 1, a length of 100 gives
  // about 13.8, a strip 27.6 thick. Below 32 it gives about 6.9, so that at a length of 20 some 6
  // units stay free between opposite strips.
  const reach = (length: number): number => target * (length < handle * 4 ? 0.65625 : 1.3125);
  const cursor = cursorOver(editor).type === 'default' ? getCursor : (): undefined => undefined;
  // Without a single selected shape there is no util to ask, and a group of shapes can be both
  // resized and rotated.
  const canResize = !shape || (util?.canResize(shape) && !util.hideResizeHandles(shape));
  const canRotate = !shape || !util?.hideRotateHandle(shape);

  const across = { x: 0, width: w, height: reach(h) * 2, cursor: cursor('ns-resize', rotation) };
  const along = { y: 0, height: h, width: reach(w) * 2, cursor: cursor('ew-resize', rotation) };
  // Squares that lie wholly outside the corners, 31.5 wide at zoom 1. They touch the side strips
  // without covering them.
  const corner = { width: target * 3, height: target * 3 };
  return (
    <svg className="tl-overlays__item tl-selection__fg" aria-hidden="true">
      <g ref={ref}>
        {canRotate && (
          <>
            <Target
              {...corner}
              handle="top_left_rotate"
              x={-target * 3}
              y={-target * 3}
              cursor={cursor('nwse-rotate', rotation)}
            />
            <Target
              {...corner}
              handle="top_right_rotate"
              x={w}
              y={-target * 3}
              cursor={cursor('nesw-rotate', rotation)}
            />
            <Target
              {...corner}
              handle="bottom_left_rotate"
              x={-target * 3}
              y={h}
              cursor={cursor('swne-rotate', rotation)}
            />
            <Target
              {...corner}
              handle="bottom_right_rotate"
              x={w}
              y={h}
              cursor={cursor('senw-rotate', rotation)}
            />
          </>
        )}
        {canResize && (
          <>
            <Target handle="top" {...across} y={-reach(h)} />
            <Target handle="bottom" {...across} y={h - reach(h)} />
            <Target handle="left" {...along} x={-reach(w)} />
            <Target handle="right" {...along} x={w - reach(w)} />
          </>
        )}
      </g>
    </svg>
  );
});

interface TargetProps {
  handle: TLSelectionHandle;
  x: number;
  y: number;
  width: number;
  height: number;
  cursor?: string;
}

/**
 * The rect shows nothing, but pointerEvents 'all' lets it catch the pointer regardless of its
 * fill.
 */
const Target = ({ handle, ...place }: TargetProps): ReactElement => (
  <rect
    className="tl-transparent"
    pointerEvents="all"
    data-testid={`sketch-selection.${handle}`}
    {...place}
    {...useSelectionEvents(handle)}
  />
);
