/** Symbols that the legend counts, pictures of rooms and gardens, and the north arrow. */
import type { Editor, TLAnyShapeUtilConstructor, TLStateNodeConstructor } from 'tldraw';
import { CompassTool } from './compass-tool';
import { ImageGalleryTool } from './gallery/image-gallery-tool';
import { countIcons } from './legend/counts';
import { LegendShapeUtil } from './legend/legend-shape';
import { LegendTool } from './legend/legend-tool';
import { followLegends } from './legend/rows';

export { ImageGalleryToolPopover } from './gallery/ImageGalleryPanel';
export { LegendToolPopover } from './icon-library/LegendIconMenu';

export const symbolShapeUtils: TLAnyShapeUtilConstructor[] = [LegendShapeUtil];

/**
 * Tools are picked by their static id, as in setCurrentTool('legend-tool').
 */
export const symbolTools: TLStateNodeConstructor[] = [LegendTool, ImageGalleryTool, CompassTool];

/**
 * Call it once for an editor: countIcons() adds handlers at each call, so after a second call a
 * placed symbol would count as 2 and a deleted one would take off 2.
 */
export function installSymbols(editor: Editor): void {
  countIcons(editor);
  followLegends(editor);
}
