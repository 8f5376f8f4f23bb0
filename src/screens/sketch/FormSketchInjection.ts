/** Forms and the sketch editor speak by window messages. The editor itself loads with the first of them. */

import { isOwnMessage } from '../../core/own-message';
import type { Id } from '../../core/values';
import type { RepeatIndex } from '../../form/types';
import { loadPart, toShow } from '../../page-kit';

export interface SketchRequest {
  canvasElement: { objectId: Id; repeatedIndex: RepeatIndex };
  /** The photos to draw on: paths in the device's files, or addresses. */
  imageURIs?: string[];
  /** Goes back with the photos. */
  meta?: Record<string, unknown>;
}

window.addEventListener('message', (message: MessageEvent) => {
  const { type, event, payload } = message.data ?? {};
  if (!isOwnMessage(message) || type !== 'formSketch') return;
  if (event === 'init' || event === 'annotate') void open(event, payload);
});

async function open(event: 'init' | 'annotate', request: SketchRequest): Promise<void> {
  const { openEditor } = await toShow(loadPart(() => import('./open-editor')));
  openEditor(event, request);
}
