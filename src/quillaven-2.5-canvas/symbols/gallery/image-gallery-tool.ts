/*
 * Puts the picture chosen in the gallery on the canvas. The idle state accepts a choice when its
 * three ids are there; the placing state then turns it into an image with the asset's own size and
 * rounds its corner to steps of 8. The asset must be in the editor before the tap, or image()
 * gives undefined.
 */
import { StateNode, type TLAssetId, type TLStateNodeConstructor, type VecLike } from 'tldraw';
import { type ImageToPlace, PlacingIdleState, PlacingImageState } from '../../placing-tool';

interface ChosenPicture {
  assetId: TLAssetId;
  imageId: string;
  categoryId: string;
}

const STEP = 8;
/**
 * Halves go up, also below zero: 12 gives 16, and -12 gives -8.
 */
const toStep = (length: number): number => Math.floor(length / STEP + 0.5) * STEP;

export class GalleryImageIdleState extends PlacingIdleState<ChosenPicture> {
  protected chosen(info: Partial<ChosenPicture>): ChosenPicture | undefined {
    const { assetId, imageId, categoryId } = info;
    return assetId && imageId && categoryId ? { assetId, imageId, categoryId } : undefined;
  }
}

export class GalleryImagePlacingState extends PlacingImageState<ChosenPicture> {
  protected image({ assetId, imageId, categoryId }: ChosenPicture): ImageToPlace | undefined {
    const asset = this.editor.getAsset(assetId);
    if (asset?.type !== 'image') return undefined;
    const { w, h } = asset.props;
    // A width or height of 0 becomes 64.
    return { assetId, w: w || 64, h: h || 64, meta: { imageId, categoryId } };
  }

  protected override corner({ x, y }: VecLike): VecLike {
    return { x: toStep(x), y: toStep(y) };
  }
}

/** Places the chosen picture at every tap, at its own size. */
export class ImageGalleryTool extends StateNode {
  static override id = 'image-gallery-tool';
  static override initial = 'idle';
  static override children = (): TLStateNodeConstructor[] => [
    GalleryImageIdleState,
    GalleryImagePlacingState,
  ];
  override shapeType = 'image';
}
