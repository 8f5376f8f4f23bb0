import { defineConfig } from 'vitest/config';

/** Walks through the built page as a person goes through it. Few and long. */
export default defineConfig({
  test: {
    include: ['walks/**/*.walk.ts'],
    globalSetup: 'walks/serve-page.ts',
    expect: { poll: { timeout: 30_000 } },
    testTimeout: 180_000,
    hookTimeout: 120_000,
  },
});
