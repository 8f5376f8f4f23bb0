/*
 * Registers a legend shape that draws nothing, and offers no tools, empty popovers and an install
 * step without effect. The editor still knows the shape type, so a legend in a drawing isn't an
 * unknown type to it.
 */
import type { ReactElement } from 'react';
import {
  BaseBoxShapeUtil,
  type Editor,
  type TLAnyShapeUtilConstructor,
  type TLBaseShape,
  type TLStateNodeConstructor,
} from 'tldraw';

type LegendShape = TLBaseShape<'legend', { w: number; h: number }>;

class LegendShapeUtil extends BaseBoxShapeUtil<LegendShape> {
  static override type = 'legend' as const;
  /**
   * The size matters though nothing is drawn: BaseBoxShapeUtil takes the shape's geometry from it.
   */
  override getDefaultProps = (): LegendShape['props'] => ({ w: 300, h: 50 });
  override component = (): ReactElement => <></>;
  override indicator = (): ReactElement => <></>;
}

export const symbolShapeUtils: TLAnyShapeUtilConstructor[] = [LegendShapeUtil];

export const symbolTools: TLStateNodeConstructor[] = [];

export function installSymbols(_editor: Editor): void {}

export const ImageGalleryToolPopover = (): ReactElement | null => null;

export const LegendToolPopover = (): ReactElement | null => null;
