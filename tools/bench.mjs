/** `npm run bench`: prints what people wait for, each beside a floor measured in the same run. */
import { installChromium, installPackages } from './install.mjs';
import { run } from './run.mjs';

process.chdir(new URL('..', import.meta.url).pathname);

installPackages();
installChromium();
run('The bench', 'npx', ['vitest', 'run', '--config', 'bench/vitest.config.ts']);
