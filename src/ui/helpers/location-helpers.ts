import type { AdapterLocation } from '../adapters/types';
import { searchTexts } from './detail-rows';

const joined = (...texts: (string | undefined)[]): string =>
  texts.filter((text) => typeof text === 'string' && text).join(' ');

export const LocationHelpers = {
  /** A copy with what lists and searches need: the address in one line, and a text to search in. */
  cleanse(location?: AdapterLocation | null): AdapterLocation {
    const { siteName, street1, street2, city, state, postcode, country, custom } = location ?? {};
    const [site, ...lines] = [siteName, street1, street2, city, state, postcode, country].map(
      (part) => part || '',
    );
    const address = lines.filter(Boolean).join(' ');
    return {
      ...location,
      hasAddress: address !== '',
      address,
      searchIndex: [site, ...lines, ...searchTexts(custom)].join(' ').toLowerCase(),
    };
  },

  /** Street and city. The street keeps its place: a city alone has a blank before it. */
  address({ street1, street2, city }: AdapterLocation): string {
    const street = joined(street1, street2);
    return city && typeof city === 'string' ? `${street} ${city}` : street;
  },

  name: (location: AdapterLocation): string =>
    joined(location.siteName) || LocationHelpers.address(location),
};
