import { expect, test, vi } from 'vitest';
import { startLifeCycle } from './life-cycle';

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
  for (const presses of [2, 3]) {
    history.back();
    await vi.waitFor(() => expect(happened).toHaveLength(1 + presses));
  }
});
