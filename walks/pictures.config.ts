import { defineConfig } from 'vitest/config';

/** `npm run pictures`: the pictures in the README, taken anew. */
export default defineConfig({
  test: {
    include: ['walks/**/*.pictures.ts'],
    globalSetup: 'walks/serve-page.ts',
    testTimeout: 300_000,
  },
});
