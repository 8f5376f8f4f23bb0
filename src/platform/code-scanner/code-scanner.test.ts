/*
 * Scans codes with a canvas in place of the phone's camera: `camera` paints a written bar code, or
 * a blank sheet, and has `getUserMedia` resolve to the canvas's stream. The tests start
 * `codeScanner.scan()`, leave it through a `backbutton` event or let it read, and then check the
 * result, that the dialog is gone and that the stream's tracks have ended. Each painted canvas
 * puts the end of its timer into `ended`, which is worked off after every test.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { prepareZXingModule, writeBarcode } from 'zxing-wasm/writer';
import engine from 'zxing-wasm/writer/zxing_writer.wasm?url';
import { codeScanner } from './code-scanner';

prepareZXingModule({ overrides: { locateFile: () => engine } });

/** A camera that is held over a printed code, or over nothing. */
async function camera(text = '', format: 'QRCode' | 'EAN13' = 'QRCode'): Promise<MediaStream> {
  const canvas = document.createElement('canvas');
  Object.assign(canvas, { width: 640, height: 480 });
  const paper = canvas.getContext('2d') as CanvasRenderingContext2D;
  const { image } = text ? await writeBarcode(text, { format, scale: 4 }) : { image: null };
  const code = image && (await createImageBitmap(image));
  const paint = (): void => {
    paper.fillStyle = '#fff';
    paper.fillRect(0, 0, 640, 480);
    if (code) paper.drawImage(code, 150, 100);
  };
  paint();
  // A captured canvas gives a new frame only when it is painted, so without this the video would
  // get no further pictures.
  const painting = setInterval(paint, 30);
  const stream = canvas.captureStream();
  vi.spyOn(navigator.mediaDevices, 'getUserMedia').mockResolvedValue(stream);
  ended.push(() => clearInterval(painting));
  return stream;
}

const ended: (() => void)[] = [];
const view = (): HTMLDialogElement | null => document.querySelector('.code-scanner');
const isLive = (stream: MediaStream): boolean =>
  stream.getTracks().some(({ readyState }) => readyState === 'live');

afterEach(() => {
  vi.restoreAllMocks();
  // `splice(0)` empties the list as it hands it over, so no timer is ended again after the next
  // test.
  for (const end of ended.splice(0)) end();
});

test.each([
  ['MTR-0042 ä', 'QRCode'],
  ['4006381333931', 'EAN13'],
] as const)('reads %s from a %s, and lets go of the camera', async (text, format) => {
  const stream = await camera(text, format);
  expect(await codeScanner.scan()).toBe(text);
  expect([view(), isLive(stream)]).toEqual([null, false]);
});

test('gives nothing when somebody leaves, even before the camera has started', async () => {
  // With nothing to read, `firstCode` would look for ever; only the closing dialog ends the scan.
  const stream = await camera();
  const scan = codeScanner.scan();
  await expect.poll(view).not.toBeNull();
  document.dispatchEvent(new Event('backbutton'));
  expect(await scan).toBeUndefined();
  expect([view(), isLive(stream)]).toEqual([null, false]);
});

test.each([
  ['NotAllowedError', 'may not use the camera'],
  ['NotFoundError', 'no camera'],
  ['AbortError', 'can’t be used now'],
])('says why there is no camera: %s', async (name, words) => {
  vi.spyOn(navigator.mediaDevices, 'getUserMedia').mockRejectedValue(new DOMException('', name));
  await expect(codeScanner.scan()).rejects.toThrow(words);
  expect(view()).toBeNull();
});

test('who leaves while the camera is on its way can scan again at once', async () => {
  const stream = await camera();
  const { promise: late, resolve: start } = Promise.withResolvers<MediaStream>();
  // This single answer goes before the lasting one that `camera` has set, so the first scan waits
  // although its stream exists.
  vi.mocked(navigator.mediaDevices.getUserMedia).mockReturnValueOnce(late);
  const first = codeScanner.scan();
  document.dispatchEvent(new Event('backbutton'));
  expect(await first).toBeUndefined();
  // The scan is over by now, so the stream has to be ended on its arrival.
  start(stream);
  await expect.poll(() => isLive(stream)).toBe(false);

  await camera('MTR-0042');
  expect(await codeScanner.scan()).toBe('MTR-0042');
});

test('two taps on "Flip camera" leave no camera on', async () => {
  const streams = [await camera(), await camera(), await camera()] as const;
  vi.spyOn(MediaStreamTrack.prototype, 'getSettings').mockReturnValue({ facingMode: 'user' });
  const { getUserMedia } = navigator.mediaDevices;
  // One more than needed: a second flip that got through would take the third stream, and `opened`
  // would be 3.
  for (const stream of streams) vi.mocked(getUserMedia).mockResolvedValueOnce(stream);
  const scan = codeScanner.scan();
  const flip = () => view()?.querySelector<HTMLButtonElement>('[name=flip]');
  await expect.poll(() => flip()?.disabled).toBe(false);
  flip()?.click();
  // The first click has disabled the button at once, and a disabled button ignores `click()`.
  flip()?.click();
  await expect.poll(() => flip()?.disabled).toBe(false);
  document.dispatchEvent(new Event('backbutton'));
  await scan;
  const opened = vi.mocked(getUserMedia).mock.calls.length;
  expect([opened, ...streams.slice(0, opened).map(isLive)]).toEqual([2, false, false]);
});
