/** A quick look for an asset among the rows of a table, by typing or by its printed code. */

import { asset } from '../../../api/asset';
import { find } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { entriesAt } from '../../behaviour/repeats/entries';
import { openForm } from '../../open-form';
import { enterText } from '../enter-text';

/** The button that scans a code into the filter. */
export const filterScan = { className: 'asset-scan-button' };

/** Shows the rows that hold the text. The others stay in the answer. */
export function filterRows(node: HTMLElement): void {
  const container = openForm.getContainer(node);
  if (!container) return;
  const wanted = find<HTMLInputElement>(container, '.asset-quick-filter').value.toLowerCase();
  const { id, repeatedCount } = openForm.getElement(container);
  const entries = entriesAt(id, repeatedCount);
  for (const row of container.querySelectorAll<HTMLElement>('.formAsset-tbody > [rc]')) {
    const assetID = entries[row.getAttribute('rc') ?? ''];
    const texts = [String(assetID), ...textsIn(row)];
    row.hidden = !texts.some((text) => text.toLowerCase().includes(wanted));
  }
}

/** What people see in its fields. Boxes to tick hold nothing that anybody would look for. */
function textsIn(row: HTMLElement): string[] {
  const fields = row.querySelectorAll<HTMLInputElement | HTMLSelectElement>(
    'select, textarea, input:not([type="checkbox"], [type="radio"])',
  );
  return Array.from(fields, (field) =>
    field instanceof HTMLSelectElement ? (field.selectedOptions[0]?.text ?? '') : field.value,
  );
}

export async function scanIntoFilter(button: HTMLElement): Promise<void> {
  const filter = button.closest('.search-box')?.querySelector('input');
  try {
    const assetID = await asset.scanAssetPromise();
    if (!filter || assetID === '') return;
    enterText(filter, String(assetID));
  } catch (reason) {
    void dialogs.alert((reason as Error).message);
  }
}
