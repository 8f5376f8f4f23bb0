import { openActionSheet } from './choices';
import { drawnAgain } from './drawn-again';
import { on } from './events';
import { swallowNextClick } from './swallow-click';

/**
 * Rows of class `swipeout` show their actions after a swipe: those of `swipeout-actions-left` to the
 * right, those of `swipeout-actions-right` to the left. The row moves when the swipe is clear and
 * doesn't follow the finger. The next tap anywhere closes it.
 */
const CLEAR_SWIPE = 32;

let openRow: HTMLElement | undefined;

document.addEventListener('pointerdown', (down) => {
  const row = (down.target as Element).closest<HTMLElement>('.swipeout');
  if (openRow && openRow !== row) closeRow();
  if (!row) return;

  const ending = new AbortController();
  const { signal } = ending;
  document.addEventListener(
    'pointermove',
    (move) => {
      const right = move.pageX - down.pageX;
      if (Math.abs(right) < CLEAR_SWIPE || Math.abs(right) < Math.abs(move.pageY - down.pageY)) {
        return;
      }
      ending.abort();
      swallowNextClick();
      swipe(row, right > 0 ? 'left' : 'right');
    },
    { signal },
  );
  for (const type of ['pointerup', 'pointercancel']) {
    document.addEventListener(type, () => ending.abort(), { signal });
  }
});

document.addEventListener('click', () => closeRow());

/** A button in the row stands for the action that has its `data-action` as place, counted from 0. */
on(document, 'click', '.swipeout-act', (_event, button) => {
  const actions = button.closest('.swipeout')?.querySelector('.swipeout-actions-left');
  (actions?.children[Number(button.dataset.action)] as HTMLElement | undefined)?.click();
});

/** The same actions in a sheet, for whoever doesn't swipe. Both sides may offer the same one. */
on(document, 'click', '.swipeout-more', (_event, button) => {
  const row = button.closest('.swipeout');
  const actions = row?.querySelectorAll<HTMLElement>('[class^="swipeout-actions"] > *') ?? [];
  const offered = new Map(
    [...actions]
      .filter(({ style }) => style.display !== 'none')
      .map((action) => [action.textContent?.trim() ?? '', action]),
  );
  openActionSheet(
    Array.from(offered, ([text, action]) => ({
      text,
      danger: action.classList.contains('danger'),
      onTap: () => drawnAgain(action)?.click(),
    })),
    row?.querySelector('.item-title')?.textContent?.trim(),
  );
});

/** Swiping an open row back closes it. */
function swipe(row: HTMLElement, side: 'left' | 'right'): void {
  const openSide = row.dataset.open;
  closeRow();
  const actions = row.querySelector<HTMLElement>(`.swipeout-actions-${side}`);
  if (!actions?.childElementCount || (openSide && openSide !== side)) return;
  row.dataset.open = side;
  row.style.setProperty('--swiped', `${side === 'left' ? '' : '-'}${actions.offsetWidth}px`);
  openRow = row;
}

function closeRow(): void {
  if (openRow) delete openRow.dataset.open;
  openRow = undefined;
}
