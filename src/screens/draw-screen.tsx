/*
 * Draws React screens into elements of pages that are not React themselves. Each slot keeps one
 * root, which later screens reuse until the page's signal aborts or `clearSlot` is called.
 */
import Button from '@mui/material/Button';
import type { ReactElement } from 'react';
import { flushSync } from 'react-dom';
import { createRoot, type Root } from 'react-dom/client';
import { log_error } from '../api/base/log-error';
import { pageOf, startAtTitle } from '../page-kit';
import { Spa } from '../ui/components/spas/Spa';
import { ErrorBoundary } from './components/ErrorBoundary';
import { AppTheme } from './theme';

/**
 * Weak keys, so a discarded slot isn't kept alive by this map.
 */
const roots = new WeakMap<Element, Root>();
let drawn = 0;

const backToApp = (
  <Button variant="contained" onClick={() => window.indexPage?.open()}>
    Back to App
  </Button>
);

/** Puts a screen into a slot of an older page, in place of the one before. It goes with that page. */
export function drawScreen(slot: Element, screen: ReactElement): void {
  // A new key remounts the boundary, so neither a caught error nor state passes to the next
  // screen.
  drawn += 1;
  const root = roots.get(slot) ?? createRootIn(slot);
  const framed = (
    <Spa>
      <ErrorBoundary key={drawn} recoverButton={backToApp}>
        <AppTheme>{screen}</AppTheme>
      </ErrorBoundary>
    </Spa>
  );
  // Renders at once, so the content exists when `startAtTitle` runs.
  flushSync(() => root.render(framed));
  const page = pageOf(slot)?.element;
  if (page) startAtTitle(page);
}

function createRootIn(slot: Element): Root {
  const root = createRoot(slot, { onCaughtError: log_error });
  roots.set(slot, root);
  pageOf(slot)?.signal.addEventListener('abort', () => clearSlot(slot));
  return root;
}

export function clearSlot(slot: Element): void {
  roots.get(slot)?.unmount();
  // An unmounted root can't render again, so the next screen needs a new one.
  roots.delete(slot);
}
