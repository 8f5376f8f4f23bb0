/** `npm run bench`: prints what people wait for, each beside a floor measured in the same run. */
import { fileURLToPath } from 'node:url';
import { installChromium, installPackages } from './install.mjs';
import { run } from './run.mjs';

process.chdir(fileURLToPath(new URL('..', import.meta.url)));

installPackages();
installChromium();
run('The bench', 'npx vitest run --config bench/vitest.config.ts');
