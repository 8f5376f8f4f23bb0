import { createShapeId, type Editor, type TLPageId, type TLShapeId, type VecLike } from 'tldraw';
import { usableGridSize } from './grid-pattern';
import { type GridProps, type GridShape, isGrid, sheetOf } from './grid-shape';

export interface SketchSheetSize {
  width: number;
  height: number;
  defaultGridSize: number;
}

type Size = Pick<GridProps, 'w' | 'h'>;

/** How far the legend lies from the sheet's corner. */
const MARGIN = 10;

export function toWholeCells(length: number, gridSize: number): number {
  const cell = usableGridSize(gridSize);
  return Math.ceil(length / cell) * cell;
}

/** Puts a sheet with a legend in its corner on a page. */
export function makeSheet(
  editor: Editor,
  page: TLPageId,
  { width, height, defaultGridSize: gridSize }: SketchSheetSize,
  { grid, legend }: { grid: TLShapeId; legend: TLShapeId } = {
    grid: createShapeId(),
    legend: createShapeId(),
  },
): void {
  const w = toWholeCells(width, gridSize);
  const h = toWholeCells(height, gridSize);
  editor.createShape({
    id: grid,
    type: 'grid',
    parentId: page,
    x: 0,
    y: 0,
    props: { w, h, gridSize },
  });
  editor.createShape({
    id: legend,
    type: 'legend',
    parentId: grid,
    props: { legendSize: { w: 16, h: 16 }, legendCount: 1 },
  });
  editor.updateShape({ id: legend, type: 'legend', ...cornerFor(editor, legend, { w, h }) });
}

/** Where a legend lies in the corner of a sheet. */
function cornerFor(editor: Editor, legend: TLShapeId, { w, h }: Size): VecLike {
  const box = editor.getShapeGeometry(legend).bounds;
  return { x: w - box.w - MARGIN, y: h - box.h - MARGIN };
}

/** Gives a sheet other measures. The legend stays in its corner, if it is there. */
export function changeSheet(editor: Editor, sheet: GridShape, props: GridProps): void {
  const legend = editor
    .getSortedChildIdsForParent(sheet)
    .map((id) => editor.getShape(id))
    .find((shape) => shape?.type === 'legend');
  editor.updateShape({ id: sheet.id, type: 'grid', props });
  if (!legend) return;
  const corner = cornerFor(editor, legend.id, sheet.props);
  if (corner.x !== legend.x || corner.y !== legend.y) return;
  editor.updateShape({ id: legend.id, type: 'legend', ...cornerFor(editor, legend.id, props) });
}

/** The sheet of the first page, whose ids are the same in every drawing. */
export function makeStartingSheet(editor: Editor, size: SketchSheetSize): void {
  if (sheetOf(editor)) return;
  const ids = { grid: createShapeId('grid-root'), legend: createShapeId('legend-root') };
  makeSheet(editor, editor.getCurrentPageId(), size, ids);
}

/** A page that is duplicated brings its sheet along, and is the current one by then. */
export function addSheetToNewPage(editor: Editor, page: TLPageId, size: SketchSheetSize): void {
  if (!sheetOf(editor) && editor.getPage(page)) makeSheet(editor, page, size);
}

/** In place of a sheet, which nobody can move or colour, selects what has been drawn on it. */
export function selectWhatIsDrawn(editor: Editor): void {
  const drawn = editor
    .getSelectedShapes()
    .flatMap((shape) =>
      isGrid(shape)
        ? editor.getSortedChildIdsForParent(shape).flatMap((id) => editor.getShape(id) ?? [])
        : shape,
    );
  editor.setSelectedShapes(drawn.filter(({ type, isLocked }) => type !== 'legend' && !isLocked));
}

/** A sheet stays as long as its page does. */
export function keepSheets(editor: Editor): void {
  editor.sideEffects.registerBeforeDeleteHandler('shape', (shape) => {
    const page = isGrid(shape) && editor.getAncestorPageId(shape);
    return page && editor.getPage(page) && sheetOf(editor, page)?.id === shape.id
      ? false
      : undefined;
  });
  editor.sideEffects.registerAfterDeleteHandler('page', ({ id }) => {
    editor.store.remove([...editor.getPageShapeIds(id)]);
  });
}
