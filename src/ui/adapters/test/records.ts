import type { Id } from '../types';

interface StoredRecord {
  id?: Id;
}

/** Now, in seconds, or the first number after it that is still free. */
export function newId(records: readonly StoredRecord[]): number {
  let id = Math.floor(Date.now() / 1000);
  while (records.some((record) => record.id === id)) id += 1;
  return id;
}

/** The records with this one in the place of the first of its id, if there is one. */
export function replaceRecord<Item extends StoredRecord>(
  records: Item[],
  changed: Item,
  isMeant: (stored: Item) => boolean = () => true,
): Item[] {
  const place = records.findIndex((stored) => stored.id === changed.id && isMeant(stored));
  return place < 0 ? records : records.with(place, changed);
}

export const withoutRecords = <Item extends StoredRecord>(
  records: Item[],
  ids: readonly Id[],
): Item[] => records.filter(({ id }) => id === undefined || !ids.includes(id));
