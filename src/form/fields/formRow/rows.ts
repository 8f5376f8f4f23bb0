/** Template helpers for the inside of a table of rows. */
import { encoded } from '../../../shell/template-helpers';
import { hidesColumn } from '../../answers/flags';
import { openForm } from '../../open-form';
import tFormRowEntry from '../../page/tFormRowEntry.hbs';
import tFormRowHeader from '../../page/tFormRowHeader.hbs';
import { type FormElement, type Listed, listed, type Settings } from '../../types';
import { entriesOf } from '../repeating';

interface TableSettings extends Settings {
  /** Off when widths by column number stand in `cols`. */
  autoCol?: unknown;
  /**
   * Looked up by column number. A width that is missing or empty gives way to an equal share.
   */
  cols?: Listed<string>;
}

interface Child extends FormElement {
  /**
   * Set by numberColumns just before a row is drawn.
   */
  colCount?: number;
}

export function formRowHeaders({ content, children }: FormElement<TableSettings>): string {
  const columns = listed(children);
  // The strings "false" and "0" and the number 0 are all written back as a real false, so one
  // comparison is enough below. An undefined setting stays as it is and means equal shares.
  if (content.autoCol === false || ['false', '0'].includes(String(content.autoCol))) {
    content.autoCol = false;
  }
  // Four columns get 25% each. The lower bound of 1 keeps a table without columns from dividing by
  // zero.
  const share = `${100 / Math.max(columns.length, 1)}%`;
  const widths = content.autoCol === false ? (content.cols as Record<number, string>) : undefined;
  return tFormRowHeader(
    columns.map(({ id, content: { question, visible } }, colCount) => ({
      id,
      colCount,
      title: question ?? '',
      width: widths?.[colCount] || share,
      class: hidesColumn(visible) ? 'object-hidden' : '',
    })),
  );
}

/** Cells name the column in which they stand. */
export function numberColumns(children: FormElement['children']): void {
  // Writes the numbers, from 0, into the children themselves and not into copies, so drawing again
  // simply sets them anew.
  for (const [colCount, child] of listed(children).entries()) (child as Child).colCount = colCount;
}

/**
 * Draws one row for each entry in the stored answer, with its key in `rc`. Without an answer there
 * are no rows, and without a repeat index the instance "0" is meant.
 */
export function formRowEntry({ id, content, children, repeatedCount = '0' }: FormElement): string {
  const answer = openForm.storeData?.[id]?.[repeatedCount];
  if (!answer) return '';
  numberColumns(children);
  return Object.keys(entriesOf(answer))
    .map(
      (key) =>
        `<tr rc="${encoded(key)}">${tFormRowEntry({ content, children, id, repeatedCount: key })}</tr>`,
    )
    .join('');
}
