import { type Id, sameId } from '../../core/values';
import { loadedPage } from '../../page-kit';

/**
 * What the view remembers of a document isn't so any more. Who comes back to it waits for the new one;
 * who went back before the server had answered sees it change.
 */
export function renewView(documentID: Id | undefined, isBackAlready: boolean): void {
  const view = loadedPage('invoiceviewPage');
  if (!view) return;
  if (!isBackAlready) view.data = {};
  else if (sameId(view.id, documentID)) void view.bringNews();
}
