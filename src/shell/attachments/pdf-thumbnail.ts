import rendererAddress from 'pdfjs-dist/build/pdf.worker.min.mjs?url';

const SCALE = 0.75;

/** A picture of a PDF's first page, as the address of a PNG. Rejects with the renderer's words. */
export async function pdfThumbnail(file: Blob): Promise<string> {
  const { getDocument, GlobalWorkerOptions } = await import('pdfjs-dist');
  GlobalWorkerOptions.workerSrc = rendererAddress;
  const reading = getDocument({ data: await file.arrayBuffer() });
  try {
    const page = await (await reading.promise).getPage(1);
    const viewport = page.getViewport({ scale: SCALE });
    const canvas = document.createElement('canvas');
    canvas.width = viewport.width;
    canvas.height = viewport.height;
    await page.render({ canvas, viewport }).promise;
    return canvas.toDataURL('image/png');
  } finally {
    void reading.destroy();
  }
}
