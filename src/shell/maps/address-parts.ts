import type { Place } from '../../platform/maps';

/** An address as forms hold it. A part that the place lacks is missing. */
export interface AddressParts {
  street1?: string;
  city?: string;
  state?: string;
  postcode?: string;
  country?: string;
  /** The name of a place of which nothing else is known. */
  value?: string;
}

/** In the order in which they are written, with the part that each belongs to. */
const components: [type: string, part: keyof AddressParts][] = [
  ['premise', 'street1'],
  ['subpremise', 'street1'],
  ['street_number', 'street1'],
  ['route', 'street1'],
  ['locality', 'city'],
  ['sublocality_level_1', 'city'],
  ['administrative_area_level_1', 'state'],
  ['postal_code', 'postcode'],
  ['country', 'country'],
];

/** Nothing when the place has neither an address nor a name. */
export function addressParts({ name, address_components }: Place): AddressParts | undefined {
  if (!address_components?.length) return name ? { value: name } : undefined;
  const names = new Map(address_components.map(({ types, long_name }) => [types[0], long_name]));
  // A city that is a state of its own is told once.
  if (names.get('locality') === names.get('administrative_area_level_1')) names.delete('locality');

  const address: AddressParts = {};
  for (const [type, part] of components) {
    const text = names.get(type)?.trim();
    if (!text) continue;
    const before = address[part] ?? '';
    const gap = before === '' || before.endsWith('/') ? '' : ' ';
    address[part] = `${before}${gap}${text}${type === 'subpremise' ? '/' : ''}`;
  }
  return address;
}
