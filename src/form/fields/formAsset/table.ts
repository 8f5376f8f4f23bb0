/** The inside of a table of assets. A change of its rows draws the body anew. */
import { settleVisible } from '../../answers/flags';
import { entriesAt } from '../../behaviour/repeats/entries';
import { forget } from '../../binding/exec';
import { containerOf } from '../../instances/containers';
import { openForm } from '../../open-form';
import tFormRowEntry from '../../page/tFormRowEntry.hbs';
import { type FormElement, type Instance, listed } from '../../types';
import { numberColumns } from '../formRow/rows';
import { filterRows } from './filter';
import { isPrinted, marksOf, showWhetherAll } from './marks';
import tFormAssetHeaders from './tFormAssetHeaders.hbs';
import tFormAssetRows from './tFormAssetRows.hbs';

/**
 * What drawing needs of an element, and which instance to draw. Without a repeatedCount the
 * drawing functions take '0'.
 */
type Table = Pick<FormElement, 'id' | 'content' | 'children' | 'repeatedCount'>;

/** The instance that a node belongs to, also when a field in one of its rows is nearer. */
export const tableAround = (node: Element): Instance =>
  openForm.getElement(node.closest('.formAsset-container') ?? node);

/**
 * A column that isn't visible still gets a head, marked with a class, so heads and children stay
 * equal in number. The tick for all is set unless some row's mark is 0 or '0'; a table without
 * rows has it set too.
 */
export function formAssetTableHeaders({
  id,
  content,
  children,
  repeatedCount = '0',
}: Table): string {
  const marks = marksOf({ id, repeatedCount });
  const keys = Object.keys(entriesAt(id, repeatedCount));
  // Deleting has to be allowed by an explicit false: a disableDelete that isn't set gives
  // canDelete false.
  return tFormAssetHeaders({
    columns: listed(children).map((column) => ({
      id: column.id,
      title: column.content.question,
      class: settleVisible(column.content) ? '' : 'object-hidden',
    })),
    areAllPrinted: keys.every((key) => String(marks[key]) !== '0'),
    canDelete: content.disableDelete === false,
  });
}

/**
 * Draws a row for each entry, using the entry's key, such as '0_1', as the repeatedCount of its
 * cells. Hidden columns count in columnCount as well.
 */
export function formAssetTableBody({ id, content, children, repeatedCount = '0' }: Table): string {
  numberColumns(children);
  const marks = marksOf({ id, repeatedCount });
  return tFormAssetRows({
    columnCount: listed(children).length + 2,
    rows: Object.keys(entriesAt(id, repeatedCount)).map((key) => ({
      key,
      isPrinted: isPrinted(marks[key]),
      cells: tFormRowEntry({ id, content, children, repeatedCount: key }),
    })),
  });
}

/**
 * Replaces the rows on the page, or does nothing when the instance has no container there. The old
 * nodes are forgotten while they still exist, the new ones are set up once they are in place, and
 * the tick for all and the filter come last so that they meet the new rows.
 */
export function drawBody({ id, repeatedCount }: Instance): void {
  const container = containerOf(id, repeatedCount);
  const body = container?.querySelector<HTMLElement>('.formAsset-tbody');
  const table = openForm.formFlat[id];
  if (!container || !body || !table) return;
  forget(body);
  body.innerHTML = formAssetTableBody({ ...table, repeatedCount });
  openForm.initContainer(body);
  showWhetherAll(container);
  filterRows(container);
}
