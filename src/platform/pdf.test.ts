/*
 * Puts a small PDF through `openPdf` and the printer, then looks at the pixels and at the page as
 * the print call finds it. One scanned image in JPEG 2000 fills both pages, so a drawing gets its
 * colour from the decoded scan. The title carries the job's name only while `window.print` runs,
 * which is why the replaced function takes its notes inside that call.
 */
import { expect, test, vi } from 'vitest';
import { openPdf } from './pdf';
import { printer } from './printer';

/** Eight by eight pixels in one colour, packed as scanners do it. */
const scan = atob(
  '/0//UQAvAAAAAAAIAAAACAAAAAAAAAAAAAAACAAAAAgAAAAAAAAAAAADBwEBBwEBBwEB/1IADAAAAAEBAAQEAAH/XAAEQED/ZAAlAAFDcmVhdGVkIGJ5IE9wZW5KUEVHIHZlcnNpb24gMi41LjD/kAAKAAAAAAA7AAH/k8PnGBFQVK+CPUgAAYSEv8+0MBQAXKJ9tpAAAwkJf9+AYBQAXKJ9tpAAAwkJf//Z',
);

/** Two pages with the scan all over them. */
const pdf = new Blob([
  Uint8Array.from(
    `%PDF-1.5
    1 0 obj <</Type /Catalog /Pages 2 0 R>> endobj
    2 0 obj <</Type /Pages /Kids [3 0 R 4 0 R] /Count 2 /MediaBox [0 0 60 80] /Resources <</XObject <</I 6 0 R>>>>>> endobj
    3 0 obj <</Type /Page /Parent 2 0 R /Contents 5 0 R>> endobj
    4 0 obj <</Type /Page /Parent 2 0 R /Contents 5 0 R>> endobj
    5 0 obj <</Length 25>> stream
60 0 0 80 0 0 cm /I Do   
endstream endobj
    6 0 obj <</Type /XObject /Subtype /Image /Width 8 /Height 8 /Filter /JPXDecode /Length ${scan.length}>> stream
${scan}
endstream endobj
    trailer <</Root 1 0 R>>`,
    (letter) => letter.charCodeAt(0),
  ),
]);

test('shows what came from a scanner', async () => {
  const { pageCount, page, close } = await openPdf(pdf);
  const canvas = await (await page(2)).draw(0.5);
  close();
  // The page measures 60 by 80 points, so a scale of 0.5 gives 30 by 40 pixels, with (15, 20) in
  // the middle.
  expect([pageCount, canvas.width, canvas.height]).toEqual([2, 30, 40]);
  const [red, green, blue] = canvas.getContext('2d')?.getImageData(15, 20, 1, 1).data ?? [];
  expect([red, green, blue]).toEqual([200, 40, 120]);
});

test('prints a sheet for each page, under the name of the file', async () => {
  document.title = 'Quillaven';
  const printed: unknown[] = [];
  vi.spyOn(window, 'print').mockImplementation(() => {
    const sheets = [...document.querySelectorAll<HTMLImageElement>('.print-sheets img')];
    printed.push([document.title, ...sheets.map(({ naturalWidth }) => naturalWidth)]);
  });
  for (const name of ['one.pdf', 'two.pdf']) await printer.print(pdf, name);
  // A sheet is 60 × 2.5 = 150 pixels wide. The second job has two sheets, not four, because `show`
  // removes the earlier ones.
  expect(printed).toEqual([
    ['one.pdf', 150, 150],
    ['two.pdf', 150, 150],
  ]);
  expect(document.title).toBe('Quillaven');
  // `openPdf` rejects before the title or the sheets change, so no third print call follows.
  await expect(printer.print(new Blob(['no']), 'no.pdf')).rejects.toThrow('PDF');
  expect(printed).toHaveLength(2);
});
