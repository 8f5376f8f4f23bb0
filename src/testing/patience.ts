import { vi } from 'vitest';

const { waitFor, waitUntil } = vi;

/** A busy machine takes its time, as in the settings of the tests. */
const patient = (options: number | object = {}): object => ({
  timeout: 30_000,
  ...(typeof options === 'number' ? { timeout: options } : options),
});

vi.waitFor = (condition, options) => waitFor(condition, patient(options));
vi.waitUntil = (condition, options) => waitUntil(condition, patient(options));
