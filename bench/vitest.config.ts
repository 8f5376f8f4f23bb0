import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { playwright } from '@vitest/browser-playwright';
import { defineConfig } from 'vitest/config';
import { findChromium } from '../tools/chromium.mjs';
import appConfig from '../vite.config.ts';
import { moveLargeFile } from './large-file.ts';
import { longestTask, noteTasks } from './longest-task.ts';
import { memoryCommands } from './memory.ts';
import { loadPage } from './page-load.ts';
import { slowDown } from './slow-phone.ts';
import { Table } from './table.ts';

// Tests run in a private window, where each write to a file is a message to another process. People's
// files lie on the disk, and so do these.
const profile = mkdtempSync(join(tmpdir(), 'bench-'));
process.once('exit', () => rmSync(profile, { recursive: true, force: true }));
const provider = playwright({
  launchOptions: { executablePath: findChromium() },
  persistentContext: profile,
});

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
