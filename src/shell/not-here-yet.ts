import { sync } from '../api/sync';
import { timestamp } from '../api/timestamp';
import { isOn } from '../core/values';
import { quillavenState } from '../namespace';

type Kind = 'forms' | 'jobs' | 'resources' | 'tables';

/** Why a new phone has nothing of a kind yet; nothing when the company has none. */
export async function whyNotHere(kind: Kind): Promise<string | undefined> {
  if ((await timestamp.get())[kind] > 0) return undefined;
  if (sync.inSync || sync.isChecking) return 'Please wait for sync to complete.';
  return sync.isInterrupted || isOn(quillavenState.offlineMode)
    ? 'Not on this phone yet. It comes as soon as the server can be reached.'
    : undefined;
}

/** Says so where a list tells that it has nothing to show. */
export function tellIfNotHere(place: HTMLElement, kind: Kind, signal: AbortSignal): void {
  const usual = place.textContent;
  const tell = async (): Promise<void> => {
    place.textContent = (await whyNotHere(kind)) ?? usual;
  };
  for (const news of [`${kind}.changed`, 'sync.interrupted', 'sync.over']) {
    window.addEventListener(news, tell, { signal });
  }
  void tell();
}
