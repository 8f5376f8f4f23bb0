import type { NamedPlace, StoredAddress } from '../../api/db/crm/location';
import { fillForm } from '../../page-kit';
import type { AddressParts } from '../../shell/maps/address-parts';

/** Fills the fields `billing[city]` and so on. Parts that the address lacks are emptied. */
export function fillAddress(
  form: HTMLElement,
  block: 'billing' | 'shipping',
  { address1, address2, city, state, postcode, country }: Partial<StoredAddress>,
): void {
  const parts = Object.entries({ address1, address2, city, state, postcode, country });
  fillForm(form, Object.fromEntries(parts.map(([name, part]) => [`${block}[${name}]`, part])));
}

/** An address that people have chosen among those suggested. */
export const foundAddress = ({ street1, ...address }: AddressParts): Partial<StoredAddress> => ({
  ...address,
  address1: street1,
});

/** The address of a place on one line. A place without one goes by its name. */
export function addressText(place: Partial<NamedPlace>): string {
  const { siteName, address1, address2, city, state, postcode, country } = place;
  const street = joined([address1, address2], ' ');
  const address = joined([street, city, state, joined([postcode, country], ' ')], ', ');
  return address || joined([siteName], '');
}

const joined = (parts: readonly unknown[], between: string): string =>
  parts
    .map((part) => String(part ?? '').trim())
    .filter(Boolean)
    .join(between);
