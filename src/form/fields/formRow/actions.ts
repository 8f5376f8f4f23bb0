/** Rows of a table come and go. Lists of assets use this too, and draw new rows themselves. */
import type { Id } from '../../../core/values';
import { addEntry, removeEntry } from '../../behaviour/repeats/entries';
import { afterAdding, afterRemoving } from '../../behaviour/repeats/follow-up';
import { forget } from '../../binding/exec';
import { containerOf } from '../../instances/containers';
import { openForm } from '../../open-form';
import tFormRowEntry from '../../page/tFormRowEntry.hbs';
import { type FormElement, listed, type RepeatIndex } from '../../types';
import { confirmsDeletion } from '../confirm-deletion';
import { lineUpTables } from './line-up';
import { numberColumns } from './rows';

/** Adds a row to the table that a node belongs to. Gives its key. */
export function repeat(node: Element): string | undefined {
  const { id, repeatedCount } = openForm.getElement(node);
  return addRow(id, repeatedCount);
}

export function addRow(id: Id, repeatIndex: RepeatIndex): string | undefined {
  const table = openForm.formFlat[id];
  if (!table) return undefined;
  // The entry is made before anything is drawn, so the answer grows even when the table isn't on
  // the page. The calculation and the follow-up below then run all the same.
  const key = addEntry(table, repeatIndex);
  const body = containerOf(id, repeatIndex)?.querySelector('.formRow-tbody');
  if (body) {
    const row = rowOf(table, key);
    body.append(row);
    // Appended first: a search upwards from the row, like the one in lineUpTables, finds the table
    // only once the row stands in it.
    openForm.initContainer(row);
  }
  openForm.objects.formCalculate.handle(id, repeatIndex);
  afterAdding(listed(table.children), key);
  return key;
}

/**
 * The children must have their column numbers before the template gets them. The key goes into
 * `rc`, where remove reads it back.
 */
function rowOf({ id, content, children }: FormElement, key: string): HTMLElement {
  numberColumns(children);
  const row = document.createElement('tr');
  row.setAttribute('rc', key);
  row.innerHTML = tFormRowEntry({ id, content, children, repeatedCount: key });
  return row;
}

/** Asks first. */
export async function remove(node: Element): Promise<void> {
  const { id, repeatedCount } = openForm.getElement(node);
  const table = openForm.formFlat[id];
  const row = node.closest('tr');
  const key = row?.getAttribute('rc');
  // Row and key are taken before the question. Without them nobody is asked, and without a yes
  // both page and answer stay as they are.
  if (!table || !row || !key || !(await confirmsDeletion())) return;
  // Kept for lineUpTables, since a row that has been removed has no parent. The columns are worked
  // out after the removal, because this row may have been the last to show a cell of a hidden
  // column.
  const body = row.parentElement;
  forget(row);
  row.remove();
  if (body) lineUpTables(body);
  removeEntry(table, repeatedCount, key);
  afterRemoving(table, repeatedCount, key);
}
