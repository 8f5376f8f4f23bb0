import { expect, test } from 'vitest';
import { myNS } from '../namespace';
import { assetIDIn } from './asset';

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
