/*
 * Draws a small picture, opens it as a document and waits until the browser has loaded it, while a
 * spy watches for new windows.
 */
import { expect, test, vi } from 'vitest';
import { openPopups } from '../../page-kit';
import { openDocument } from './open-document';

test('a picture is shown in the app: no browser opens a window for what was fetched first', async () => {
  const open = vi.spyOn(window, 'open');
  const canvas = new OffscreenCanvas(8, 8);
  canvas.getContext('2d');
  // The capital ending checks that the case of a file name doesn't matter.
  await openDocument(new File([await canvas.convertToBlob()], 'plan.PNG'), 'Plan');
  const picture = (): HTMLImageElement | null => document.querySelector('.photo-browser img');
  await expect.poll(() => picture()?.naturalWidth).toBe(8);
  openPopups()[0]?.close();
  expect(open).not.toHaveBeenCalled();
});
