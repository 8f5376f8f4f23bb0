import { vi } from 'vitest';

const { waitFor } = vi;

/** A busy machine takes its time, as in the settings of the tests. */
vi.waitFor = (condition, options) =>
  waitFor(condition, {
    timeout: 30_000,
    ...(typeof options === 'number' ? { timeout: options } : options),
  });
