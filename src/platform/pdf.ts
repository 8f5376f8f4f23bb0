import type { PDFPageProxy } from 'pdfjs-dist';
// The builds beside these two are for browsers of the last few months.
import Renderer from 'pdfjs-dist/legacy/build/pdf.worker.min.mjs?worker';
import jbig2 from 'pdfjs-dist/wasm/jbig2.wasm?url';
import openjpeg from 'pdfjs-dist/wasm/openjpeg.wasm?url';

/** A PDF as pictures of its pages. */
export interface Pdf {
  readonly pageCount: number;
  /** Counted from 1. */
  page(number: number): Promise<PdfPage>;
  close(): void;
}

/** Sizes are in points, of which 72 make an inch. */
interface PdfPage {
  readonly width: number;
  readonly height: number;
  /** At a scale of 1 a point is a pixel. */
  draw(scale: number): Promise<HTMLCanvasElement>;
}

/** Rejects with the renderer's words when the file is no PDF, or is locked. */
export async function openPdf(file: Blob): Promise<Pdf> {
  const { getDocument, PDFWorker } = await import('pdfjs-dist/legacy/build/pdf.mjs');
  const renderer = new Renderer();
  try {
    const document = await getDocument({
      data: await file.arrayBuffer(),
      worker: PDFWorker.create({ port: renderer }),
      isEvalSupported: false,
      BinaryDataFactory: ScanDecoders,
    }).promise;
    return {
      pageCount: document.numPages,
      page: async (number) => pageOf(await document.getPage(number)),
      close: () => renderer.terminate(),
    };
  } catch (error) {
    renderer.terminate();
    throw error;
  }
}

function pageOf(page: PDFPageProxy): PdfPage {
  const { width, height } = page.getViewport({ scale: 1 });
  return {
    width,
    height,
    async draw(scale) {
      const viewport = page.getViewport({ scale });
      const canvas = document.createElement('canvas');
      canvas.width = viewport.width;
      canvas.height = viewport.height;
      await page.render({ canvas, viewport }).promise;
      return canvas;
    },
  };
}

/** Brings what the renderer needs for pages that come from a scanner. */
class ScanDecoders {
  static readonly addresses: Record<string, string> = {
    'jbig2.wasm': jbig2,
    'openjpeg.wasm': openjpeg,
  };

  async fetch({ filename }: { filename: string }): Promise<Uint8Array> {
    const address = ScanDecoders.addresses[filename];
    if (!address) throw new Error(`The app has no ${filename}.`);
    return new Uint8Array(await (await fetch(address)).arrayBuffer());
  }
}
