/*
 * Renders one page of an editor into a Blob. JSON leaves early as serialized content. The other
 * formats go through an SVG string first, which is returned as it is or drawn into a PNG or JPEG.
 * A missing editor or page gives undefined, while a failed rendering throws, so callers have to
 * deal with both.
 */
import { Box, type Editor, getSvgAsImage, type TLPageId } from 'tldraw';
import { sheetOf } from '../sheet/grid-shape';
import { type SketchSheetSize, toWholeCells } from '../sheet/sheets';

export type ExportFormat = 'svg' | 'json' | 'png' | 'jpeg';

export interface ExportSettings extends SketchSheetSize {
  /** The picture covers all shapes of the page, also those beyond its sheet. */
  ignoreGridDimensions?: boolean;
}

interface Request {
  editor: Editor | null;
  page?: TLPageId;
  format?: ExportFormat;
  settings: Partial<ExportSettings>;
  quality?: number;
}

const NO_SVG = 'Could not construct SVG.';

/** One page as a picture or a text, cut to its sheet. */
export async function exportSketchPage({
  editor,
  page = editor?.getCurrentPageId(),
  format = 'png',
  settings,
  quality = 1,
}: Request): Promise<Blob | undefined> {
  if (!editor || !page) return undefined;
  const ids = [...editor.getPageShapeIds(page)];
  if (format === 'json') {
    const content = await editor.resolveAssetsInContent(editor.getContentFromCurrentPage(ids));
    // JSON has no text for undefined, so absent content is written as null.
    return textBlob(JSON.stringify(content ?? null));
  }
  // Given no shapes, the kit would take those of the current page.
  if (ids.length === 0) throw new Error(NO_SVG);
  const svg = await editor.getSvgString(ids, {
    scale: 1,
    background: editor.getInstanceState().exportBackground,
    padding: 0,
    bounds: areaOf(editor, page, settings),
  });
  if (!svg) throw new Error(NO_SVG);
  if (format === 'svg') return textBlob(svg.svg);

  // The size is taken from the SVG just made, so at a pixel ratio of 1 the image measures the same
  // as the SVG.
  const { width, height } = svg;
  const image = await getSvgAsImage(svg.svg, {
    type: format,
    quality,
    width,
    height,
    pixelRatio: 1,
  });
  if (!image) throw new Error('Could not construct image.');
  return image;
}

const textBlob = (text: string): Blob => new Blob([text], { type: 'text/plain' });

function areaOf(
  editor: Editor,
  page: TLPageId,
  { width = 0, height = 0, defaultGridSize = 16, ignoreGridDimensions }: Partial<ExportSettings>,
): Box | undefined {
  if (ignoreGridDimensions) return undefined;
  // A sheet on the page wins over the width and height in the settings, which count just for a
  // page without one.
  const sheet = sheetOf(editor, page)?.props;
  if (sheet) return new Box(0, 0, sheet.w, sheet.h);
  return new Box(0, 0, toWholeCells(width, defaultGridSize), toWholeCells(height, defaultGridSize));
}
