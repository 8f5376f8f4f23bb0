import type { StoredAddress } from '../../api/db/crm/location';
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

/** An address on one line. */
export function addressText(address: Partial<StoredAddress>): string {
  const { address1, address2, city, state, postcode, country } = address;
  const street = joined([address1, address2], ' ');
  return joined([street, city, state, joined([postcode, country], ' ')], ', ');
}

const joined = (parts: readonly unknown[], between: string): string =>
  parts
    .map((part) => String(part ?? '').trim())
    .filter(Boolean)
    .join(between);
