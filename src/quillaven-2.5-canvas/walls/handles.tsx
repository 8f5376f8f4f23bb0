/*
 * Draws the handles of the selected shape. `SketchHandles` decides from the editor's state whether
 * the layer is there at all, and wraps each handle in a memoised component, so that one whose
 * props are unchanged keeps its last output. `SketchHandle` draws a single handle and reads the
 * shared atom of the active handle itself, so a change there redraws it even while its props stay
 * equal.
 */
import {
  cloneElement,
  isValidElement,
  memo,
  type PropsWithChildren,
  type ReactElement,
  type ReactNode,
} from 'react';
import { type TLHandleProps, type TLHandlesProps, useEditor, useValue } from 'tldraw';
import { activeHandleAtom } from './wall-style';

/**
 * In other states the layer is left out, except while a note is being edited.
 */
const statesWithHandles = [
  'select.idle',
  'select.pointing_handle',
  'select.pointing_shape',
  'floor-planner.wall-tool.idle',
  'floor-planner.wall-tool.drawing',
  'floor-planner.intersect-tool.drawing',
];

/** The layer with the handles of the selected shape. */
export function SketchHandles({ children }: TLHandlesProps): ReactElement | null {
  const editor = useEditor();
  const isShown = useValue(
    'handles are shown',
    () =>
      editor.isInAny(...statesWithHandles) ||
      (editor.isIn('select.editing_shape') && editor.getOnlySelectedShape()?.type === 'note'),
    [editor],
  );
  if (!isShown) return null;
  return (
    <svg className="tl-user-handles tl-overlays__item" aria-hidden="true">
      {stillHandles(children)}
    </svg>
  );
}

/**
 * The kit gives all handles anew whenever one of them moves, and a plan has hundreds. Those that
 * stand still aren't drawn again.
 */
function stillHandles(layer: ReactNode): ReactNode {
  // A lone child isn't an array, so such a layer is passed on as it is, without the memo.
  if (!isValidElement<PropsWithChildren>(layer) || !Array.isArray(layer.props.children)) {
    return layer;
  }
  const all: HandleElement[] = layer.props.children;
  // The layer keeps its own props, and each wrapper takes over its handle's key, so that React
  // still matches a handle with its earlier self.
  return cloneElement(
    layer,
    {},
    all.map((handle) => <StillHandle key={handle.key}>{handle}</StillHandle>),
  );
}

type HandleElement = ReactElement<Record<string, unknown>>;

/** Drawn again only when its own handle changes. */
const StillHandle = memo(
  ({ children }: { children: HandleElement }): ReactElement => children,
  ({ children: before }, { children: after }) =>
    Object.entries(after.props).every(([name, value]) => before.props[name] === value),
);

/**
 * The order counts: the index gives the turn of the half disc below. It bulges to the right
 * unturned, so 'top' gives -90 degrees, 'right' 0, 'bottom' 90 and 'left' 180.
 */
const sides = ['top', 'right', 'bottom', 'left'];

export function SketchHandle({
  handle,
  isCoarse,
  className = '',
  zoom,
  shapeId,
}: TLHandleProps): ReactElement {
  const editor = useEditor();
  // Both ids are compared, since handle ids such as 'a1' recur from wall to wall.
  const isActive = useValue('is the active handle', () => {
    const active = activeHandleAtom.get();
    return active.shapeId === shapeId && active.handleId === handle.id;
  }, [shapeId, handle.id]);
  const { coarseHandleRadius, handleRadius } = editor.options;
  const ending = isActive ? '-active' : '';
  // Dividing by the zoom keeps sizes steady on the screen. The inner dot stops growing below a
  // zoom of 0.25, where a radius of 4 has become 16 units of the page.
  return (
    <g className={`tl-handle tl-handle__${handle.type} ${className}`}>
      <circle
        className={`tl-handle__bg${ending}`}
        r={(isCoarse ? coarseHandleRadius : handleRadius) / zoom}
      />
      {handle.type === 'clone' ? (
        <path
          className={`tl-handle__fg${ending}`}
          d={`M 0 ${-3 / zoom} A ${3 / zoom} ${3 / zoom} 0 0 1 0 ${3 / zoom}`}
          transform={`rotate(${90 * sides.indexOf(handle.id) - 90})`}
        />
      ) : (
        <circle
          className={`tl-handle__fg${ending}`}
          r={(handle.type === 'create' && isCoarse ? 3 : 4) / Math.max(zoom, 0.25)}
        />
      )}
    </g>
  );
}
