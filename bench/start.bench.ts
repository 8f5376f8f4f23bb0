/*
 * Measures a first visit up to the sign-in form, in time and in compressed size, beside a page of
 * one paragraph. Each measurement loads the page anew in a browser context of its own, so nothing
 * cached helps the next.
 */
import { inject } from 'vitest';
import { commands } from 'vitest/browser';
import { row } from './row';

const app = (): ReturnType<typeof commands.loadPage> =>
  commands.loadPage(inject('pageAddress'), '#sign-in-screen form');

const emptyPage = (): ReturnType<typeof commands.loadPage> =>
  commands.loadPage('data:text/html,<p>Nothing</p>', 'p');

row({
  name: 'Start to the sign-in screen',
  unit: 'ms',
  measure: async () => (await app()).ms,
  floor: { name: 'an empty page', measure: async () => (await emptyPage()).ms },
});

row({
  name: 'Loaded before the sign-in screen, compressed',
  unit: 'kB',
  measure: async () => (await app()).compressedKB,
  floor: { name: 'an empty page', measure: async () => (await emptyPage()).compressedKB },
});
