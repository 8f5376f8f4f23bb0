import type { Id } from '../core/values';
import { SERVER_ADDRESS } from '../deployment';
import { myNS } from '../namespace';
import { loadPart, toShow } from '../page-kit';

/** Pages of the company server that show an asset. Printed codes lead there, or hold the id alone. */
const PAGES = ['/asset/qrcode/', '/asset/edit/'];

/** The id in an asset's printed code; 0 when it should name one and doesn't. */
export function assetIDIn(code: string): Id {
  const hosts = [SERVER_ADDRESS, myNS.config.server]
    .map((address) => new URL(address, location.href).host)
    // The longer one first: one may begin like the other.
    .sort((a, b) => b.length - a.length);
  let rest = code;
  for (const known of ['http://', 'https://', ...hosts, ...PAGES]) rest = rest.replace(known, '');
  return rest.startsWith('?') ? (new URLSearchParams(rest).get('id') ?? 0) : rest;
}

export const asset = {
  /**
   * Reads the id of an asset from its printed code; an empty text when people leave the scanner. It
   * rejects with the scanner's words.
   */
  async scanAssetPromise(): Promise<Id> {
    const scanner = await toShow(
      loadPart(() => import('../platform/code-scanner/code-scanner')),
    ).catch(() => undefined);
    return assetIDIn((await scanner?.codeScanner.scan()) ?? '');
  },
};
