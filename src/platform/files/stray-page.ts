import { extensionOf } from './content-type';

/** Files that may hold markup themselves, some office documents among them; without an ending, any may. */
const mayHoldMarkup = new Set(['', 'htm', 'html', 'xhtml', 'xml', 'svg', 'doc', 'xls']);

/**
 * Whether a web page has come in the place of a file: a Wi-Fi's log-in, or the excuse of a busy server.
 * Some servers call every file a page, so its first bytes have to say so too.
 */
export function isStrayPage(name: string, type: string | null, start: Uint8Array): boolean {
  if (mayHoldMarkup.has(extensionOf(name))) return false;
  const text = new TextDecoder().decode(start.subarray(0, 200)).trimStart();
  return /^<(!doctype html|html)/i.test(text) || (/html/.test(type ?? '') && text.startsWith('<'));
}
