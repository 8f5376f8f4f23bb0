/*
 * Checks which type a file is given and whether it goes to a window or a download, with both ways
 * out replaced by spies.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { openFile } from './open-file';

afterEach(() => vi.restoreAllMocks());

test.each([
  ['plan.PDF', 'application/pdf', true],
  ['prices.docx', 'application/vnd.openxmlformats-officedocument.wordprocessingml.document', false],
  ['page.html', 'application/*', false],
])('%s is opened as %s', async (name, type, inWindow) => {
  const saved: string[] = [];
  const addresses = vi.spyOn(URL, 'createObjectURL');
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (this: {
    download: string;
  }) {
    saved.push(this.download);
  });
  // The first window opens; later ones are refused, as by a popup blocker.
  const open = vi.spyOn(window, 'open').mockReturnValueOnce(window).mockReturnValue(null);

  // The blob calls itself a page, but the name decides.
  openFile(new Blob(['x'], { type: 'text/html' }), name);
  expect(addresses.mock.lastCall?.[0]).toMatchObject({ type });
  expect(open.mock.calls.length > 0).toBe(inWindow);
  expect(saved).toEqual(inWindow ? [] : [name]);

  // With the window refused, even the PDF is saved.
  openFile(new Blob(['x']), name);
  expect(saved.at(-1)).toBe(name);
});
