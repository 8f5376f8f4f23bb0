/*
 * Decides which of the loaded leads are seen and what stands at the end of the list when there are
 * none. It works on the rows and the virtual list in the shared state, and looks elements up
 * afresh in the area where the list stands now.
 */
import { sameId } from '../../../core/values';
import { find } from '../../../page-kit';
import { holdsText } from './rows';
import { listArea, state } from './state';

export const inList = <Type extends HTMLElement = HTMLElement>(selector: string): Type =>
  find(listArea() ?? document, selector);

export function clear(): void {
  state.listdata = [];
  state.vList?.replaceAll([]);
  inList('.searchbar-not-found').hidden = true;
  inList('.list-end').replaceChildren();
}

/** The rows that are there stay, and say enough. */
export function tellWhyEmpty(tell: (end: HTMLElement) => void): void {
  if (state.listdata.length === 0 && listArea()) tell(inList('.list-end'));
}

/** Shows the leads of the chosen stage that hold what is searched for. */
export function computeFilter(): void {
  const { vList, listdata, leadStatusID } = state;
  if (!vList || !listArea()) return;
  const wanted = inList<HTMLInputElement>('.searchbar input').value.trim();
  const found = [...listdata.entries()].filter(
    ([, row]) =>
      (leadStatusID === 'all' || sameId(row.status, leadStatusID)) && holdsText(row, wanted),
  );
  vList.items = listdata;
  // Positions count in listdata, which items has to be as well: if stage 3 is chosen, the rows
  // have stages 3, 5 and 3, and all hold the search text, it gets 0 and 2.
  vList.showOnly(found.map(([position]) => position));
  inList('.list-end').replaceChildren();
  inList('.searchbar-not-found').hidden = found.length > 0;
}
