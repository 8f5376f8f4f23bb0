/*
 * Prints the table of measurements while the tests run: a heading at the start, then a line for
 * each finished test that left a result in its meta, and the errors of those that failed.
 */
import type { Reporter, TestCase } from 'vitest/node';
import type { RowResult } from './row';

/** Prints each row as soon as it is measured. */
export class Table implements Reporter {
  onInit(): void {
    console.log(line('', 'takes', 'floor', ''));
  }

  onTestCaseResult(testCase: TestCase): void {
    const { row } = testCase.meta();
    // A test that threw in a round has none, as row sets it after the last round.
    if (row) console.log(lineOf(row));
    for (const error of testCase.result().errors ?? []) {
      console.error(`${testCase.name}: ${error.stack ?? error.message}`);
    }
  }
}

const lineOf = ({ name, unit, value, floorName, floor }: RowResult): string =>
  line(name, `${round(value)} ${unit}`, `${round(floor)} ${unit}`, floorName);

const line = (name: string, value: string, floor: string, floorName: string): string =>
  `${name.padEnd(56)}${value.padStart(12)}${floor.padStart(12)}  ${floorName}`;

/**
 * 9.46 becomes 9.5, and 123.4 becomes 123.
 */
const round = (value: number): string => value.toFixed(value < 10 ? 1 : 0);
