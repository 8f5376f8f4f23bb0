/** Template helpers for the inside of a table of assets; a change draws its body anew. */
import { getTemplate } from '../../../shell/templates';
import { openForm } from '../../open-form';
import { type FormElement, listed } from '../../types';
import { numberColumns } from '../formRow/rows';
import { entriesOf } from '../repeating';

type Table = Pick<FormElement, 'id' | 'content' | 'children' | 'repeatedCount'>;

interface AssetsValue {
  /** Rows that the report prints: 1 or "1". */
  inPdf?: Record<string, unknown>;
}

const answerOf = ({ id, repeatedCount = '0' }: Table) => openForm.storeData?.[id]?.[repeatedCount];

const isOff = (flag: unknown): boolean => String(flag) === '0';

export function formAssetTableHeaders(table: Table): string {
  const answer = answerOf(table);
  const entries = answer ? entriesOf(answer) : {};
  const value = (answer?.value ?? {}) as AssetsValue;
  value.inPdf ??= Object.fromEntries(Object.keys(entries).map((key) => [key, 1]));
  return getTemplate('tFormAssetHeaders')({
    columns: listed(table.children),
    areAllPrinted: !Object.values(value.inPdf).some(isOff),
  });
}

export function formAssetTableBody(table: Table): string {
  const { id, content, children } = table;
  numberColumns(children);
  const answer = answerOf(table);
  const { inPdf } = (answer?.value ?? {}) as AssetsValue;
  const cells = getTemplate('tFormRowEntry');
  return getTemplate('tFormAssetRows')({
    columnCount: listed(children).length + 2,
    rows: Object.keys(answer ? entriesOf(answer) : {}).map((key) => ({
      key,
      isPrinted: !inPdf || String(inPdf[key]) === '1',
      cells: cells({ id, content, children, repeatedCount: key }),
    })),
  });
}
