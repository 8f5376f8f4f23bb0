/*
 * Runs on the real history of the test page. The second test builds on the first, which starts the
 * life cycle and leaves one entry above the start.
 */
import { expect, test, vi } from 'vitest';
import { exitApp, startLifeCycle } from './life-cycle';

test('a page that starts is ready, and each back press is an event that stays on the page', async () => {
  const happened: string[] = [];
  for (const type of ['deviceready', 'backbutton']) {
    document.addEventListener(type, () => happened.push(type));
  }
  startLifeCycle();
  expect(happened).toEqual(['deviceready']);

  location.hash = '#section';
  history.back();
  await vi.waitFor(() => expect(happened).toEqual(['deviceready', 'backbutton']));
  // Both presses reach the start, where a new entry is put on top each time.
  for (const presses of [2, 3]) {
    history.back();
    await vi.waitFor(() => expect(happened).toHaveLength(1 + presses));
  }
});

test('a window that a page may not close is left by the next back press, unless people go on', async () => {
  // Really going back would leave the test page.
  const goes = vi.spyOn(history, 'go').mockImplementation(() => {});
  document.addEventListener('backbutton', exitApp, { once: true });
  history.back();
  await vi.waitFor(() => expect(goes).toHaveBeenCalledExactlyOnceWith(-1));
  expect(history.state).toEqual({ below: 0, byTap: false });
  document.body.click();
  // The tap adds entries 1 to 5 above the start, so leaving takes five steps back.
  expect(history.state).toEqual({ below: 5, byTap: true });

  // From there on the start lies further below, and what came before the page beneath that.
  exitApp();
  expect(goes).toHaveBeenLastCalledWith(-5);
});
