import type { BoxModel, Editor } from 'tldraw';
import { getSketchSettings } from '../state';
import { sheetOf } from './grid-shape';
import { toWholeCells } from './sheets';

function frameOf(editor: Editor): { w: number; h: number; bounds: BoxModel } {
  const { width, height, defaultGridSize } = getSketchSettings();
  const { w, h } = sheetOf(editor)?.props ?? { w: width, h: height };
  const bounds = {
    x: 0,
    y: 0,
    w: toWholeCells(w, defaultGridSize),
    h: toWholeCells(h, defaultGridSize),
  };
  return { w, h, bounds };
}

/** Deleting a page or undoing may leave people on a sheet of another size, which they couldn't move over. */
export function followSheetSize(editor: Editor): void {
  const before = editor.getCameraOptions().constraints?.bounds;
  const { bounds } = frameOf(editor);
  if (before?.w !== bounds.w || before.h !== bounds.h) fitCameraToGrid(editor);
}

/** Shows the current page's sheet whole, and keeps people near it. */
export function fitCameraToGrid(editor: Editor): void {
  const { innerWidth, innerHeight } = window;
  const padding = (getSketchSettings().isMobile ? innerHeight : innerWidth) / 12;
  const { w, h, bounds } = frameOf(editor);
  editor.setCameraOptions({
    isLocked: false,
    wheelBehavior: 'pan',
    panSpeed: 1,
    zoomSpeed: 1,
    zoomSteps: [0.2, 0.5, 1, 2, 4, 8],
    constraints: {
      bounds,
      behavior: { x: 'contain', y: 'contain' },
      initialZoom: 'fit-y',
      baseZoom: 'fit-y',
      padding: { x: padding, y: padding },
      origin: { x: 0.5, y: 0.5 },
    },
  });
  // The tools take some of the window's height.
  const room = editor.getContainer().querySelector('.tl-canvas')?.clientHeight ?? innerHeight;
  const zoom = Math.min(innerWidth / (w + padding), room / (h + padding), 0.8);
  editor.setCamera({ x: padding / 2, y: padding / 2, z: zoom });
}
