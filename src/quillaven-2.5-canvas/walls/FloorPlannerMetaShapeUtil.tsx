import type { ReactElement } from 'react';
import {
  type Geometry2d,
  type HandleSnapGeometry,
  Rectangle2d,
  ShapeUtil,
  type TLPointerEventInfo,
  type TLResizeInfo,
  type TLShapeId,
  type TLShapePartial,
} from 'tldraw';
import { type ContextMenu, contextMenuAtom } from './context-menu';
import { DecorationOffsetCalculators } from './decoration-offsets';
import {
  addCopyOfDecoration,
  openDoorFlipMenu,
  type ProxyShape,
  removeDecoration,
  segmentEnds,
  setDecoration,
} from './decorations';
import { between, directionTo, type Point } from './geometry';
import { isWall, type WallDecoration, type WallPoint, type WallShape } from './wall';

/** How large a door must be on the screen to be taken hold of between its handles, in pixels. */
const ROOM_FOR_HANDLES = 40;
const ROOM_FOR_A_FINGER = 90;

/** The square by which people take hold of a door or window. */
export class FloorPlannerMetaShapeUtil extends ShapeUtil<ProxyShape> {
  static override type = 'floor-planner-meta' as const;

  private menuBeforeDrag: ContextMenu | undefined;
  private sizeBeforeResize = 0;

  /** Corners of walls don't snap to what can't be seen. */
  override getHandleSnapGeometry = (): HandleSnapGeometry => ({ outline: null });
  override isAspectRatioLocked = (): boolean => true;
  override hideRotateHandle = (): boolean => true;

  /** Handles would cover a door that is small on the screen, and keep it from being dragged. */
  override hideResizeHandles(proxy: ProxyShape): boolean {
    const { isCoarsePointer } = this.editor.getInstanceState();
    const room = isCoarsePointer ? ROOM_FOR_A_FINGER : ROOM_FOR_HANDLES;
    return this.square(proxy).size * this.editor.getZoomLevel() < room;
  }

  override getDefaultProps(): ProxyShape['props'] {
    return { targetShapeId: '', targetIndex: '', targetDecorationIndex: '' };
  }

  getTargetShape({ parentId }: ProxyShape): WallShape | undefined {
    const wall = this.editor.getShape(parentId as TLShapeId);
    return isWall(wall) ? wall : undefined;
  }

  getTargetDecoration(proxy: ProxyShape): WallDecoration | undefined {
    const { targetIndex, targetDecorationIndex } = proxy.props;
    const group = this.getTargetShape(proxy)?.props.decorations[targetIndex];
    return group?.[targetDecorationIndex];
  }

  /** Where the square begins, seen from the centre of its door or window. */
  getOffset(proxy: ProxyShape): { xOffset: number; yOffset: number } {
    const target = this.target(proxy);
    if (!target) return { xOffset: 0, yOffset: 0 };
    const { decoration, first, second } = target;
    const calculator = DecorationOffsetCalculators.getCalculator(decoration.type);
    if (!calculator) throw new Error(`Unsupported decoration type: ${decoration.type}`);
    return calculator.calculateOffset(decoration, first, second, directionTo(first, second));
  }

  private target(
    proxy: ProxyShape,
  ): { decoration: WallDecoration; first: WallPoint; second: WallPoint } | undefined {
    const wall = this.getTargetShape(proxy);
    const decoration = this.getTargetDecoration(proxy);
    const ends = wall && segmentEnds(wall, proxy.props.targetIndex);
    return decoration && ends && { decoration, first: ends[0], second: ends[1] };
  }

  /** The proxy stays where it was made when its wall is bent; its square is drawn on the door. */
  private square(proxy: ProxyShape): Point & { size: number } {
    const target = this.target(proxy);
    if (!target) return { x: 0, y: 0, size: 0 };
    const { decoration, first, second } = target;
    const { xOffset, yOffset } = this.getOffset(proxy);
    const centre = between(first, second, decoration.lerp);
    return {
      x: centre.x - proxy.x + xOffset,
      y: centre.y - proxy.y + yOffset,
      size: decoration.size,
    };
  }

  override getGeometry(proxy: ProxyShape): Geometry2d {
    const { x, y, size } = this.square(proxy);
    return new Rectangle2d({ x, y, width: size, height: size, isFilled: true });
  }

