/*
 * Checks that text gives a known digest, and that a file gives the same one as its text.
 */
import { expect, test } from 'vitest';
import { digest } from './digest';

test('a file read in pieces has the digest of its text', async () => {
  expect(await digest('md5', 'abc')).toBe('900150983cd24fb0d6963f7d28e17f72');
  // Each "é" takes two bytes in UTF-8, so these 10,000,000 bytes are read in three pieces.
  const text = 'é'.repeat(5_000_000);
  expect(await digest('sha256', new Blob([text]))).toBe(await digest('sha256', text));
});
