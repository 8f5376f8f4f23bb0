import type { Plugin } from 'vite';

const SOURCE_MAP = /\n\/\/# sourceMappingURL=data:[^\n]*\s*$/;

/**
 * Each test file loads hundreds of modules anew, and each start of the database its engine. While a run
 * lasts no file changes, so the browser needn't ask whether what it has still holds. Most of what it
 * gets are source maps, which only people at a debugger need.
 */
export const lightModulesInTests = (): Plugin => ({
  name: 'light-modules-in-tests',
  // Ahead of who forbids keeping packages.
  enforce: 'pre',
  apply: () => process.env.VITEST !== undefined && process.argv.includes('run'),
  configureServer({ middlewares }) {
    middlewares.use((_request, response, next) => {
      const set = response.setHeader.bind(response);
      response.setHeader = (name, value) =>
        set(name, value === 'no-cache' ? 'max-age=3600' : value);
      const end = response.end.bind(response) as (...content: unknown[]) => typeof response;
      response.end = (content?: unknown, ...rest: unknown[]) =>
        end(typeof content === 'string' ? content.replace(SOURCE_MAP, '') : content, ...rest);
      next();
    });
  },
});
