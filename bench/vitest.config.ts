import { defineConfig } from 'vitest/config';
import appConfig from '../vite.config.ts';
import { moveLargeFile } from './large-file.ts';
import { loadPage } from './page-load.ts';
import { Table } from './table.ts';

/** What people wait for, measured in the browser: against the app's own modules or the built page. */
export default defineConfig({
  ...appConfig,
  test: {
    name: 'bench',
    include: ['bench/**/*.bench.ts'],
    globalSetup: 'walks/serve-page.ts',
    reporters: [new Table()],
    fileParallelism: false,
    testTimeout: 600_000,
    browser: { ...appConfig.test?.browser, commands: { loadPage, moveLargeFile } },
  },
});
