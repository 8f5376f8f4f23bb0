import { isOwnMessage } from '../../core/own-message';
import { mediaSettled } from '../../form/media';
import { openForm } from '../../form/open-form';
import { saveAnswers } from '../../form/saving/save';

/** Gives a drawing to the form, and fails when the form can't keep it. */
export async function handOver(type: string, data: object): Promise<void> {
  const watch = new AbortController();
  let isKept = true;
  const onFailure = (): void => {
    isKept = false;
  };
  window.addEventListener('drawing:notKept', onFailure, { signal: watch.signal });
  const isHeard = new Promise<void>((resolve) => {
    const hear = (message: MessageEvent): void => {
      if (isOwnMessage(message) && message.data?.type === type) resolve();
    };
    window.addEventListener('message', hear, { signal: watch.signal });
  });
  window.postMessage({ type, event: 'save', data }, location.origin);
  await isHeard;
  await mediaSettled();
  watch.abort();
  if (!isKept) throw new Error('The form could not keep the drawing.');
  // The form's own save would come later, and the pictures are nobody's until then.
  await saveAnswers();
  openForm.toast?.show('Saved.');
}