  override component(): null {
    return null;
  }

  override toSvg(): null {
    return null;
  }

  override indicator(proxy: ProxyShape): ReactElement {
    const { x, y, size } = this.square(proxy);
    return <rect x={x} y={y} width={size} height={size} />;
  }

  hasContextMenu(proxy: ProxyShape): boolean {
    return this.getTargetDecoration(proxy)?.type === 'door';
  }

  /** Groups and sheets may not take a door out of its wall. */
  override onBeforeUpdate(before: ProxyShape, after: ProxyShape): ProxyShape | undefined {
    if (after.parentId === before.parentId || this.getTargetShape(after)) return undefined;
    return before;
  }

  override onClick(proxy: ProxyShape): undefined {
    if (this.hasContextMenu(proxy)) {
      const { targetIndex, targetDecorationIndex } = proxy.props;
      const wallId = proxy.parentId as TLShapeId;
      openDoorFlipMenu(this.editor, this.editor.inputs, wallId, targetIndex, targetDecorationIndex);
    } else {
      contextMenuAtom.set({ isOpen: false });
    }
  }

  override onTranslateStart(): undefined {
    this.menuBeforeDrag = contextMenuAtom.get();
    contextMenuAtom.set({ isOpen: false });
  }

  override onTranslateEnd(): undefined {
    const isOpen = this.menuBeforeDrag?.isOpen ?? false;
    contextMenuAtom.update((menu) => ({ ...menu, isOpen }));
  }

  /** The finger lifts the door or window out of its wall, and the tool for it takes over. */
  override onTranslate(before: ProxyShape): TLShapePartial<ProxyShape> | undefined {
    const { editor } = this;
    const wall = this.getTargetShape(before);
    const decoration = this.getTargetDecoration(before);
    // What is dragged along with other things stays in its wall.
    if (!wall || !decoration || editor.getSelectedShapeIds().length > 1) {
      return { id: before.id, type: before.type, x: before.x, y: before.y };
    }
    removeDecoration(editor, wall, before.props.targetIndex, before.props.targetDecorationIndex);
    editor.deleteShape(before.id);
    editor.setCurrentTool(`floor-planner.${decoration.type}-tool.drawing`, {
      shapeId: wall.id,
      size: decoration.size,
      callBack: (_event: TLPointerEventInfo, _wall: TLShapeId, placed: TLShapeId) => {
        editor.select(placed);
        editor.setHoveredShape(placed);
        editor.setHintingShapes([]);
        const shape = editor.getShape(placed);
        editor.setCurrentTool('select.idle', { target: 'shape', shape });
      },
      putBack: () => {
        editor.bail();
        editor.setCurrentTool('select.idle');
      },
    });
    return undefined;
  }

  override onResizeStart(proxy: ProxyShape): undefined {
    this.sizeBeforeResize = this.getTargetDecoration(proxy)?.size ?? 0;
  }

  override onResize(proxy: ProxyShape, { scaleX }: TLResizeInfo<ProxyShape>): ProxyShape {
    const decoration = this.getTargetDecoration(proxy);
    if (decoration) {
      // A corner that is dragged past the other one turns the scale round.
      const size = Math.max(1, Math.abs(this.sizeBeforeResize * scaleX));
      const { targetIndex, targetDecorationIndex } = proxy.props;
      const wallId = proxy.parentId as TLShapeId;
      setDecoration(this.editor, wallId, targetIndex, targetDecorationIndex, {
        ...decoration,
        size,
      });
    }
    return proxy;
  }

  /** The door goes with its proxy, unless it has gone before, as when its making is undone. */
  onDelete(proxy: ProxyShape): void {
    const wall = this.getTargetShape(proxy);
    if (!wall || this.getTargetDecoration(proxy)?.metaShapeId !== proxy.id) return;
    const { targetIndex, targetDecorationIndex } = proxy.props;
    removeDecoration(this.editor, wall, targetIndex, targetDecorationIndex);
    this.editor.deleteShape(proxy.id);
  }

  /** A copy of the proxy alone is a copy of its door: further along on the same segment. */
  onDuplicateComplete(copy: ProxyShape, ids: Map<TLShapeId, TLShapeId>): void {
    const isWithWall = [...ids.values()].includes(copy.parentId as TLShapeId);
    if (!isWithWall) addCopyOfDecoration(this.editor, copy);
  }
}
