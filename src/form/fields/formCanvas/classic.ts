/** To and from the classic sketch, a page of its own that draws on layers. Each layer is a file. */

import { log_form_error } from '../../../api/base/log-error';
import { exists, inFolder, writeFile } from '../../../api/file-tree/data-files';
import { paths } from '../../../api/file-tree/paths';
import { markerOf } from '../../../api/file-tree/store-folder';
import { currentOpening, type Opening, serverIDOf } from '../../../api/formsync/opening';
import { download } from '../../../api/network/download';
import { NO_CONNECTION } from '../../../api/network/errors';
import { type Id, isOn } from '../../../core/values';
import { quillavenState } from '../../../namespace';
import { loadedPage, on, pageObject, preloader } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { answerOf } from '../../media';
import { openForm } from '../../open-form';
import { type FormElement, type Instance, listed } from '../../types';
import { type ClassicDrawing, drawingOf } from './drawing';

/** What the page draws on, as far as its drawing is kept from here. */
export interface ClassicCanvas {
  /** Writes a file for each layer, with the layer's key in the place of "[layer]". */
  beginSave(name: string, folder: string, done: (drawing: ClassicDrawing) => void): void;
}

/** The file of a layer, which holds its picture as the text of an address. The page puts the key in. */
export const layerName = (
  { id, repeatedCount }: Instance,
  key = '[layer]',
  index: Id = 0,
): string => `${id}.${repeatedCount}.${index}.${key}.base64.png`;

export async function openClassic(node: HTMLElement): Promise<void> {
  openForm.canvasElement = node;
  const opening = currentOpening();
  const instance = openForm.getElement(node);
  const { content } = openForm.formFlat[instance.id] as FormElement;
  content.autoLegend ||= '';
  const { data, sketch } = drawingOf(instance);
  const loadData = data?.layers ? data : null;
  const answer = openForm.storeData[instance.id]?.[instance.repeatedCount];
  if (answer && !loadData && !sketch) answer.value = { data: {} };

  if (loadData) await bringLayers(opening, loadData, instance);
  const page = await pageObject('canvasAdvancedPage');
  // Another field may have been tapped meanwhile. A save goes to that one.
  if (opening.signal.aborted || openForm.canvasElement !== node) return;
  const { icons, resourceEntry, autoLegend, width, height, gridCol, gridRow, displayGrid } =
    content;
  Object.assign(page, {
    loadData,
    templateName: layerName(instance),
    icons,
    resourceEntry,
    autoLegend,
    defaultWidth: width,
    defaultHeight: height,
    columns: gridCol,
    rows: gridRow,
    snapWidth: gridCol,
    snapHeight: gridRow,
    drawGrid: displayGrid,
    path: paths.dir.formData(),
  });
  page.open();
}

/** Downloads the layers that were drawn on another device. */
async function bringLayers(
  opening: Opening,
  { layers }: ClassicDrawing,
  instance: Instance,
): Promise<void> {
  const serverID = await serverIDOf(opening);
  if (!serverID) return;
  const folder = paths.dir.formID(opening.storeID);
  const missing: string[] = [];
  for (const { key } of listed(layers)) {
    const name = layerName(instance, key);
    if (!(await exists(folder, name))) missing.push(name);
  }
  if (missing.length === 0) return;
  if (isOn(quillavenState.offlineMode)) {
    await dialogs.alert(`${LACKS_LAYERS} ${NO_CONNECTION}`, 'Error');
    return;
  }
  const stopped = new AbortController();
  const { signal } = stopped;
  const done = preloader.showWithWayOut('Downloading...', { take: () => stopped.abort() });
  let isWhole = true;
  for (const name of missing) {
    try {
      await download(paths.url.formCanvas(serverID, name), inFolder(folder, name), { signal });
      await writeFile(folder, markerOf(name), 'ok');
    } catch (error) {
      isWhole = false;
      const message = 'Issue with downloading canvas. Failed at download.';
      log_form_error({ message, error, missing });
    }
  }
  done();
  if (!isWhole) await dialogs.alert(LACKS_LAYERS, 'Error');
}

const LACKS_LAYERS = 'Some of this drawing can’t be loaded now.';

/** Keeps what the classic page has drawn as the answer of the field around a node. */
export function saveCanvas(
  node: Element,
  canvas: ClassicCanvas,
  index: number,
  success?: () => void,
): void {
  const opening = currentOpening();
  const instance = openForm.getElement(node);
  canvas.beginSave(
    layerName(instance, undefined, index),
    paths.load.formID(opening.storeID),
    (data) => {
      const answer = !opening.signal.aborted && answerOf(instance);
      if (!answer) return;
      Object.assign(answer.value, { data });
      success?.();
      // People have read that it is saved: the answer mustn't wait for the next save.
      openForm.firstRun = false;
      openForm.save(undefined, false);
    },
  );
}

on(document, 'click', '.canvas-exit', () => loadedPage('canvasAdvancedPage')?.exit());
on(document, 'click', '.canvas-save', () => loadedPage('canvasAdvancedPage')?.save());
