import Renderer from 'pdfjs-dist/build/pdf.worker.min.mjs?worker';

const SCALE = 0.75;

/** A picture of a PDF's first page, as the address of a PNG. Rejects with the renderer's words. */
export async function pdfThumbnail(file: Blob): Promise<string> {
  const { getDocument, PDFWorker } = await import('pdfjs-dist');
  const renderer = new Renderer();
  try {
    const worker = PDFWorker.create({ port: renderer });
    const pdf = await getDocument({
      data: await file.arrayBuffer(),
      worker,
      isEvalSupported: false,
    }).promise;
    const page = await pdf.getPage(1);
    const viewport = page.getViewport({ scale: SCALE });
    const canvas = document.createElement('canvas');
    canvas.width = viewport.width;
    canvas.height = viewport.height;
    await page.render({ canvas, viewport }).promise;
    return canvas.toDataURL('image/png');
  } finally {
    renderer.terminate();
  }
}
