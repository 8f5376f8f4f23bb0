/** `npm start`: builds the page and serves it with the sample company behind it. */
import { installPackages } from './install.mjs';
import { run } from './run.mjs';

process.chdir(new URL('..', import.meta.url).pathname);
if (process.argv.includes('--large')) process.env.SAMPLE_COMPANY = 'large';

installPackages();
run('The build', 'npx', ['vite', 'build', '--logLevel', 'warn']);

const { preview } = await import('vite');
const server = await preview();

console.log(`
The app:  ${server.resolvedUrls?.local[0]}

Sign in   company   copperline
          username  sam
          password  spanner

Press Ctrl+C to stop.`);
