import type { Id } from '../../core/values';
import type { MenuScreens } from '../../namespace';
import { GLOBAL_TOAST } from '../../page-kit';
import { useNSStore } from '../stores/useNSStore';

/** A screen that the menu leads to. */
export interface Destination {
  screen: keyof MenuScreens;
  /** What the worker must be allowed to do. */
  userFlag?: number;
}

export const isAllowed = ({ userFlag }: Destination): boolean =>
  userFlag === undefined || useNSStore.getState().hasFlag(userFlag);

const COMES_LATER = 'This part comes with a later version of the app.';

/** A screen that the app doesn't have yet has its place on the menu all the same. */
export function openScreen({ screen }: Destination, id?: Id): void {
  const page = window[screen];
  if (page) page.open(id);
  else GLOBAL_TOAST.show(COMES_LATER);
}
