/*
 * Leaves the view: a popup is closed, a page gives way to `backpage`.
 */
import { closePopup } from '../../../page-kit';
import { goBackTo } from '../way-back';
import { POPUP, viewing } from './viewing';

export function backButton(): void {
  viewing.changedID = undefined;
  if (viewing.mode === 'modal') closePopup(POPUP);
  else goBackTo(viewing.backpage, viewing.data.leadid);
}
