/*
 * Turns the current page into an SVG or PNG, or the whole drawing into JSON, and hands the result
 * to the browser as a download.
 */
import type { Editor } from 'tldraw';
import { exportDocument } from '../document';
import type { SketchSheetSize } from '../sheet/sheets';
import { exportSketchPage } from './export-page';

/** Offers the current page as a file. One that can't be made offers nothing. */
export async function downloadPage(
  editor: Editor,
  format: 'svg' | 'png',
  settings: SketchSheetSize,
): Promise<void> {
  const file = await exportSketchPage({ editor, format, settings }).catch(() => undefined);
  if (file) download(file, `drawing.${format}`);
}

export function downloadDocument(editor: Editor): void {
  if (editor.getCurrentPageShapeIds().size === 0) return;
  const text = JSON.stringify(exportDocument(editor));
  download(new Blob([text], { type: 'application/json' }), 'drawing.json');
}

function download(file: Blob, name: string): void {
  // The link is never added to the page. It just carries the blob's address and the file name into
  // the click.
  const link = document.createElement('a');
  link.href = URL.createObjectURL(file);
  link.download = name;
  link.click();
  URL.revokeObjectURL(link.href);
}
