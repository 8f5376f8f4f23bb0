/*
 * Blows the sample data up to the size of a very large company by copying one entry of each kind
 * thousands of times. `many` gives the copies consecutive ids and their own details on top of the
 * model's fields. A shared index ties a client to its contact, location and jobs. The data passed
 * in isn't changed: the result is a new object whose lists hold the original entries first and the
 * copies after them.
 */
import type { Entry } from '../entries.ts';
import type { SampleData } from './index.ts';

const JOBS = 5_000;
/**
 * Also the number of contacts and locations, one of each per client. Keep it no smaller than
 * `JOBS`, as job number n belongs to client number n.
 */
const CLIENTS = 20_000;
const PARTS = 50_000;
const SUBMISSIONS = 20_000;
const INCIDENTS = 20_000;

const streets = ['Acacia', 'Bridge', 'Canal', 'Depot', 'Elm', 'Foundry', 'Garden', 'Hill', 'Kiln'];
const trades = ['Bakery', 'Cafe', 'Dental', 'Garage', 'Hotel', 'Kindergarten', 'Strata', 'Theatre'];
const things = [
  'Valve',
  'Pump',
  'Breaker',
  'Cable',
  'Elbow',
  'Sensor',
  'Lamp',
  'Bracket',
  'Filter',
];

/**
 * Starts again at the first word when the index runs past the end; an empty list gives an empty
 * string.
 */
const pick = (words: string[], index: number): string => words[index % words.length] ?? '';

/** `count` copies of an entry under ids from `first` on, each with its own details. */
const many = (
  model: Entry | undefined,
  first: number,
  count: number,
  details: (index: number) => object,
): Entry[] =>
  Array.from({ length: count }, (_, index) => ({ ...model, id: first + index, ...details(index) }));

/** Makes the company as large as the largest that use the app. */
export function enlarge(data: SampleData): SampleData {
  // The starts lie 100,000 apart, so 20,000 ids in each range don't run into the next.
  const firstClient = 100_000;
  const firstContact = 200_000;
  const firstLocation = 300_000;
  // The trade changes after all nine streets have had their turn, and the number at the end keeps
  // names unique: index 0 is "Acacia Street Bakery 1", index 10 "Bridge Street Cafe 11".
  const nameOf = (index: number): string =>
    `${pick(streets, index)} Street ${pick(trades, Math.floor(index / streets.length))} ${index + 1}`;

  const clients = many(data.clients[0], firstClient, CLIENTS, (index) => ({
    companyName: nameOf(index),
    primaryContact: firstContact + index,
    primaryAddressID: firstLocation + index,
    latestNote: '',
  }));
  // Everything but the ids is the first contact's, name and number included.
  const contacts = many(data.contacts[0], firstContact, CLIENTS, (index) => ({
    clientID: firstClient + index,
  }));
  const locations = many(data.locations[0], firstLocation, CLIENTS, (index) => ({
    clientID: firstClient + index,
    siteName: nameOf(index),
    address1: `${(index % 200) + 1} ${pick(streets, index)} Street`,
  }));
  const jobs = many(data.jobs[0], 500_000, JOBS, (index) => ({
    title: `${pick(things, index)} at ${nameOf(index)}`,
    jobNumber: `J-${500_000 + index}`,
    crmid: firstClient + index,
    billingName: nameOf(index),
    dueDate: Number(data.jobs[0]?.dueDate) + index * 900,
  }));
  // The model is the first form handed in, not merely the first in the list. Status runs through 0
  // to 4, and each copy is 1800 older than the one before.
  const submissions = many(
    data.submissions.find((form) => form.isSubmitted),
    1_000_000,
    SUBMISSIONS,
    (index) => ({
      title: `${pick(things, index)} at ${nameOf(index)}`,
      status: index % 5,
      dateModified: Number(data.submissions[0]?.dateModified) - (index + 1) * 1800,
    }),
  );
  // There is no model to copy, so these fields are the whole row. Prices wander between 0 and
  // 899.99: index 1 costs 0.37, and index 2433 has wrapped round to 0.21.
  const rows = many(undefined, 1, PARTS, (index) => ({
    code: `P${String(index + 1).padStart(6, '0')}`,
    name: `${pick(things, index)} ${Math.floor(index / things.length) + 1}`,
    price: ((index * 37) % 90_000) / 100,
  }));

  // Just the first register grows; the others are passed on as they are.
  const [register, ...otherRegisters] = data.registers;
  const known = (register?.entries ?? []) as Entry[];
  const incidents = many(known[0], 2_000_000, INCIDENTS, (index) => ({
    1: `${pick(things, index)} broken at ${nameOf(index)}`,
    2: Number(known[0]?.[2]) - (index + 1) * 3600,
  }));

  return {
    ...data,
    registers: [
      { ...register, id: register?.id ?? 0, entries: [...known, ...incidents] },
      ...otherRegisters,
    ],
    clients: [...data.clients, ...clients],
    contacts: [...data.contacts, ...contacts],
    locations: [...data.locations, ...locations],
    jobs: [...data.jobs, ...jobs],
    submissions: [...data.submissions, ...submissions],
    lookupTables: {
      ...data.lookupTables,
      Parts: {
        id: 605,
        name: 'Parts',
        title: 'Parts',
        type: '0',
        columns: { code: 0, name: 0, price: 2 },
        rows,
      },
    },
  };
}
