import type { Plugin } from 'vite';

/**
 * Vite loads open pages anew when it meets a package that it didn't know at the start, and whatever
 * test runs at that moment fails for no reason of its own. So the run ends there and says why.
 */
export const noReloadInTests = (): Plugin => ({
  name: 'no-reload-in-tests',
  apply: () => process.env.VITEST !== undefined,
  configureServer({ environments }) {
    const { hot } = environments.client;
    const send = hot.send.bind(hot) as (message: unknown, data?: unknown) => void;
    hot.send = (message: string | { type: string }, data?: unknown) => {
      if (typeof message === 'object' && message.type === 'full-reload') {
        console.error(
          'Stopped: Vite found the packages named above only while the tests ran. Whoever imports them has to be among `optimizeDeps.entries` in vite.config.ts.',
        );
        process.exit(1);
      }
      send(message, data);
    };
  },
});
