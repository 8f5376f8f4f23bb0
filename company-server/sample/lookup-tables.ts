import type { Entry } from '../entries.ts';

/** Tables that the company keeps for its forms, by name. */
export const lookupTables: Record<string, Entry[]> = {
  Materials: [
    { id: 1, code: 'V25', name: 'Ball valve 25 mm', price: 38.5 },
    { id: 2, code: 'V32', name: 'Ball valve 32 mm', price: 52 },
    { id: 3, code: 'C15', name: 'Copper pipe 15 mm, 6 m', price: 61.2 },
  ],
};
