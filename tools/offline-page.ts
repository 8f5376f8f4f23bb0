/*
 * Has the service worker built along with the page and puts a list of the page's files, with an id
 * for their contents, at the top of its code. The worker enters the build as a chunk of its own at
 * the start. Once the bundle is complete, the names and contents of the built files are joined
 * with those of the public folder, which the bundle doesn't hold, then hashed and written into the
 * worker.
 */
import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Plugin } from 'vite';

const WORKER = 'service-worker.js';

/** Builds the service worker and tells it every file of the page. Development goes without. */
export function offlinePage(): Plugin {
  let publicFolder = '';
  return {
    name: 'offline-page',
    apply: 'build',
    configResolved: (config) => {
      publicFolder = config.publicDir;
    },
    buildStart() {
      this.emitFile({ type: 'chunk', id: 'src/service-worker.ts', fileName: WORKER });
    },
    generateBundle: {
      order: 'post',
      handler(_, bundle) {
        const built = Object.values(bundle).map(
          (file) => [file.fileName, file.type === 'chunk' ? file.code : file.source] as const,
        );
        // The worker can't be in the list that is written into it. Sorting by name makes the id
        // independent of the order in which files were found.
        const files = [...built, ...filesIn(publicFolder)]
          .filter(([name]) => name !== WORKER && !name.endsWith('.map'))
          .sort(([one], [other]) => (one < other ? -1 : 1));

        // Names count as well as contents, so a file that is only renamed also gives a new id.
        const build = createHash('sha256');
        for (const [name, content] of files) build.update(name).update(content);
        // "index.html" becomes "" and then "./", "help/index.html" becomes "help/", and "app.js"
        // stays.
        const page = {
          build: build.digest('hex').slice(0, 16),
          // Some hosts answer "index.html" with a redirection, which can't open a page.
          files: files.map(([name]) => name.replace(/(^|\/)index\.html$/, '$1') || './'),
        };
        const worker = bundle[WORKER];
        if (worker?.type !== 'chunk') throw new Error('The service worker was not built.');
        // The line goes in front because a `const` can't be read before its declaration has run.
        worker.code = `const PAGE = ${JSON.stringify(page)};\n${worker.code}`;
      },
    },
  };
}

function filesIn(folder: string): [name: string, content: Buffer][] {
  if (!existsSync(folder)) return [];
  // Cutting the folder and the separator after it turns "/app/public/icons/a.png" into
  // "icons/a.png", the form that names in the bundle have.
  return readdirSync(folder, { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile())
    .map((entry) => join(entry.parentPath, entry.name))
    .map((path) => [path.slice(folder.length + 1), readFileSync(path)]);
}
