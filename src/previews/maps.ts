/*
 * Tries out the map picker and the address lookup, each after making sure that a maps service is
 * there. A picked position ends in a toast, a chosen address in the fields of a popup.
 */
import { fillForm, find, GLOBAL_TOAST, openPopup } from '../page-kit';
import { initGoogleLookup } from '../shell/maps/address-lookup';
import { map } from '../shell/maps/map-picker';
import { popupBar } from './page-markup';
import { useSampleMaps } from './sample-maps';

export async function pickPosition(): Promise<void> {
  useSampleMaps();
  try {
    // A rejection, for whatever reason, ends in the second toast.
    const { latitude, longitude } = await map.open('-37.81', '144.96');
    GLOBAL_TOAST.show(`${latitude.toFixed(5)}, ${longitude.toFixed(5)}`);
  } catch {
    GLOBAL_TOAST.show('The position stays as it was.');
  }
}

export function showAddressLookup(): void {
  useSampleMaps();
  const fields = Object.entries({
    street1: 'Street',
    city: 'City',
    state: 'State',
    postcode: 'Postcode',
    country: 'Country',
  });
  const { element } = openPopup(
    `<div class="popup">${popupBar('Address')}
      <form class="page-content">${fields.map(([name, caption]) => `<label class="field">${caption} <input name="${name}"></label>`).join('')}</form></div>`,
  );
  const form = find(element, 'form');
  const clear = (): void => fillForm(form, Object.fromEntries(fields.map(([name]) => [name, ''])));
  // `find` gives the first input, Street, so the suggestions belong to that field, while the
  // address fills the whole form.
  void initGoogleLookup(find(form, 'input'), clear, (address) => fillForm(form, { ...address }));
}
