import type { Id } from '../../core/values';
import type { PageObjects } from '../../namespace';
import { useNSStore } from '../stores/useNSStore';

/** The pages that need to be told no more than an id. */
type MenuPage = {
  [Name in keyof PageObjects]: PageObjects[Name] extends { open: (id?: Id) => unknown }
    ? Name
    : never;
}[keyof PageObjects];

/** A page that the menu leads to. */
export interface Destination {
  screen: MenuPage;
  /** What the worker must be allowed to do. */
  userFlag?: number;
}

export const isAllowed = ({ userFlag }: Destination): boolean =>
  userFlag === undefined || useNSStore.getState().hasFlag(userFlag);

export const openScreen = ({ screen }: Destination, id?: Id): void => void window[screen]?.open(id);
