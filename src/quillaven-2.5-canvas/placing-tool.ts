import {
  createShapeId,
  type JsonObject,
  StateNode,
  type TLAssetId,
  type TLPointerEventInfo,
  type TLShapeId,
  type VecLike,
} from 'tldraw';

/** An image as a tool is about to place it. */
export interface ImageToPlace {
  assetId: TLAssetId;
  w: number;
  h: number;
  meta?: JsonObject;
}

/**
 * The two states of a tool that places an image where people tap: it waits with what they have
 * chosen (`Choice`), and the finger that comes down places it and may still move it.
 */
export abstract class PlacingIdleState<Choice extends object> extends StateNode {
  static override id = 'idle';

  private choice: Choice | undefined;

  /** What the tool was entered with, or undefined when there is nothing to place. */
  protected abstract chosen(info: Partial<Choice>): Choice | undefined;

  override onEnter(info: Partial<Choice>): void {
    this.choice = this.chosen(info);
    this.editor.setCursor({ type: 'cross', rotation: 0 });
  }

  /** An open list of symbols would take the next tool's first tap for itself. */
  override onExit(): void {
    this.editor.menus.clearOpenMenus();
  }

  override onPointerDown(event: TLPointerEventInfo): void {
    if (this.choice) this.parent.transition('drawing', { ...event, ...this.choice });
  }
}

export abstract class PlacingImageState<Choice extends object> extends StateNode {
  static override id = 'drawing';

  protected choice!: Choice;
  protected shapeId: TLShapeId | undefined;
  private undoMark = '';

  /** The image for this choice; undefined places nothing. */
  protected abstract image(choice: Choice): ImageToPlace | undefined;

  /** Where the image's top left corner goes for a finger at this point of the page. */
  protected corner(point: VecLike): VecLike {
    return point;
  }

  /** The finger is up: ready for the next copy, unless a tool has other plans. */
  protected finish(): void {
    this.parent.transition('idle', this.choice);
  }

  override onEnter(info: Choice): void {
    this.choice = info;
    this.shapeId = undefined;
    const { editor } = this;
    const id = createShapeId();
    this.undoMark = editor.markHistoryStoppingPoint(`creating:${id}`);
    const image = this.image(info);
    if (!image) return;
    const { meta = {}, ...props } = image;
    const { x, y } = this.corner(editor.inputs.currentPagePoint);
    editor.createShape({ id, type: 'image', x, y, props, meta });
    editor.select(id);
    this.shapeId = id;
  }

  override onPointerMove(): void {
    const { editor, shapeId } = this;
    if (!shapeId || !editor.inputs.isDragging || !editor.getShape(shapeId)) return;
    const corner = this.corner(editor.inputs.currentPagePoint);
    const { x, y } = editor.getPointInParentSpace(shapeId, corner);
    editor.updateShape({ id: shapeId, type: 'image', x, y });
  }

  override onPointerUp(): void {
    this.finish();
  }

  override onComplete(): void {
    this.finish();
  }

  override onDoubleClick(): void {
    this.finish();
  }

  /** What stands on the page stays; the tool forgets the choice. */
  override onCancel(): void {
    this.parent.transition('idle');
  }

  /** A second finger is down: people move the page, and place nothing. */
  override onInterrupt(): void {
    this.editor.bailToMark(this.undoMark);
    this.parent.transition('idle', this.choice);
  }
}
