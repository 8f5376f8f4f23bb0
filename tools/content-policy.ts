import { createHash } from 'node:crypto';
import type { Plugin } from 'vite';
import { scriptAddresses } from '../src/script-addresses.ts';

/** Lets the page's content policy in the page's own inline script and, by their hosts, those of other services. */
export function contentPolicy(): Plugin {
  let hosts = '';
  return {
    name: 'content-policy',
    configResolved({ env }) {
      const elsewhere = Object.values(scriptAddresses(env)).filter((address) =>
        URL.canParse(address),
      );
      hosts = elsewhere.map((address) => new URL(address).origin).join(' ');
    },
    transformIndexHtml: {
      order: 'pre',
      handler: (page) => page.replace('%SCRIPT_SOURCES%', `${inlineScripts(page)} ${hosts}`),
    },
  };
}

const inlineScripts = (page: string): string =>
  Array.from(page.matchAll(/<script>(.*?)<\/script>/gs), ([, script = '']) => {
    return `'sha256-${createHash('sha256').update(script).digest('base64')}'`;
  }).join(' ');
