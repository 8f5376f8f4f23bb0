import { closePopup, type Popup } from '../../page-kit';
import type { ListRecord, RowRenderer } from '../list-popup/row-renderers';
import { createVirtualListPopup, VLISTRENDER } from '../list-popup/virtual-list-popup';

interface PickerList {
  /** The popup's element id: a list of the same id that is still open makes room. Without one, any does. */
  id?: string;
  title: string;
  records: readonly ListRecord[];
  renderRow: RowRenderer;
  /** The class of the link with which people add a record that is missing. */
  newLink: string;
  rowHeight?: number;
}

/** Shows records to pick one from. Bind a tap on a row and on the link to what comes back. */
export function openPickerList(list: PickerList): Popup {
  const { id, title, records, renderRow, newLink, rowHeight } = list;
  if (id) closePopup(id);
  else VLISTRENDER.closePopup();
  const link = `<button type="button" class="link ${newLink}">New</button>`;
  return createVirtualListPopup(title, records, link, renderRow, id, '', rowHeight);
}

/**
 * Shows records to pick one from. `bind` gives taps their meaning and calls `pick` with the result,
 * which closes the list. The promise rejects, without a reason, when the list closes before that.
 */
export function pickFromList<Picked>(
  list: PickerList,
  bind: (list: HTMLElement, pick: (picked: Picked) => void) => void,
): Promise<Picked> {
  const popup = openPickerList(list);
  return new Promise((resolve, reject) => {
    void popup.closed.then(() => reject());
    bind(popup.element, (picked) => {
      resolve(picked);
      popup.close();
    });
  });
}
