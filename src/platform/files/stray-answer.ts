import { extensionOf } from './content-type';

/** Files that may be pages themselves, some office documents among them; without an ending, any may. */
const mayBePage = new Set(['', 'htm', 'html', 'xhtml', 'xml', 'doc', 'xls']);

/**
 * Whether something else has come in the place of a file: the page of a Wi-Fi's log-in or of a busy
 * server, or the record with which a command is refused. Some servers call every file a page, so its
 * first bytes have to say so too.
 */
export function isStrayAnswer(name: string, type: string | null, start: Uint8Array): boolean {
  const extension = extensionOf(name);
  if (mayBePage.has(extension)) return false;
  const text = new TextDecoder().decode(start.subarray(0, 200)).trimStart();
  // A drawing is markup too, but no page.
  const strayStart = extension === 'svg' ? /^[{[]/ : /^[<{[]/;
  const isCalledSo = /html|json/.test(type ?? '') && strayStart.test(text);
  return isCalledSo || /^<(!doctype html|html)/i.test(text);
}
