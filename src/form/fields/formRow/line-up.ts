/**
 * Each row of a table is laid out by itself, so that a long table costs no more than the rows in
 * sight. What keeps their cells in line is the table's own list of columns.
 */

const HIDDEN = 'object-hidden';

/** Leaves out the columns that nobody sees. One that is hidden counts as soon as a row shows its cell. */
function lineUp(table: HTMLElement): void {
  const columns: string[] = [];
  for (const head of table.querySelectorAll<HTMLElement>('th[col-count]')) {
    const place = head.getAttribute('col-count');
    const isHidden = head.classList.contains(HIDDEN);
    const shownCell = `td[col-count="${place}"]:not(.${HIDDEN})`;
    const isNeeded = isHidden && table.querySelector(shownCell) !== null;
    head.style.display = isNeeded ? 'block' : '';
    if (isHidden && !isNeeded) continue;
    const width = head.style.width.replace('%', 'fr');
    columns.push(`[column-${place}] minmax(7.5rem, ${width || '1fr'})`);
  }
  if (table.querySelector('th:not([col-count])')) columns.push('[tools] var(--tap)');
  table.style.setProperty('--columns', columns.join(' '));
  table.style.setProperty('--column-count', String(columns.length));
}

/** The tables of a piece of the form, or the one around it. */
export function lineUpTables(inside: Element): void {
  const around = inside.closest<HTMLElement>('.lined-up');
  for (const table of around ? [around] : inside.querySelectorAll<HTMLElement>('.lined-up')) {
    lineUp(table);
  }
}
