import type { InvoiceItem } from '../../../api/db/crm/invoice';
import { on } from '../../../page-kit';
import { createVirtualListPopup } from '../../../shell/list-popup/virtual-list-popup';
import { editing } from './editing';
import { takeItem } from './lines';
import tInvoiceItem from './tInvoiceItem.hbs';

/** People search what a record holds as plain text; the item itself goes along. */
interface Entry {
  name: string;
  description: string;
  item: InvoiceItem;
}

/** Lets people pick an item for the line whose label they tapped. */
export function openItemList(label: HTMLElement): void {
  const entries = Object.values(editing.itemList).map(
    (item): Entry => ({
      name: `${item.code}:${item.name}`,
      description: item.description,
      item,
    }),
  );
  const list = createVirtualListPopup(
    'Items',
    entries,
    '',
    (_index, entry) => tInvoiceItem((entry as Entry).item),
    'invoice-item-list',
  );
  editing.autoComplete = list;
  on(list.element, 'click', '.invoice-pick-item', (_event, { dataset }) => {
    const item = editing.itemList[dataset.id ?? ''];
    list.close();
    if (item) takeItem(label, item);
  });
}
