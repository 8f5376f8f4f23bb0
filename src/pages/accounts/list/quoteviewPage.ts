import type { Id } from '../../../core/values';
import { hasRight } from '../documents';
import type { BackPage } from '../way-back';

/** Shows a quote in the view of all documents. */
export const quoteviewPage = {
  open(id: Id = 0, backpage: BackPage = ''): void {
    if (hasRight('quote', 'view')) void window.invoiceviewPage?.open(id, 'quote', backpage);
  },
};
