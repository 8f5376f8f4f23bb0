import { openPdf } from '../../platform/pdf';

const SCALE = 0.75;

/** A picture of a PDF's first page, as the address of a PNG. Rejects with the renderer's words. */
export async function pdfThumbnail(file: Blob): Promise<string> {
  const pdf = await openPdf(file);
  try {
    const page = await pdf.page(1);
    return (await page.draw(SCALE)).toDataURL('image/png');
  } finally {
    pdf.close();
  }
}
