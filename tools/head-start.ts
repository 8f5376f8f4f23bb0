import type { OutputBundle, OutputChunk } from 'rolldown';
import type { Plugin } from 'vite';

interface HeadStart {
  /** A small script that runs before the app's own. */
  script: string;
  /** Modules that load only when the app's script asks for them, and that the first screen needs. */
  firstScreen: string[];
}

/** Lets the head of the built app's page ask for all that the first screen needs. Development goes without. */
export function headStart({ script, firstScreen }: HeadStart): Plugin {
  return {
    name: 'head-start',
    apply: 'build',
    buildStart() {
      this.emitFile({ type: 'chunk', id: script, name: 'head-start' });
    },
    transformIndexHtml: {
      order: 'post',
      handler(page, { path, bundle = {} }) {
        if (path !== '/index.html') return page;
        const { fileName } = chunkOf(script, bundle);
        const early = firstScreen.flatMap((module) => withImports(chunkOf(module, bundle), bundle));
        const links = [...new Set(early)].map(
          (file) => `<link rel="modulepreload" crossorigin href="/${file}">`,
        );
        const tags = [`<script type="module" crossorigin src="/${fileName}"></script>`, ...links];
        return page.replace('<script type="module"', `${tags.join('\n    ')}\n    $&`);
      },
    },
  };
}

function chunkOf(module: string, bundle: OutputBundle): OutputChunk {
  for (const file of Object.values(bundle)) {
    if (file.type === 'chunk' && file.moduleIds.some((id) => id.endsWith(`/${module}`)))
      return file;
  }
  throw new Error(`${module} is in no file of the page.`);
}

function withImports(chunk: OutputChunk, bundle: OutputBundle): string[] {
  const imports = chunk.imports
    .map((name) => bundle[name])
    .filter((file) => file?.type === 'chunk');
  return [chunk.fileName, ...imports.flatMap((file) => withImports(file, bundle))];
}
