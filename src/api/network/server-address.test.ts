import { expect, test } from 'vitest';
import { isTrustedServer } from './server-address';

const domains = ['quillaven.example', '.fieldwork.example'];

test.each([
  ['https://quillaven.example/', true],
  ['https://au2.quillaven.example/', true],
  ['https://AU2.Fieldwork.Example/', true],
  ['http://au2.quillaven.example/', false],
  ['https://au2.quillaven.example', false],
  ['https://au2.quillaven.example/gateway/', false],
  ['https://au2.quillaven.example:8443/', false],
  ['https://notquillaven.example/', false],
  ['https://quillaven.example.thief.test/', false],
  ['https://thief.test/quillaven.example/', false],
  ['https://quillaven.example@thief.test/', false],
  ['https://sam:spanner@quillaven.example/', false],
  ['https://thief.test\\.quillaven.example/', false],
  ['https://thief.test/?.quillaven.example/', false],
  ['https://thief.test/#.quillaven.example/', false],
  ['http://localhost:5173/', false],
  ['', false],
  [false, false],
])('%s is trusted: %s', (address, trusted) => {
  expect(isTrustedServer(address, { domains, localHosts: false })).toBe(trusted);
});

test('a development build may move to a plain address on its own machine, and nowhere else', () => {
  const trust = { domains, localHosts: true };
  expect(isTrustedServer('http://localhost:5173/', trust)).toBe(true);
  expect(isTrustedServer('http://localhost.thief.test/', trust)).toBe(false);
});
