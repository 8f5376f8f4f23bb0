/*
 * Drives the stand-alone sketch page the way a developer would: it starts the page, then checks
 * the scale, the layers, a tool and the import of a document.
 */
import { expect, test, vi } from 'vitest';
import { find } from '../page-kit';
import { canvasTest } from './canvas';

test('the classic sketch works by itself, with the whole drawing in sight', () => {
  // The page is built in a load listener, so the event is sent by hand before anything is looked
  // up.
  window.dispatchEvent(new Event('load'));
  const { canvas } = canvasTest;
  // The whole drawing in sight means a scale of about 0.402.
  expect(canvas?.pinchScale).toBeCloseTo(412 / 1024);
  expect(canvasTest.layers?.map(({ title }) => title)).toEqual([
    'background',
    'grid',
    'content',
    'text',
    'legends',
  ]);
  find(document, '[quillaven-tool="stamp"]').click();
  expect(find(document, '#canvas_tools').checkVisibility()).toBe(true);
  expect(canvas?.activeLayer).toBe(canvasTest.content);

  const alert = vi.spyOn(window, 'alert').mockReturnValue();
  find(document, '.canvas-import').click();
  find(document, '[data-from="documents"]').click();
  // This alert comes from the page's own pickDocument, which stands in for a real choice of
  // documents.
  expect(alert.mock.calls).toEqual([['resources']]);
  expect(canvas?.changesMade).toBe(false);
});
