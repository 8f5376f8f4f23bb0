/*
 * Puts legend symbols on the canvas as images of 64 by 64. The idle state waits for an asset id
 * and an icon id, and the placing state turns them into an image.
 */
import { StateNode, type TLAssetId, type TLStateNodeConstructor } from 'tldraw';
import { type ImageToPlace, PlacingIdleState, PlacingImageState } from '../../placing-tool';

interface ChosenIcon {
  assetId: TLAssetId;
  iconId: string;
}

export class IconIdleState extends PlacingIdleState<ChosenIcon> {
  protected chosen({ assetId, iconId }: Partial<ChosenIcon>): ChosenIcon | undefined {
    return assetId && iconId ? { assetId, iconId } : undefined;
  }
}

export class IconPlacingState extends PlacingImageState<ChosenIcon> {
  protected image({ assetId, iconId }: ChosenIcon): ImageToPlace {
    // countIcons() finds symbols by iconId in meta, and a new legend entry takes its assetId from
    // there.
    return { assetId, w: 64, h: 64, meta: { iconId, assetId } };
  }
}

/** Places the chosen symbol at every tap. The legend counts it. */
export class LegendTool extends StateNode {
  static override id = 'legend-tool';
  static override initial = 'idle';
  static override children = (): TLStateNodeConstructor[] => [IconIdleState, IconPlacingState];
  override shapeType = 'image';
}
