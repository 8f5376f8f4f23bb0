import { extensionOf } from './content-type';

/** Files that may hold such text themselves, some office documents among them; without an ending, any may. */
const mayHoldMarkup = new Set(['', 'htm', 'html', 'xhtml', 'xml', 'svg', 'doc', 'xls']);

/**
 * Whether something else has come in the place of a file: the page of a Wi-Fi's log-in or of a busy
 * server, or the record with which a command is refused. Some servers call every file a page, so its
 * first bytes have to say so too.
 */
export function isStrayAnswer(name: string, type: string | null, start: Uint8Array): boolean {
  if (mayHoldMarkup.has(extensionOf(name))) return false;
  const text = new TextDecoder().decode(start.subarray(0, 200)).trimStart();
  const isCalledSo = /html|json/.test(type ?? '') && /^[<{[]/.test(text);
  return isCalledSo || /^<(!doctype html|html)/i.test(text);
}
