import type { Address } from '../../../adapters/types';

/** The address lookup of the maps service, as far as it is used here. */
export interface PlacesService {
  AutocompleteService: new () => {
    getPlacePredictions(
      question: { input: string },
      done: (predictions: readonly Prediction[] | null, status: string) => void,
    ): void;
  };
  PlacesService: new (
    attributions: HTMLElement,
  ) => {
    getDetails(
      question: { placeId: string },
      done: (place: Place | null, status: string) => void,
    ): void;
  };
}

export interface Prediction {
  description: string;
  place_id: string;
}

interface Place {
  address_components?: readonly { long_name: string; types: readonly string[] }[];
}

/** The service, on a page that has loaded it. */
export const places = (): PlacesService | undefined =>
  (window as { google?: { maps?: { places?: PlacesService } } }).google?.maps?.places;

const members: Partial<Record<string, keyof Address>> = {
  locality: 'city',
  administrative_area_level_1: 'state',
  country: 'country',
  postal_code: 'postcode',
};

/** "3/12 Mill Road" and the rest, in the order in which the service names the parts. */
export function addressOf({ address_components = [] }: Place): Address {
  const address = { street1: '', street2: '', city: '', state: '', country: '', postcode: '' };
  for (const { long_name, types } of address_components) {
    if (types.includes('subpremise')) address.street1 = `${long_name}/`;
    if (types.includes('street_number')) address.street1 += long_name;
    if (types.includes('route')) address.street1 += ` ${long_name}`;
    for (const type of types) {
      const member = members[type];
      if (member) address[member] = long_name;
    }
  }
  return address;
}
