import { cdp } from 'vitest/browser';

interface Point {
  x: number;
  y: number;
}

/** Half the width of what a fingertip covers, in pixels. */
const FINGERTIP = 12;

/** A real finger on the glass, at places of the window. */
export async function touchWindow(...way: Point[]): Promise<void> {
  // The test runs in a frame that is shown smaller than it is, on a page that may have scrolled.
  const frame = (window.frameElement as Element).getBoundingClientRect();
  const scale = frame.width / innerWidth;
  const send = (type: string, point?: Point): Promise<unknown> => {
    const radius = scale * FINGERTIP;
    const place = point && { x: frame.x + scale * point.x, y: frame.y + scale * point.y };
    const touchPoints = place ? [{ ...place, radiusX: radius, radiusY: radius }] : [];
    return cdp().send('Input.dispatchTouchEvent', { type, touchPoints } as never);
  };
  // The browser answers before the page has heard of it.
  const lifted = new Promise<void>((resolve) => {
    addEventListener('pointerup', () => setTimeout(resolve), { capture: true, once: true });
  });
  for (const [step, point] of way.entries()) await send(step ? 'touchMove' : 'touchStart', point);
  await send('touchEnd');
  await lifted;
}
