import { defineConfig } from 'vitest/config';

/** `npm run torture`: takes long, so it isn't among the tests. */
export default defineConfig({
  test: {
    include: ['walks/**/*.torture.ts'],
    globalSetup: 'walks/serve-page.ts',
    testTimeout: 3_600_000,
  },
});
