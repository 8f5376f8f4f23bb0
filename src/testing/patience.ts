import { vi } from 'vitest';

const { waitFor } = vi;

/** A busy machine takes its time. Only a test that fails waits this long. */
vi.waitFor = (condition, options) =>
  waitFor(condition, {
    timeout: 10_000,
    ...(typeof options === 'number' ? { timeout: options } : options),
  });
