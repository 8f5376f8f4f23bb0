import type { MenuScreens } from '../../namespace';
import { useNSStore } from '../stores/useNSStore';

/** A screen that the menu leads to. */
export interface Destination {
  screen: keyof MenuScreens;
  /** What the worker must be allowed to do. */
  userFlag?: number;
}

export const isAllowed = ({ userFlag }: Destination): boolean =>
  userFlag === undefined || useNSStore.getState().hasFlag(userFlag);

/** Screens that aren't part of the app yet are shown dimmed. */
export const isThere = ({ screen }: Destination): boolean => Boolean(window[screen]?.open);

export const openScreen = ({ screen }: Destination, id?: number | string): void =>
  window[screen]?.open(id);
