import {
  PlaywrightBrowserProvider,
  type PlaywrightProviderOptions,
  playwright,
} from '@vitest/browser-playwright';
import { chromium } from 'playwright';
import type { BrowserProviderOption } from 'vitest/node';

/**
 * Gives each worker of a test run a browser whose files lie on the disk, as people's do. In the private
 * windows that workers have otherwise, each write to a file is a message to another process.
 */
export const profileOnDisk = (
  options: PlaywrightProviderOptions,
): BrowserProviderOption<PlaywrightProviderOptions> => ({
  ...playwright(options),
  providerFactory(project) {
    const provider = new PlaywrightBrowserProvider(project, options);
    const openPage = provider.openPage.bind(provider);
    provider.openPage = async (worker, ...page) => {
      // Who looks on has one window for all.
      if (project.config.browser.headless && !provider.contexts.has(worker)) {
        const context = await chromium.launchPersistentContext('', options.launchOptions);
        provider.contexts.set(worker, context);
      }
      await openPage(worker, ...page);
    };
    return provider;
  },
});
