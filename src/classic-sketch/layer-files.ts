/** A drawing lies in a folder as one file for each layer: the text of its picture's address. */

import { log_error } from '../api/base/log-error';
import { deleteFile, exists, writeFile } from '../api/file-tree/data-files';
import { lockStoreFolder, markerOf } from '../api/file-tree/store-folder';
import { asyncLIB, walkAlone } from '../core/task-runner';
import { wait } from '../core/wait';
import { preloader } from '../page-kit';
import { DeviceFullError } from '../platform/device-full';
import { dialogs } from '../platform/dialogs';
import type { Canvas } from './engine';
import type { Layer } from './layer';
import type { LegendCount } from './legends';
import { loadPicture, nextFrame } from './pictures';

export interface SavedLayer {
  key: string;
  /** What people call it. */
  name: string;
}

export interface CanvasData {
  /** The lowest first. */
  layers: SavedLayer[];
  legend: LegendCount;
}

/** The key of a layer comes from another device and becomes a part of a file's name. */
const KEY = /^[\w.-]+$/;

/** How long one layer may hold up the others. */
const PATIENCE = 2000;

const fileNameOf = (template: string, key: string): string =>
  template.replace('[layer]', () => key);

export async function saveLayers(
  canvas: Canvas,
  template: string,
  folder: string,
  success: (data: CanvasData) => void,
): Promise<void> {
  const done = preloader.show('Saving...');
  canvas.isSaving = true;
  try {
    await canvas.loaded;
    canvas.endCommit();
    const layers = canvas.layers.map((layer) => ({
      key: layer.index,
      name: canvas.titleOf(layer),
    }));
    const legend = structuredClone(canvas.legends.legendCount);
    await walkAlone(new asyncLIB(), 'canvas', canvas.layers, (layer) =>
      saveLayer(layer, folder, fileNameOf(template, layer.index)),
    );
    success({ layers, legend });
  } catch (error) {
    log_error(error);
    const text = 'Unable to save the drawing. Please try again.';
    void dialogs.alert(error instanceof DeviceFullError ? error.message : text, 'Error');
  } finally {
    canvas.isSaving = false;
    done();
  }
}

/**
 * Writes the layer's file and takes away the marker that says that the server has it. A layer that
 * couldn't be read keeps the file that it has.
 */
async function saveLayer(layer: Layer, folder: string, name: string): Promise<void> {
  if (layer.isUnread) return;
  await lockStoreFolder(folder.replace(/\/$/, ''), async () => {
    await writeFile(folder, name, layer.toBase64());
    await deleteFile(folder, markerOf(name));
  });
}

export async function loadLayers(
  canvas: Canvas,
  template: string,
  folder: string,
  layers: SavedLayer[],
  legend?: LegendCount,
): Promise<void> {
  canvas.isLoading = true;
  canvas.legends.legendCount = {};
  const arrivals: Promise<void>[] = [];
  await walkAlone(new asyncLIB(), 'canvas', layers, async ({ key, name }) => {
    if (canvas.isClosed) return;
    if (!KEY.test(key)) {
      canvas.newLayer(name);
      return;
    }
    const layer = canvas.newLayer(name, key);
    layer.isUnread = true;
    const file = await exists(folder, fileNameOf(template, key));
    if (!file) return;
    const arrival = showFile(layer, file);
    arrivals.push(arrival);
    await Promise.race([arrival, wait(PATIENCE)]);
  });
  // Who draws on a layer before its picture is there would save it without that.
  await Promise.all(arrivals);
  if (canvas.isClosed) return;
  // Some servers send an empty record as a list.
  canvas.legends.show({ ...structuredClone(legend) });
  canvas.isLoading = false;
}

async function showFile(layer: Layer, file: File): Promise<void> {
  const picture = await file
    .text()
    .then(loadPicture)
    .catch(() => undefined);
  await nextFrame();
  if (!picture || !layer.canvas) return;
  layer.context.drawImage(picture, 0, 0);
  layer.isUnread = false;
}
