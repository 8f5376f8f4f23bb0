import type { AddressInput } from '../../platform/maps';
import { type AddressParts, addressParts } from './address-parts';
import { openMaps } from './open-maps';

const lookups = new WeakMap<HTMLInputElement, AddressInput>();

/**
 * Suggests addresses while people type. When they choose one, `onClear` empties the fields and
 * `onAddress` gets the parts of the new address. Without a maps service the input stays as it is. A
 * second call for the same input replaces the first.
 */
export async function initGoogleLookup(
  input: HTMLInputElement,
  onClear: () => void = () => {},
  onAddress: (address: AddressParts) => void = () => {},
): Promise<void> {
  const service = await openMaps().catch(() => undefined);
  if (!service) return;
  const lookup =
    lookups.get(input) ?? new service.places.Autocomplete(input, { types: ['geocode'] });
  lookups.set(input, lookup);
  service.event.clearListeners(lookup, 'place_changed');
  lookup.addListener('place_changed', () => {
    onClear();
    const address = addressParts(lookup.getPlace());
    if (address) onAddress(address);
  });
}
