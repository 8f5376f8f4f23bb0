/** Makes a fresh editor ready for drawing. */
import { ArrowShapeArrowheadEndStyle, DefaultSizeStyle, type Editor } from 'tldraw';
import { followArrivingPictures } from './arriving-pictures';
import { importDocument, type SketchDocument } from './document';
import { installMarkHistory } from './history';
import { mergeCopiedSheet } from './sheet/copied-sheets';
import { fitCameraToGrid, followSheetSize } from './sheet/fit-camera';
import { isGrid } from './sheet/grid-shape';
import {
  addSheetToNewPage,
  keepSheets,
  makeStartingSheet,
  type SketchSheetSize,
} from './sheet/sheets';
import { editorAtom, emptyLegend, legendAtom } from './state';
import { installSymbols } from './symbols';
import { keepTouchesOnTools } from './toolbar/edge-touches';
import { installWalls } from './walls';

interface Start {
  sheetSize: SketchSheetSize;
  displayGrid: boolean;
  canvasData?: SketchDocument;
  /** Hears of every change to the drawing. */
  onChange(): void;
}

/** Throws when the drawing can't be read. Returns what ends the listening. */
export function startEditor(
  editor: Editor,
  { sheetSize, displayGrid, canvasData, onChange }: Start,
): () => void {
  keepTouchesOnTools(editor);
  installMarkHistory(editor);
  followArrivingPictures(editor);
  installWalls(editor);
  installSymbols(editor);
  editorAtom.set(editor);
  legendAtom.set(emptyLegend());
  if (canvasData) importDocument(editor, canvasData);
  editor.setStyleForNextShapes(DefaultSizeStyle, 'xl');
  editor.setStyleForNextShapes(ArrowShapeArrowheadEndStyle, 'arrow');

  keepSheets(editor);
  const stopListening = editor.store.listen(
    ({ changes: { added } }) => {
      for (const record of Object.values(added)) {
        if (record.typeName === 'shape' && isGrid(record)) mergeCopiedSheet(editor, record.id);
        if (record.typeName === 'page' && displayGrid) {
          addSheetToNewPage(editor, record.id, sheetSize);
        }
      }
      followSheetSize(editor);
      onChange();
    },
    { scope: 'document', source: 'all' },
  );

  // An address that people paste is text. The kit would fetch a card or a player for it.
  editor.registerExternalContentHandler('url', ({ url: text, point }) =>
    editor.putExternalContent({ type: 'text', text, point }),
  );

  editor.updateInstanceState({ isGridMode: false, exportBackground: true });
  editor.user.updateUserPreferences({ isSnapMode: true, isWrapMode: true });
  const isBlank = new URLSearchParams(location.search).has('blank');
  if (displayGrid && (!canvasData?.draw || isBlank)) makeStartingSheet(editor, sheetSize);
  fitCameraToGrid(editor);
  // Nobody takes back the sheet or the drawing that was there.
  editor.clearHistory();
  return stopListening;
}
