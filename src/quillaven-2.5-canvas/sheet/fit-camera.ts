import type { Editor } from 'tldraw';
import { getSketchSettings } from '../state';
import { sheetOf } from './grid-shape';
import { toWholeCells } from './sheets';

/** Shows the current page's sheet whole, and keeps people near it. */
export function fitCameraToGrid(editor: Editor): void {
  const { isMobile, width, height, defaultGridSize } = getSketchSettings();
  const { innerWidth, innerHeight } = window;
  const padding = (isMobile ? innerHeight : innerWidth) / 12;
  const { w, h } = sheetOf(editor)?.props ?? { w: width, h: height };
  const bounds = {
    ...{ x: 0, y: 0 },
    w: toWholeCells(w, defaultGridSize),
    h: toWholeCells(h, defaultGridSize),
  };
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
  const zoom = Math.min(innerWidth / (w + padding), innerHeight / (h + padding), 0.8);
  editor.setCamera({ x: padding / 2, y: padding / 2, z: zoom });
}
