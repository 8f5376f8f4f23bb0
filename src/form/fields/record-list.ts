import { createVirtualListPopup, VLISTRENDER } from '../../shell/list-popup';
import type { ListRecord, RowRenderer } from '../../shell/list-popup/row-renderers';

interface RecordList {
  title: string;
  records: readonly ListRecord[];
  renderRow: RowRenderer;
  rowHeight?: number;
  /** The class of the link with which people add a record. */
  newLink: string;
}

/** Lists records from which people answer a field. Bind a tap on a row and on the link to what comes back. */
export function listRecords(list: RecordList): HTMLElement {
  const { title, records, renderRow, rowHeight, newLink } = list;
  VLISTRENDER.closePopup();
  const right = `<button type="button" class="link ${newLink}">New</button>`;
  return createVirtualListPopup(title, records, right, renderRow, '', '', rowHeight).element;
}
