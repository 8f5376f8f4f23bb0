import type { AddressComponent } from '../../platform/maps';

/** The parts of an address in the order in which it is written, and whether a comma follows. */
const parts: [type: string, end: string][] = [
  ['street_number', ' '],
  ['route', ', '],
  ['locality', ', '],
  ['administrative_area_level_1', ', '],
  ['administrative_area_level_2', ', '],
  ['administrative_area_level_3', ', '],
  ['postal_code', ', '],
  ['country', ' '],
];

/**
 * Writes the geocoder's components as one line. A town and its district often carry the same name:
 * it is written once, at the part that came last.
 */
export function addressText(components: AddressComponent[], dropStreet: boolean): string {
  const kept = parts.filter(([type]) => !(dropStreet && type === 'street_number'));
  const names = new Map<string, string>();
  for (const { long_name, types } of components) {
    for (const [type] of kept) if (types.includes(type)) names.set(type, long_name);
  }
  const partOfName = new Map([...names].map(([type, name]) => [name, type]));
  return kept
    .filter(([type]) => partOfName.get(names.get(type) ?? '') === type)
    .map(([type, end]) => `${names.get(type)}${end}`)
    .join('');
}
