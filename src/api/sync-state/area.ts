/** One kind of record that the bar tells of. */
export interface Area {
  /** How many there are to bring. */
  max: number;
  /** How many are on the device. */
  synced: number;
  /** The server has told how many there are. */
  checked: boolean;
  /** What is being brought. */
  title: string;
}

export const newArea = (title = ''): Area => ({ max: 0, synced: 0, checked: false, title });

/** Where there is nothing to bring, all of it is there. */
export const percentageOf = ({ max, synced }: Pick<Area, 'max' | 'synced'>): number =>
  max === 0 ? 100 : Math.min(Math.trunc((synced * 100) / max), 100);

/** Nothing while a total isn't known or when there is nothing to bring at all. */
export function overallPercentage(areas: readonly Area[]): number | undefined {
  const sum = (count: 'max' | 'synced'): number =>
    areas.reduce((total, area) => total + area[count], 0);
  const max = sum('max');
  if (max === 0 || !areas.every(({ checked }) => checked)) return undefined;
  return percentageOf({ max, synced: sum('synced') });
}
