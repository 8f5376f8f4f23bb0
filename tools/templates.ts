import { basename } from 'node:path';
import Handlebars from 'handlebars';
import type { Plugin } from 'vite';

const ENDING = '.hbs';

/** The indent of a partial would get into each line of a text in it, such as that of a text area. */
const OPTIONS = { preventIndent: true };

/**
 * Makes a module of each text template, so that no text becomes script on the device. Its default
 * export renders the template; the file's name is the id by which `getTemplate` finds it.
 */
export function templates(): Plugin {
  return {
    name: 'templates',
    transform: {
      filter: { id: /\.hbs$/ },
      handler: (text, file) => ({
        code: `
          import { addTemplate } from '/src/core/templates.ts';
          export default addTemplate(
            ${JSON.stringify(basename(file, ENDING))},
            ${Handlebars.precompile(text, OPTIONS)}
          );`,
        map: { mappings: '' },
      }),
    },
  };
}
