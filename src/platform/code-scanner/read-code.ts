import type { BarcodeDetector } from 'barcode-detector/ponyfill';

type Reader = Pick<BarcodeDetector, 'detect'>;

/** The browser's own reader of codes. Some browsers have one that knows no kind of code. */
interface OwnReader {
  new (): Reader;
  getSupportedFormats(): Promise<string[]>;
}

const PAUSE = 80;

export async function codeReader(): Promise<Reader> {
  const { BarcodeDetector: Own } = window as { BarcodeDetector?: OwnReader };
  if (Own && (await Own.getSupportedFormats()).length > 0) return new Own();
  try {
    const [{ BarcodeDetector, prepareZXingModule }, { default: engine }] = await Promise.all([
      import('barcode-detector/ponyfill'),
      import('zxing-wasm/reader/zxing_reader.wasm?url'),
    ]);
    await prepareZXingModule({ overrides: { locateFile: () => engine }, fireImmediately: true });
    return new BarcodeDetector();
  } catch (cause) {
    const text = 'The scanner couldn’t be loaded. Check your connection and try again.';
    throw new Error(text, { cause });
  }
}

/**
 * The text of the first code in a video, unless it is left before. Simple bar codes can't tell when
 * they have been misread, so two pictures in a row have to say the same.
 */
export async function firstCode(
  reader: Reader,
  video: HTMLVideoElement,
  left: AbortSignal,
): Promise<string | undefined> {
  let before: string | undefined;
  while (!left.aborted) {
    // Without a picture, as while the camera starts, it fails.
    const [code] = await reader.detect(video).catch(() => []);
    const text = code?.rawValue;
    if (text && text === before) return text;
    before = text;
    await new Promise((resolve) => setTimeout(resolve, PAUSE));
  }
  return undefined;
}
