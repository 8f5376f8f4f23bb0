/** Puts one editor at a time over the page. */
import { createRoot } from 'react-dom/client';
import { log_error } from '../../api/base/log-error';
import { openForm } from '../../form/open-form';
import { cover } from '../../page-kit';
import { currentSession } from '../../records/session';
import { FormSketchAnnotate } from './FormSketchAnnotate';
import { FormSketchElement } from './FormSketchElement';
import type { SketchRequest } from './FormSketchInjection';

let close = (): void => {};

export function openEditor(
  event: 'init' | 'annotate',
  { canvasElement, imageURIs = [], meta = {} }: SketchRequest,
): void {
  // People may have tapped "Submit" while the editor was loading. It would hide the question.
  if (openForm.submitModal?.element.isConnected) return;
  close();
  const slot = document.createElement('div');
  const root = createRoot(slot, { onCaughtError: log_error });
  const closed = new AbortController();
  const closeThis = (): void => {
    closed.abort();
    root.unmount();
    slot.remove();
    uncover();
  };
  close = closeThis;
  document.body.append(slot);
  const uncover = cover(slot);
  // People may have been about to leave the form. Nothing that they draw then would be kept.
  for (const { signal } of [currentSession(), openForm]) {
    signal.addEventListener('abort', closeThis, { signal: closed.signal });
  }

  const { objectId, repeatedIndex } = canvasElement;
  const host = { field: { objectId, repeatedIndex }, close: closeThis };
  root.render(
    <div className="form-sketch">
      {event === 'init' ? (
        <FormSketchElement {...host} />
      ) : (
        <FormSketchAnnotate {...host} imageURIs={imageURIs} meta={meta} />
      )}
    </div>,
  );
}
