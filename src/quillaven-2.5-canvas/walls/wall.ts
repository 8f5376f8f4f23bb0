/**
 * A wall shape holds chains of points. Each chain is a tree that begins at a start point; every
 * link from a point to one of its successors is a segment, and doors and windows sit on segments.
 */
import type {
  Editor,
  IndexKey,
  TLBaseShape,
  TLDefaultColorStyle,
  TLShape,
  TLShapeId,
  VecLike,
} from 'tldraw';

export type WallThickness = 'external' | 'internal' | 'partition';

export interface WallStyle {
  thickness: WallThickness;
  color: TLDefaultColorStyle;
}

/** Thickness and colour are those of the segments that leave the point. */
export interface WallPoint extends Partial<WallStyle> {
  id: IndexKey;
  index: IndexKey;
  x: number;
  y: number;
  before?: IndexKey | null;
  next: IndexKey[];
  wallType?: string;
}

export type WallPoints = Record<string, WallPoint>;

export interface WallDecoration {
  type: 'door' | 'window';
  /** Where its centre lies on the segment: 0 at the first point, 1 at the second. */
  lerp: number;
  size: number;
  /** The shape by which people select it. */
  metaShapeId: TLShapeId;
  flipH: boolean;
  flipV: boolean;
  x?: number;
  y?: number;
}

/** The doors and windows of one segment. */
export type SegmentDecorations = Record<string, WallDecoration>;

export interface WallProps {
  startPoints: IndexKey[];
  points: WallPoints;
  decorations: Record<string, SegmentDecorations>;
  /** A fresh number has the wall drawn again. */
  forceRerender?: number;
}

export type WallShape = TLBaseShape<'wall', WallProps>;

export const DECORATION_SIZE = 64;

/** How wide a wall is drawn. */
export const strokeWidth = (thickness: WallThickness = 'external'): number =>
  ({ external: 16, internal: 8, partition: 2 })[thickness] ?? 2;

export const isWall = (shape: TLShape | undefined): shape is WallShape => shape?.type === 'wall';

export const segmentKey = (first: string, second: string): string => `${first}-${second}`;

/** A wall of the current page, with its place on the page, whatever holds it. */
export function wallOnPage(editor: Editor, id: TLShapeId): WallShape | undefined {
  const wall = editor.getShape(id);
  if (!isWall(wall) || editor.getAncestorPageId(wall) !== editor.getCurrentPageId()) {
    return undefined;
  }
  const { x, y } = editor.getShapePageTransform(wall).point();
  return { ...wall, x, y };
}

/** The wall under a point of the page, or so near that a finger may mean it. */
export function wallAt(editor: Editor, point: VecLike): WallShape | undefined {
  const { hitTestMargin, coarseHandleRadius } = editor.options;
  const reach = editor.getInstanceState().isCoarsePointer ? coarseHandleRadius : hitTestMargin;
  const options = { margin: reach / editor.getZoomLevel() };
  return editor
    .getCurrentPageShapesSorted()
    .filter(isWall)
    .findLast(
      (wall) =>
        !editor.isShapeOrAncestorLocked(wall) && editor.isPointInShape(wall, point, options),
    );
}
