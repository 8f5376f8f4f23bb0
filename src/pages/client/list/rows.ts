import type { ListedClient } from '../../../api/db/crm/client-lists';
import { readContactDetails } from '../../../api/db/crm/contact-details';
import { formatMobileNumber } from '../../../core/dialling-codes';
import tClientList from '../../../shell/contacts/tClientList.hbs';
import { grouped } from '../../../shell/list-popup/row-renderers';
import '../../../shell/template-helpers';

export const clientRow = grouped('companyName', tClientList);

/** Gives a client the number that is dialled for it. The search goes by that too. */
export function prepareRow(row: ListedClient): void {
  row.cacheData = readContactDetails(row.cacheData);
  if (!row.primaryContactPhone) return;
  for (const { value, extra } of row.cacheData) {
    if (extra && String(value) === String(row.primaryContactPhone)) {
      row.primaryContactPhone = formatMobileNumber(extra, value);
    }
  }
}
