/*
 * Checks how a printed code becomes an asset's id, and that a scan is dropped when its page is
 * gone before the scanner has loaded.
 */
import { expect, test, vi } from 'vitest';
import { myNS } from '../namespace';
import { pages } from '../page-kit';
import { codeScanner } from '../platform/code-scanner/code-scanner';
import { asset, assetIDIn } from './asset';

// An address of the own server without an id gives the number 0. A foreign host is not stripped,
// so it stays in front of the id.
test.each([
  ['12345', '12345'],
  ['https://app.quillaven.example/asset/qrcode/12345', '12345'],
  ['http://app.quillaven.example/asset/edit/77', '77'],
  ['https://app.quillaven.example/asset/qrcode/?foo=1&id=a%20b', 'a b'],
  ['https://app.quillaven.example/asset/qrcode/?foo=1', 0],
  ['https://other.example/asset/qrcode/12', 'other.example12'],
])('the code "%s" names the asset "%s"', (code, id) => {
  myNS.config = { ...myNS.config, server: 'https://app.quillaven.example/' };
  expect(assetIDIn(code)).toBe(id);
});

test('the scanner stays closed when people have left the page while it was loading', async () => {
  const scan = vi.spyOn(codeScanner, 'scan').mockResolvedValue('12345');
  pages.open('register', '<div class="page"></div>');
  void asset.scanAssetPromise();
  pages.open('jobs', '<div class="page"></div>');
  // This one has to wait for the same part.
  expect(await asset.scanAssetPromise()).toBe('12345');
  // Two calls but one scan: the first call belonged to the page that was left.
  expect(scan).toHaveBeenCalledOnce();
});
