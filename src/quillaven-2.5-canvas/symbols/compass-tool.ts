/*
 * Places a north arrow of 100 by 100 as an image shape, on top of the states that the placing
 * tools share. The idle state offers a choice at once, the placing state supplies the asset, and
 * when it finishes the select tool takes over.
 */
import { AssetRecordType, StateNode, type TLStateNodeConstructor } from 'tldraw';
import { type ImageToPlace, PlacingIdleState, PlacingImageState } from '../placing-tool';
import { pictureAsset } from './picture-asset';

/**
 * One fixed id, so every compass refers to the same asset.
 */
const assetId = AssetRecordType.createId('compass');
const size = { w: 100, h: 100 };

export class CompassIdleState extends PlacingIdleState<object> {
  protected chosen(): object {
    // There is nothing to pick beforehand, so an empty object stands as the choice.
    return {};
  }
}

export class CompassPlacingState extends PlacingImageState<object> {
  protected image(): ImageToPlace {
    const src = '/resources/compass.svg';
    // The asset has to be in the store before a shape refers to it.
    this.editor.createAssets([pictureAsset(assetId, { name: 'compass', src, ...size })]);
    return { assetId, ...size };
  }

  /** One north arrow is enough: people go on by turning it. */
  protected override finish(): void {
    // Without a shape id nothing is looked up, and select starts with no shape.
    const shape = this.shapeId && this.editor.getShape(this.shapeId);
    this.editor.setCurrentTool('select.idle', { target: 'shape', shape });
  }
}

export class CompassTool extends StateNode {
  static override id = 'compass-tool';
  static override initial = 'idle';
  static override children = (): TLStateNodeConstructor[] => [
    CompassIdleState,
    CompassPlacingState,
  ];
  override shapeType = 'image';
}
