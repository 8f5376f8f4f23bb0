import { useNSStore } from '../stores/useNSStore';
import { type Area, areas } from './areas';
import { isAllowed } from './destination';

interface Tile extends Area {
  disabled: boolean;
}

/** The areas that the company has and the worker may use. Those that can't be opened now come last. */
export function menuTiles(offline: boolean): Tile[] {
  const { hasCompanyFlag } = useNSStore.getState();
  return areas
    .filter((area) => hasCompanyFlag(area.companyFlag ?? 0) && area.leadsTo.some(isAllowed))
    .map((area) => ({ ...area, disabled: offline && Boolean(area.needsServer) }))
    .sort((one, other) => Number(one.disabled) - Number(other.disabled));
}
