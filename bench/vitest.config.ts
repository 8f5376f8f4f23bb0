import { defineConfig } from 'vitest/config';
import { findChromium } from '../tools/chromium.mjs';
import { profileOnDisk } from '../tools/profile-on-disk.ts';
import appConfig from '../vite.config.ts';
import { moveLargeFile } from './large-file.ts';
import { longestTask, noteTasks } from './longest-task.ts';
import { memoryCommands } from './memory.ts';
import { loadPage } from './page-load.ts';
import { slowDown } from './slow-phone.ts';
import { Table } from './table.ts';

const provider = profileOnDisk({ launchOptions: { executablePath: findChromium() } });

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
    browser: {
      ...appConfig.test?.browser,
      // People see the page, so that it is drawn counts.
      orchestratorScripts: [],
      provider,
      commands: { loadPage, longestTask, moveLargeFile, noteTasks, slowDown, ...memoryCommands },
    },
  },
});
