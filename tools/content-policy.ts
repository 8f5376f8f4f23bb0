import type { Plugin } from 'vite';
import { scriptAddresses } from '../src/script-addresses.ts';

/** Writes the hosts of other services' scripts into the page's content policy. */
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
      handler: (page) => page.replace('%SCRIPT_HOSTS%', hosts),
    },
  };
}
