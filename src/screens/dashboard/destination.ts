import type { Id } from '../../core/values';
import type { PageObjects } from '../../namespace';
import { useNSStore } from '../stores/useNSStore';

/** A page that the menu leads to. */
export interface Destination {
  screen: Exclude<
    keyof PageObjects,
    | 'formPage'
    | 'jobeditPage'
    | 'assetDetailListPage'
    | 'assetDetailViewPage'
    | 'assetDetailEditPage'
  >;
  /** What the worker must be allowed to do. */
  userFlag?: number;
}

export const isAllowed = ({ userFlag }: Destination): boolean =>
  userFlag === undefined || useNSStore.getState().hasFlag(userFlag);

export const openScreen = ({ screen }: Destination, id?: Id): void => void window[screen]?.open(id);
