import type { AssetColumn, Choice } from '../../../api/network/catalogue/assets';
import { dateFormat, timeFormat } from '../../../core/dates';
import { customDatePlugin } from '../../../core/device-kind';
import { registerMarkupHelpers } from '../../../shell/template-helpers';
import { columnTypes, momentText } from '../column-values';
import tAssetColumnInput from './tAssetColumnInput.hbs';

export interface EditedColumn extends AssetColumn {
  value?: unknown;
  enums?: readonly Choice[];
}

interface Input {
  type: string;
  shown?: string;
  step?: true;
  canScan?: true;
  /** What the phone's own picker is to offer. */
  picker?: 'date' | 'time';
}

const { TYPE_CHAR, TYPE_DATE, TYPE_INT, TYPE_DOUBLE, TYPE_DROPDOWN, TYPE_TIME, TYPE_BARCODE } =
  columnTypes;

const inputs: Record<string, (value: unknown) => Input> = {
  [TYPE_CHAR]: () => ({ type: 'text' }),
  [TYPE_DATE]: (value) => moment(value, 'date', 'Y-m-d', dateFormat()),
  [TYPE_INT]: () => ({ type: 'number', step: true }),
  [TYPE_DOUBLE]: () => ({ type: 'decimal' }),
  [TYPE_TIME]: (value) => moment(value, 'time', 'H:i', timeFormat()),
  [TYPE_BARCODE]: () => ({ type: 'text', canScan: true }),
};

/** Browsers take dates and times in one way only; the phone's own pickers write them for people. */
function moment(value: unknown, type: 'date' | 'time', format: string, phoneFormat: string): Input {
  return customDatePlugin
    ? { type: 'text', shown: momentText(phoneFormat, value), picker: type }
    : { type, shown: momentText(format, value) };
}

/** The input of a type's own column; nothing for a kind that people don't edit. */
export function assetDetailField(column: EditedColumn, position: number = 0): string {
  const stored = String(column.value ?? '');
  const about = { id: `asset-column-${position}`, name: `details[${column.column}]`, stored };
  if (column.type === TYPE_DROPDOWN) {
    const options = optionsOf(column.enums ?? [], stored);
    return tAssetColumnInput({ ...about, isChoice: true, options });
  }
  const input = inputs[column.type]?.(column.value);
  return input ? tAssetColumnInput({ ...about, shown: stored, ...input }) : '';
}

/** A stored value that isn't offered any more stays a choice. */
function optionsOf(choices: readonly Choice[], stored: string): object[] {
  const values = choices.map(({ value }) => String(value));
  if (stored !== '' && !values.includes(stored)) values.push(stored);
  const chosen = values.indexOf(stored);
  return values.map((value, index) => ({ value, isChosen: index === chosen }));
}

registerMarkupHelpers({ assetDetailField });
