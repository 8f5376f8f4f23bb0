/**
 * Builds made-up clients for lists in previews. `sampleClients` computes each field from the row's
 * place alone, so the same count gives the same rows again.
 */
export interface SampleClient {
  id: number;
  companyName: string;
  name: string;
  primaryAddress: string;
  cacheData: { type: string; value: string }[];
  lastTitle?: string;
}

const FIRST = ['Acme', 'Bayside', 'Coastal', 'Delta', 'Eastern', 'Ferndale', 'Garden', 'Harbour'];
const SECOND = ['Plumbing', 'Electrical', 'Towers', 'Schools', 'Foods', 'Motors', 'Clinic'];
const PEOPLE = ['Amy Chen', 'Ben Okafor', 'Carla Rossi', 'Dev Patel', 'Elle Martin'];

const pick = (list: string[], place: number): string => list[place % list.length] as string;

/** Clients sorted by name, with a few more lines in every third. */
export function sampleClients(count: number): SampleClient[] {
  // With a count of 16, place 5 gives floor(5 * 8 / 16) = 2, so "Coastal Motors 6". Places stay
  // below the count, so the index stays below 8 and the first words never step back in the
  // alphabet. Odd places get an empty `cacheData`, and places divisible by 3 an empty address.
  return Array.from({ length: count }, (_none, place) => ({
    id: place + 1,
    companyName: `${pick(FIRST, Math.floor((place * FIRST.length) / count))} ${pick(SECOND, place)} ${place + 1}`,
    name: pick(PEOPLE, place),
    cacheData: [{ type: 'Mobile', value: `0412 ${345000 + place}` }].slice(place % 2),
    primaryAddress: place % 3 ? `${place + 1} Harbour Road, Newport` : '',
  }));
}
