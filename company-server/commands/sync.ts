import { fromJSON } from '../entries.ts';
import type { Command, Family, Fields } from '../types.ts';

const idsOf = (rows: unknown): unknown[] =>
  Object.values((rows ?? {}) as Fields[]).map(({ id }) => id);

/** Takes every row and names it as taken. */
const timeData: Command = ({ payload }) => {
  const { history, geoHistory } = fromJSON(payload);
  return { history: idsOf(history), geoHistory: idsOf(geoHistory) };
};

export const sync: Family = { timeData };
