import { closePopup } from '../../page-kit';
import { createVirtualListPopup } from '../list-popup';
import type { ListRecord, RowRenderer } from '../list-popup/row-renderers';

interface PickerList {
  /** The popup's element id: a list of the same id that is still open makes room. */
  id: string;
  title: string;
  records: readonly ListRecord[];
  renderRow: RowRenderer;
  /** The class of the link with which people add a record that is missing. */
  newLink: string;
  rowHeight?: number;
}

/**
 * Shows records to pick one from. `bind` gives taps their meaning and calls `pick` with the result,
 * which closes the list. The promise rejects, without a reason, when the list closes before that.
 */
export function pickFromList<Picked>(
  { id, title, records, renderRow, newLink, rowHeight }: PickerList,
  bind: (list: HTMLElement, pick: (picked: Picked) => void) => void,
): Promise<Picked> {
  closePopup(id);
  const link = `<button type="button" class="link ${newLink}">New</button>`;
  const popup = createVirtualListPopup(title, records, link, renderRow, id, '', rowHeight);
  return new Promise((resolve, reject) => {
    popup.closed.then(() => reject());
    bind(popup.element, (picked) => {
      resolve(picked);
      popup.close();
    });
  });
}
