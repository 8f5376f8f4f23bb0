import { test } from 'vitest';

/** One thing that people wait for, beside the least it could take, measured in the same run. */
export interface Row {
  name: string;
  unit: 'ms' | 'kB' | 'MB';
  measure(): Promise<number>;
  floor: { name: string; measure(): Promise<number> };
}

export interface RowResult {
  name: string;
  unit: string;
  value: number;
  floorName: string;
  floor: number;
}

declare module 'vitest' {
  interface TaskMeta {
    row?: RowResult;
  }
}

const ROUNDS = 3;

/** Adds a row to the table that `npm run bench` prints. */
export function row({ name, unit, measure, floor }: Row): void {
  test(name, async ({ task }) => {
    const values: number[] = [];
    const floors: number[] = [];
    for (let round = 0; round < ROUNDS; round++) {
      floors.push(await floor.measure());
      values.push(await measure());
    }
    task.meta.row = {
      name,
      unit,
      value: median(values),
      floorName: floor.name,
      floor: median(floors),
    };
  });
}

/** How long something takes, in milliseconds. */
export async function time(work: () => Promise<unknown>): Promise<number> {
  const start = performance.now();
  await work();
  return performance.now() - start;
}

/** Until people see what has been drawn. */
export const painted = (): Promise<void> =>
  new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));

const median = (values: number[]): number =>
  values.toSorted((one, other) => one - other)[Math.floor(values.length / 2)] ?? Number.NaN;
