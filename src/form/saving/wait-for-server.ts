import { formsync } from '../../api/formsync';
import { isOn } from '../../core/values';
import { quillavenState } from '../../namespace';
import { preloader } from '../../page-kit';

const PATIENCE = 3500;

/**
 * Lets a form that is being left send its answers first. True when they are there or can't get there;
 * false when the worker gives up waiting, and stays.
 */
export async function waitForServer(): Promise<boolean> {
  if (isOn(quillavenState.offlineMode)) return true;

  const cancel = document.createElement('button');
  cancel.className = 'link preloader-cancel';
  cancel.textContent = 'click to cancel';
  const cancelled = new Promise<boolean>((resolve) => {
    cancel.addEventListener('click', () => {
      formsync.purge();
      resolve(false);
    });
  });
  const arrived = formsync.pushData().then(
    () => true,
    () => true,
  );
  let endPreloader = preloader.show('Saving');
  const offerCancel = setTimeout(() => {
    endPreloader();
    endPreloader = preloader.show('Saving', cancel);
  }, PATIENCE);
  const leaves = await Promise.race([arrived, cancelled]);
  clearTimeout(offerCancel);
  endPreloader();
  return leaves;
}
