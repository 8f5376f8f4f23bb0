import { openForm } from '../../../form/open-form';
import { loadedPage } from '../../../page-kit';
import { VLISTRENDER } from '../../../shell/list-popup/virtual-list-popup';
import type { NewLocation } from '../../../shell/record-pickers/location';

/** Whoever opens the editor over itself for a new place. */
export type Receiver = 'invoice' | 'job' | 'form' | 'custom';

/** Gives a new place to the screen that asked for it. The list from which people added it closes. */
export function handBack(
  receiver: Receiver,
  place: NewLocation,
  customCallback: ((place: NewLocation) => void) | null,
): void {
  if (receiver === 'invoice') {
    loadedPage('invoiceEditPage')?.saveNewLocation(place);
    return;
  }
  if (receiver === 'job') {
    loadedPage('jobnewPage')?.saveNewLocation(place);
    return;
  }
  const field = openForm.activeElementCRM;
  if (receiver === 'custom') customCallback?.(place);
  else if (field) openForm.objects.formCRMLocation.setData(field, place);
  VLISTRENDER.closePopup();
}
