import type { ReactNode } from 'react';
import { createRoot } from 'react-dom/client';
import { onTestFinished, vi } from 'vitest';
import { Spa } from '../ui/components/spas/Spa';

/** Puts a newer screen on the page in its frame, until the test ends. */
export function showScreen(screen: ReactNode): void {
  const slot = document.createElement('div');
  const drawers = document.createElement('div');
  drawers.id = 'drawer-portal';
  document.body.append(slot, drawers);
  const root = createRoot(slot);
  root.render(<Spa>{screen}</Spa>);
  onTestFinished(() => {
    root.unmount();
    slot.remove();
    drawers.remove();
  });
}

/** What a hook gives to a screen: `current` always holds the latest. */
export async function showHook<Result>(useHook: () => Result): Promise<{ current: Result }> {
  const results: { current?: Result } = {};
  function Screen(): null {
    results.current = useHook();
    return null;
  }
  showScreen(<Screen />);
  await vi.waitUntil(() => 'current' in results);
  return results as { current: Result };
}
