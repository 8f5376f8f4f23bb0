/** `npm start`: builds the page and serves it with the sample company behind it. */
import { fileURLToPath } from 'node:url';
import { installPackages } from './install.mjs';

process.chdir(fileURLToPath(new URL('..', import.meta.url)));
if (process.argv.includes('--large')) process.env.SAMPLE_COMPANY = 'large';

installPackages();

const { build, preview } = await import('vite');
await build({ logLevel: 'warn' });
const server = await preview();

console.log(`
The app:  ${server.resolvedUrls?.local[0]}

Sign in   company   copperline
          username  sam
          password  spanner

Press Ctrl+C to stop.`);
