/*
 * Tells the editor how a wall behaves as a shape: its geometry, its handles, its drawing and what
 * happens when it is resized or copied. Most of the work on points is passed to the wall modules,
 * and results go back as new props rather than changes to the old ones. Two weak caches for
 * handles depend on that, one by props and one by point. Copying takes two steps: onDuplicate
 * points the decorations to the copied proxies, then onDuplicateComplete merges the copy into the
 * wall already on the page.
 */
import type { ReactElement } from 'react';
import {
  type Geometry2d,
  type HandleSnapGeometry,
  type IndexKey,
  ShapeUtil,
  SVGContainer,
  type TLHandle,
  type TLHandleDragInfo,
  type TLResizeInfo,
  type TLShapeId,
  type TLShapePartial,
  Vec,
} from 'tldraw';
import type { ProxyShape } from './decorations';
import { WallDrawing } from './drawing';
import { mergeWalls, scaleWall } from './forest';
import { chainTour, sortedWallPoints } from './geometry';
import { isWall, type WallPoint, type WallProps, type WallShape, wallOnPage } from './wall';
import { ownSnapOutline, ownSnapPoints, wallPolylineGeometry } from './wall-geometry';
import { activeHandleAtom, isBendingAtom, wallStyleAtom } from './wall-style';

export class WallShapeUtil extends ShapeUtil<WallShape> {
  static override type = 'wall' as const;

  /**
   * Keyed by the props object itself, so an edit has to make new props: a change in place would
   * leave the old handles here.
   */
  private readonly handles = new WeakMap<WallProps, TLHandle[]>();

  override hideResizeHandles = (): boolean => true;
  override hideRotateHandle = (): boolean => true;
  override hideSelectionBoundsBg = (): boolean => true;
  override hideSelectionBoundsFg = (): boolean => true;
  /** Doors keep their size, as their wall does. */
  override canResizeChildren = (): boolean => false;

  override getDefaultProps(): WallProps {
    const id = 'a1' as IndexKey;
    const start = { id, index: id, x: 0, y: 0, next: [], ...wallStyleAtom.get() };
    return { startPoints: [id], decorations: {}, points: { [id]: start } };
  }

  override getGeometry(wall: WallShape): Geometry2d {
    return wallPolylineGeometry(wall);
  }

  /** Asked for at every move of the pointer while the handles show. */
  override getHandles({ props }: WallShape): TLHandle[] {
    // While a wall is being bent only the active point has a handle. If that point isn't in this
    // wall, the full list is given as usual.
    const bent = isBendingAtom.get() && props.points[activeHandleAtom.get().handleId ?? ''];
    if (bent) return [handleOf(bent)];
    let handles = this.handles.get(props);
    if (!handles) {
      handles = sortedWallPoints({ props }).map(handleOf);
      this.handles.set(props, handles);
    }
    return handles;
  }

  override getHandleSnapGeometry(wall: WallShape): HandleSnapGeometry {
    return {
      points: sortedWallPoints(wall).map((point) => Vec.From(point)),
      getSelfSnapPoints: (handle) => ownSnapPoints(wall, handle),
      getSelfSnapOutline: (handle) => ownSnapOutline(wall, handle),
    };
  }

  override onHandleDrag(
    wall: WallShape,
    { handle }: TLHandleDragInfo<WallShape>,
  ): TLShapePartial<WallShape> | undefined {
    const point = wall.props.points[handle.id];
    if (handle.type !== 'vertex' || !point) return undefined;
    const { x, y } = handle;
    // Only the dragged point becomes a new object. The others keep their identity, and with it
    // their handle in handleOfPoint.
    const points = { ...wall.props.points, [handle.id]: { ...point, x, y } };
    return { id: wall.id, type: 'wall', props: { points } };
  }

  /** Walls have no handles for it, but may be among what is resized, and can be mirrored. */
  override onResize(
    _: WallShape,
    { initialShape, scaleX, scaleY }: TLResizeInfo<WallShape>,
  ): { props: Partial<WallProps> } {
    // The scale counts from the start of the resize, so it is applied to the initial props:
    // applied to the current ones it would add up with every move.
    return { props: scaleWall(initialShape.props, { x: scaleX, y: scaleY }) };
  }

  override component(wall: WallShape): ReactElement {
    return (
      <SVGContainer>
        <WallDrawing wall={wall} />
      </SVGContainer>
    );
  }

  override toSvg(wall: WallShape): ReactElement {
    return <WallDrawing wall={wall} />;
  }

  override indicator({ props }: WallShape): ReactElement {
    return (
      <>
        {props.startPoints.map((start) => {
          // Two points at 0, 0 and 400, 0 give the path "M 0 0 L 400 0".
          const way = chainTour(props.points, start).map(({ x, y }) => `${x} ${y}`);
          return <path key={start} d={`M ${way.join(' L ')}`} />;
        })}
      </>
    );
  }

  /** The copied doors and windows go with the copied proxies. */
  onDuplicate(wall: WallShape, ids: Map<TLShapeId, TLShapeId>): WallShape {
    // A deep copy, because the loop below writes into the decorations, which the original would
    // otherwise share. A proxy that has no entry in the map leaves its decoration's id as it was.
    const copy = structuredClone(wall);
    for (const group of Object.values(copy.props.decorations)) {
      for (const decoration of Object.values(group)) {
        decoration.metaShapeId = ids.get(decoration.metaShapeId) ?? decoration.metaShapeId;
      }
    }
    return copy;
  }

  /** A page keeps its walls in one shape: the copy's chains join the wall that is there. */
  onDuplicateComplete({ id }: WallShape): void {
    const { editor } = this;
    const other = editor.getCurrentPageShapes().find((shape) => isWall(shape) && shape.id !== id);
    const target = other && wallOnPage(editor, other.id);
    // Another copy may have joined this one since it was made.
    const copy = wallOnPage(editor, id);
    // Without another wall on the page the copy simply stays as the page's wall.
    if (!target || !copy) return;

    // Points and proxies are placed relative to their wall. A copy at 500, 20 joining a wall at
    // 300, 0 needs 200, 20 added to keep its place on the page.
    const offset = { x: copy.x - target.x, y: copy.y - target.y };
    const { props, rekeySegment } = mergeWalls(target.props, copy.props, offset);
    editor.updateShape<WallShape>({ id: target.id, type: 'wall', props });
    const proxies = editor
      .getSortedChildIdsForParent(id)
      .map((child) => editor.getShape(child) as ProxyShape);
    // The proxies must change parent before the copy is deleted, as deleting a shape deletes its
    // children too. Segment keys can differ after the merge, so each proxy's key is translated
    // with rekeySegment.
    editor.updateShapes<ProxyShape>(
      proxies.map((proxy) => ({
        id: proxy.id,
        type: proxy.type,
        parentId: target.id,
        x: proxy.x + offset.x,
        y: proxy.y + offset.y,
        props: {
          targetShapeId: target.id,
          targetIndex: rekeySegment(proxy.props.targetIndex),
        },
      })),
    );
    editor.deleteShape(id);
    editor.select(target.id);
  }
}

const handleOfPoint = new WeakMap<WallPoint, TLHandle>();

/** Points that haven't moved keep their handle, and aren't drawn again. */
function handleOf(point: WallPoint): TLHandle {
  let handle = handleOfPoint.get(point);
  if (!handle) {
    // The point's index serves as the handle's id, and onHandleDrag looks points up by it, so a
    // point has to be stored under its own index.
    handle = { ...point, id: point.index, type: 'vertex', canSnap: true };
    handleOfPoint.set(point, handle);
  }
  return handle;
}
