/*
 * Defines the sheet as a box shape that people can't resize, turn or drag, but which takes in what
 * is drawn on it. Shapes dragged over it become its children and leave it again when dragged off.
 * Its lines come from the shared grid patterns, and the same drawing serves the canvas and the
 * export. sheetOf is how other code finds a page's sheet.
 */
import type { ReactElement } from 'react';
import {
  BaseBoxShapeUtil,
  type Editor,
  type Geometry2d,
  Rectangle2d,
  SVGContainer,
  type TLBaseShape,
  type TLDragShapesOutInfo,
  type TLPageId,
  type TLShape,
} from 'tldraw';
import type { RulerUnit } from '../state';
import { gridPatternLevels, patternIds } from './grid-pattern';

export interface GridProps {
  w: number;
  h: number;
  gridSize: number;
  rulerUnit?: RulerUnit;
  pixelToUnit?: number;
  renderType?: 'grid' | 'none';
  showRuler?: boolean;
}

/** The sheet of a page: it bounds what the page exports and holds what is drawn on it. */
export type GridShape = TLBaseShape<'grid', GridProps>;

export const isGrid = (shape: TLShape): boolean => shape.type === 'grid';

/** The sheet of a page, the current one's unless another is asked for. */
export function sheetOf(
  editor: Editor,
  page: TLPageId = editor.getCurrentPageId(),
): GridShape | undefined {
  // Looks only at the page's direct children, from the back to the front, so the lowest grid wins
  // and one inside a group is not found.
  for (const id of editor.getSortedChildIdsForParent(page)) {
    const shape = editor.getShape(id);
    if (shape && isGrid(shape)) return shape as GridShape;
  }
  return undefined;
}

export class GridShapeUtil extends BaseBoxShapeUtil<GridShape> {
  static override type = 'grid' as const;

  /**
   * At 64 pixels to the metre, cells of 16 make four to a metre. A sheet made without a size is
   * 300 by 200 pixels.
   */
  override getDefaultProps(): GridProps {
    return {
      w: 300,
      h: 200,
      gridSize: 16,
      rulerUnit: 'm',
      pixelToUnit: 64,
      renderType: 'grid',
      showRuler: true,
    };
  }

  /**
   * The handles and gestures are off, so the size changes only when code updates the props.
   */
  override canEdit = (): boolean => false;
  override canResize = (): boolean => false;
  override canBind = (): boolean => false;
  override canBeLaidOut = (): boolean => false;
  override hideResizeHandles = (): boolean => true;
  override hideRotateHandle = (): boolean => true;
  /**
   * Children that draw a background layer, such as highlighter strokes, have it placed just above
   * this sheet; otherwise it would go behind the sheet.
   */
  providesBackgroundForChildren = (): boolean => true;

  /**
   * Not filled, so the inside doesn't count as part of the shape when the editor looks for what a
   * click hits.
   */
  override getGeometry({ props }: GridShape): Geometry2d {
    return new Rectangle2d({ width: props.w, height: props.h, isFilled: false });
  }

  override canReceiveNewChildrenOfType(sheet: GridShape): boolean {
    return !sheet.isLocked;
  }

  /**
   * Handing back the shape as it was before cancels each step of a turn or a drag.
   */
  override onRotate = (before: GridShape): GridShape => before;
  override onTranslate = (before: GridShape): GridShape => before;

  override onDragShapesIn(sheet: GridShape, shapes: TLShape[]): void {
    const { editor } = this;
    if (sheet.isLocked) return;
    // Shapes already on the sheet are left out, and so are those that contain it: a group around
    // the sheet can't become its child without making a loop.
    const coming = shapes.filter(
      ({ id, parentId }) => parentId !== sheet.id && !editor.hasAncestor(sheet, id),
    );
    editor.reparentShapes(coming, sheet.id);
  }

  override onDragShapesOut(sheet: GridShape, shapes: TLShape[], info: TLDragShapesOutInfo): void {
    const { editor } = this;
    // Another shape is about to take them, so moving them to the page here would interfere.
    if (info.nextDraggingOverShapeId) return;
    const parent = editor.getShape(sheet.parentId as TLShape['id']);
    // Shapes that aren't the sheet's direct children stay where they are. The others go to the
    // group around the sheet if there is one, else to the current page.
    editor.reparentShapes(
      shapes.filter(({ parentId }) => parentId === sheet.id),
      parent?.type === 'group' ? parent.id : editor.getCurrentPageId(),
    );
  }

  override component(sheet: GridShape): ReactElement {
    return <SVGContainer>{drawGrid(sheet)}</SVGContainer>;
  }

  override toSvg(sheet: GridShape): ReactElement | null {
    return drawGrid(sheet);
  }

  /**
   * Selecting the sheet draws no outline around it.
   */
  override indicator(): null {
    return null;
  }
}

/**
 * Lays one rectangle per pattern over the whole sheet. The zoom is fixed at 1, so with cells of 16
 * the lines every 64 pixels are at full strength and those every 16 at (1 - 0.7) / (2.5 - 0.7),
 * about 0.17.
 */
function drawGrid({ props }: GridShape): ReactElement | null {
  if (props.renderType === 'none') return null;
  return (
    <>
      <defs>{gridPatternLevels(props.gridSize, 1)}</defs>
      {patternIds.map((id) => (
        <rect key={id} width={props.w} height={props.h} fill={`url(#${id})`} />
      ))}
    </>
  );
}
