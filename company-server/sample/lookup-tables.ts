/*
 * Holds sample reference tables and gathers them in one record under their names. Each is written
 * as compact rows of bare values, which a shared builder turns into records with the help of the
 * column list. The key is the table's name as written, spaces included, so two tables of one name
 * would leave only the later one.
 */
import type { Entry } from '../entries.ts';

/**
 * These codes describe a column to the reader of the table; nothing here checks or converts the
 * values by them.
 */
const TEXT = 0;
const WHOLE = 1;
const DECIMAL = 2;

/** Its rows stay on the server; the app asks for each search. */
const STAYS_ON_SERVER = '9';
const ON_DEVICE = '0';

export interface LookupTable {
  id: number;
  name: string;
  title: string;
  /**
   * Tells where the rows are kept, '0' or '9', and has nothing to do with the column types.
   */
  type: string;
  /** The type of each column. */
  columns: Record<string, number>;
  rows: Entry[];
}

/**
 * Values are matched to columns by position: the first material becomes { id: 1, code: 'V25',
 * name: 'Ball valve 25 mm', price: 38.5, ... }. A missing value turns into undefined and a surplus
 * one is dropped. Ids count from 1 in row order, so a row inserted in the middle renumbers those
 * after it. A column named `id` would overwrite that number.
 */
const table = (
  id: number,
  name: string,
  type: string,
  columns: Record<string, number>,
  rows: unknown[][],
): LookupTable => ({
  id,
  name,
  title: name,
  type,
  columns,
  rows: rows.map((values, index) => ({
    id: index + 1,
    ...Object.fromEntries(Object.keys(columns).map((column, at) => [column, values[at]])),
  })),
});

const materials = table(
  601,
  'Materials',
  ON_DEVICE,
  { code: TEXT, name: TEXT, price: DECIMAL, stock: WHOLE, supplier: TEXT },
  [
    ['V25', 'Ball valve 25 mm', 38.5, 14, 'Tidewell Pump Supplies'],
    ['V32', 'Ball valve 32 mm', 52, 6, 'Tidewell Pump Supplies'],
    ['C15', 'Copper pipe 15 mm, 6 m', 61.2, 40, 'Eastside Metals'],
    ['C20', 'Copper pipe 20 mm, 6 m', 88.9, 22, 'Eastside Metals'],
    ['P-100', 'Circulating pump 100 W', 410, 2, 'Tidewell Pump Supplies'],
    ['TMV', 'Tempering valve 15 mm', 96, 11, 'Tidewell Pump Supplies'],
    ['RCBO20', 'Safety switch 20 A', 44, 30, 'Volta Wholesale'],
    ['RCBO32', 'Safety switch 32 A', 49.5, 18, 'Volta Wholesale'],
    ['GPO2', 'Double power point', 13.8, 75, 'Volta Wholesale'],
    ['TPS25', 'Cable 2.5 mm², 100 m', 129, 9, 'Volta Wholesale'],
    ['LED12', 'Downlight 12 W', 21.4, 60, 'Volta Wholesale'],
    ['EXIT', 'Exit sign, battery', 118, 4, 'Volta Wholesale'],
  ],
);

/**
 * A kit is the set of rows that share its name, one for each item. The items repeat the names in
 * the materials table letter for letter, so rename them in both places.
 */
const kits = table(605, 'Kits', ON_DEVICE, { kit: TEXT, item: TEXT, quantity: WHOLE }, [
  ['New hot water unit', 'Tempering valve 15 mm', 1],
  ['New hot water unit', 'Ball valve 25 mm', 2],
  ['New hot water unit', 'Copper pipe 20 mm, 6 m', 1],
  ['Switchboard upgrade', 'Safety switch 20 A', 6],
  ['Switchboard upgrade', 'Safety switch 32 A', 2],
]);

const labourRates = table(
  602,
  'Labour Rates',
  ON_DEVICE,
  { name: TEXT, rate: DECIMAL, minimum: WHOLE },
  [
    ['Plumber, weekday', 98, 1],
    ['Plumber, after hours', 165, 2],
    ['Electrician, weekday', 105, 1],
    ['Electrician, after hours', 178, 2],
    ['Apprentice', 54, 1],
  ],
);

const faultCodes = table(
  603,
  'Fault Codes',
  ON_DEVICE,
  { code: TEXT, maker: TEXT, meaning: TEXT, remedy: TEXT },
  [
    ['E01', 'Solvane', 'No ignition', 'Check the gas tap, then the spark lead.'],
    ['E02', 'Solvane', 'Flame lost', 'Clean the flame sensor.'],
    ['E11', 'Solvane', 'Water too hot', 'Descale, then test the sensor.'],
    ['A3', 'Brightwell', 'Low water pressure', 'Check the inlet filter.'],
    ['A7', 'Brightwell', 'Fan blocked', 'Remove the cowl and clear the fan.'],
  ],
);

/**
 * Postcodes are text, so they must stay quoted.
 */
const postcodes = table(604, 'Postcodes', STAYS_ON_SERVER, { postcode: TEXT, suburb: TEXT }, [
  ['2041', 'Balmain'],
  ['2077', 'Hornsby'],
  ['2112', 'Ryde'],
  ['2122', 'Eastwood'],
  ['2128', 'Silverwater'],
  ['2204', 'Marrickville'],
]);

/** Tables that the company keeps for its forms, by name. */
export const lookupTables: Record<string, LookupTable> = Object.fromEntries(
  [materials, kits, labourRates, faultCodes, postcodes].map((each) => [each.name, each]),
);
