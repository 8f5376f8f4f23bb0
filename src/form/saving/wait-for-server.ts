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

  const arrived = formsync.pushData().then(
    () => true,
    () => true,
  );
  let endPreloader = (): void => {};
  const cancelled = new Promise<boolean>((resolve) => {
    const take = (): void => {
      formsync.purge();
      resolve(false);
    };
    const wayOut = { after: PATIENCE, text: 'click to cancel', take };
    endPreloader = preloader.showWithWayOut('Saving', wayOut);
  });
  const leaves = await Promise.race([arrived, cancelled]);
  endPreloader();
  return leaves;
}
