import type { Plugin } from 'vite';

/**
 * Each test file asks for hundreds of modules anew. While a run lasts no file changes, so the browser
 * needn't ask whether they still hold.
 */
export const keepModulesInTests = (): Plugin => ({
  name: 'keep-modules-in-tests',
  // Ahead of who forbids it for packages.
  enforce: 'pre',
  apply: () => process.env.VITEST !== undefined && process.argv.includes('run'),
  configureServer({ middlewares }) {
    middlewares.use((_request, response, next) => {
      const set = response.setHeader.bind(response);
      response.setHeader = (name, value) =>
        set(name, value === 'no-cache' ? 'max-age=3600' : value);
      next();
    });
  },
});
