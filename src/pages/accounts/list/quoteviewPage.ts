import type { Id } from '../../../core/values';
import { hasRight } from '../documents';
import type { BackPage } from '../way-back';

/** Shows a quote in the view of all documents, and answers as that does. */
export const quoteviewPage = {
  async open(id: Id = 0, backpage: BackPage = ''): Promise<boolean | undefined> {
    return hasRight('quote', 'view') && window.invoiceviewPage?.open(id, 'quote', backpage);
  },
};
