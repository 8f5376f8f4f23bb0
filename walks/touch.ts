import type { Page } from 'playwright';

export type Point = [x: number, y: number];

/** Real fingers on the glass: each step has the places of all that are down. */
export async function touch(page: Page, ...steps: Point[][]): Promise<void> {
  const session = await page.context().newCDPSession(page);
  const send = (type: 'touchStart' | 'touchMove' | 'touchEnd', points: Point[]): Promise<unknown> =>
    session.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: points.map(([x, y], id) => ({ x, y, id })),
    });
  for (const [step, points] of steps.entries()) {
    await send(step === 0 ? 'touchStart' : 'touchMove', points);
  }
  await send('touchEnd', []);
  await session.detach();
}
