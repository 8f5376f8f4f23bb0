import { defineConfig } from 'vitest/config';
import { companyServer } from './company-server/plugin.ts';
import { findChromium, quickCompile } from './tools/chromium.mjs';
import { contentPolicy } from './tools/content-policy.ts';
import { forDevelopersOnly } from './tools/for-developers-only.ts';
import { headStart } from './tools/head-start.ts';
import { lightModulesInTests } from './tools/light-modules-in-tests.ts';
import { noReloadInTests } from './tools/no-reload-in-tests.ts';
import { offlinePage } from './tools/offline-page.ts';
import { profileOnDisk } from './tools/profile-on-disk.ts';
import { templates } from './tools/templates.ts';

// Year, month, day, hour and minute of the build.
process.env.VITE_BUILD_STAMP ??= new Date()
  .toISOString()
  .slice(0, 16)
  .replaceAll('-', '.')
  .replace('T', '-');

export default defineConfig({
  plugins: [
    companyServer(),
    contentPolicy(),
    forDevelopersOnly(),
    headStart({
      script: 'src/head-start.ts',
      firstScreen: [
        'src/pages/sign-in/indexPage.ts',
        'src/screens/draw-screen.tsx',
        'src/screens/sign-in/LoginIndex.tsx',
      ],
    }),
    lightModulesInTests(),
    noReloadInTests(),
    offlinePage(),
    templates(),
  ],
  optimizeDeps: {
    // The database engine finds its own .wasm file beside its module.
    exclude: ['@sqlite.org/sqlite-wasm'],
    // All that a page, frame or worker may import. A package found only when it is first used would
    // make every open page load anew.
    entries: ['*.html', 'iframecal/*.html', 'src/**/*.{ts,tsx}'],
  },
  worker: { format: 'es' },
  build: {
    // The oldest phones that the README names.
    target: ['ios18', 'chrome123'],
    // The drawing kit comes in one piece, with its fonts, when somebody first draws.
    chunkSizeWarningLimit: 4000,
    rolldownOptions: {
      // The app's page, and the calendar that the diary has in a frame.
      input: ['index.html', 'iframecal/index.html'],
      // Packages mark what may run in browsers only. Here all of it does.
      checks: { moduleLevelDirective: false },
    },
  },
  test: {
    include: ['src/**/*.test.{ts,tsx}', 'company-server/**/*.test.ts'],
    setupFiles: ['src/testing/patience.ts'],
    expect: { poll: { timeout: 30_000 } },
    // A busy machine takes its time. Only a test that fails waits this long.
    testTimeout: 120_000,
    hookTimeout: 120_000,
    browser: {
      enabled: true,
      connectTimeout: 120_000,
      headless: true,
      screenshotFailures: false,
      // Nobody looks on while a run lasts, and to draw it took a tenth of the processor. The tests are in a
      // frame of the page that this makes transparent, and notice nothing.
      orchestratorScripts: process.argv.includes('run')
        ? [{ content: 'document.documentElement.style.opacity = 0;' }]
        : [],
      provider: profileOnDisk({
        launchOptions: { executablePath: findChromium(), args: [quickCompile] },
      }),
      instances: [{ browser: 'chromium', viewport: { width: 412, height: 860 } }],
    },
  },
});
