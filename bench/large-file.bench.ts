/*
 * Moves a large file through the app and plainly, by a command that runs outside the page. Each
 * measurement makes a whole transfer and keeps one figure of it, so time and memory come from
 * different runs.
 */
import { inject } from 'vitest';
import { commands } from 'vitest/browser';
import type { Cost } from './large-file';
import { row } from './row';

const app = (): Promise<Cost> => commands.moveLargeFile(inject('pageAddress'), 'throughTheApp');
const plain = (): Promise<Cost> => commands.moveLargeFile(inject('pageAddress'), 'plainly');

row({
  name: 'A document of 200 MB down, checked and up again',
  unit: 'ms',
  measure: async () => (await app()).ms,
  floor: { name: 'a plain transfer', measure: async () => (await plain()).ms },
});

row({
  name: 'The memory that this takes at most',
  unit: 'MB',
  measure: async () => (await app()).memoryMB,
  floor: { name: 'a plain transfer', measure: async () => (await plain()).memoryMB },
});
