import { createRoot } from 'react-dom/client';
import type { Editor, TLShape } from 'tldraw';
import { onTestFinished, vi } from 'vitest';
import { FormSketch, type FormSketchInterface, type FormSketchProps } from '..';
import { editorAtom } from '../state';

export interface OpenSketch {
  sketch: FormSketchInterface;
  editor: Editor;
  close(): void;
}

/** Shows the editor until the test ends, and returns what closes it before. */
export function showSketch(options: FormSketchProps): () => void {
  const slot = document.createElement('div');
  document.body.append(slot);
  const root = createRoot(slot);
  const close = (): void => {
    root.unmount();
    slot.remove();
  };
  onTestFinished(close);
  root.render(<FormSketch {...options} />);
  return close;
}

/** The same, once people can draw. */
export async function openSketch(options: FormSketchProps = {}): Promise<OpenSketch> {
  const onMount = vi.fn(options.onMount);
  const close = showSketch({ ...options, onMount });
  const [sketch] = await vi.waitUntil(() => onMount.mock.calls[0]);
  return { sketch, editor: editorAtom.get() as Editor, close };
}

/** The shapes of one type on all pages. */
export const shapesOf = (editor: Editor, type: string): TLShape[] =>
  editor.store
    .allRecords()
    .filter((record) => record.typeName === 'shape' && record.type === type) as TLShape[];

/** The editor hears of changes with the next frame. */
export const nextFrames = (): Promise<unknown> =>
  new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(resolve)));
