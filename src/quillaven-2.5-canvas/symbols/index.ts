/** Symbols that the legend counts, pictures of rooms and gardens, and the north arrow. */
import type { TLAnyShapeUtilConstructor, TLStateNodeConstructor } from 'tldraw';
import { CompassTool } from './compass-tool';
import { ImageGalleryTool } from './gallery/image-gallery-tool';
import { LegendShapeUtil } from './legend/legend-shape';
import { LegendTool } from './legend/legend-tool';

export { ImageGalleryToolPopover } from './gallery/ImageGalleryPanel';
export { LegendToolPopover } from './icon-library/LegendIconMenu';
export { countIcons as installSymbols } from './legend/counts';

export const symbolShapeUtils: TLAnyShapeUtilConstructor[] = [LegendShapeUtil];

export const symbolTools: TLStateNodeConstructor[] = [LegendTool, ImageGalleryTool, CompassTool];
