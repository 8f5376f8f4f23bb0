/** Settles when the picture can be drawn. Rejects for what is no picture. */
export function loadPicture(url: string): Promise<HTMLImageElement> {
  const picture = new Image();
  picture.crossOrigin = 'anonymous';
  return new Promise((resolve, reject) => {
    picture.addEventListener('load', () => resolve(picture));
    picture.addEventListener('error', reject);
    picture.src = url;
  });
}

export const nextFrame = (): Promise<unknown> =>
  new Promise((resolve) => requestAnimationFrame(resolve));

/** Snapshots read whole layers, which is quick only where the browser knows of it beforehand. */
export const contextOf = (canvas: HTMLCanvasElement): CanvasRenderingContext2D =>
  canvas.getContext('2d', { alpha: true, willReadFrequently: true }) as CanvasRenderingContext2D;

export const clearAll = (context: CanvasRenderingContext2D): void =>
  context.clearRect(0, 0, context.canvas.width, context.canvas.height);

export function drawLine(
  context: CanvasRenderingContext2D,
  x1: number,
  y1: number,
  x2: number,
  y2: number,
): void {
  context.beginPath();
  context.moveTo(x1, y1);
  context.lineTo(x2, y2);
  context.stroke();
}
