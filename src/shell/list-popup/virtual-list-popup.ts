/** The searchable list in a popup from which people pick a record. It holds a whole client table. */
import { find, on, openPopup, type Popup, VirtualList } from '../../page-kit';
import { grouping, type ListRecord, type RowRenderer, rowRenderers } from './row-renderers';
import { recordsWith } from './search-records';
import tPopupVirtualList from './tPopupVirtualList.hbs';

export const VLISTRENDER = {
  /** The list popup that is open. */
  modalPopup: null as Popup | null,
  get lastTitle(): string {
    return grouping.lastTitle;
  },
  ...rowRenderers,
  closePopup(): void {
    VLISTRENDER.modalPopup?.close();
    VLISTRENDER.modalPopup = null;
  },
};

/**
 * Bind a tap on the rows' own class, and on that of the bar's link or the round button, to
 * `#popup-vlist-search` or the popup that comes back.
 */
export function createVirtualListPopup(
  title: string,
  items: readonly ListRecord[],
  rightHTML: string,
  renderItem: RowRenderer,
  id = '',
  newButton = '',
  height = 144,
): Popup {
  const popup = openPopup(tPopupVirtualList({ title, rightHTML, id, newButton }));
  VLISTRENDER.modalPopup = popup;
  grouping.lastTitle = '';
  void popup.closed.then(() => {
    if (VLISTRENDER.modalPopup === popup) VLISTRENDER.modalPopup = null;
  });
  const { element } = popup;
  on(element, 'click', '#tPopupVirtualClose', VLISTRENDER.closePopup);

  new VirtualList(find(element, '#popup-vlist-search'), {
    items,
    rowHeight: height,
    renderRow: (item, index, previous) => renderItem(index, item, previous),
    search: { form: find(element, '.searchbar'), matches: recordsWith },
  });
  return popup;
}
