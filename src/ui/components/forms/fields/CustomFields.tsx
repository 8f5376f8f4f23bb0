/*
 * Edits a list of detail rows, each with a type, a value and an optional extra such as an area
 * code. At mount the stored rows are joined with the company's fields that they lack, and each row
 * is wrapped with a key. Adding, changing and deleting all replace the list of entries, and an
 * effect then reports the bare rows to the caller. The keys stay inside this component.
 */
import Add from '@mui/icons-material/Add';
import LabelOutlined from '@mui/icons-material/LabelOutlined';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import type { SxProps, Theme } from '@mui/material/styles';
import { type ReactElement, useContext, useEffect, useState } from 'react';
import type { DetailRow, DetailRows } from '../../../adapters/types';
import { dateOf } from '../../../helpers/dates';
import { types } from '../../../helpers/detail-rows';
import { FlatCard } from '../../cards/FlatCard';
import { CompanyProfileContext } from '../../providers/CompanyProfileProvider';
import { joinSx } from '../../sx';
import { SubHeading } from '../elements/SubHeading';
import { CustomField } from './custom/CustomField';
import { CustomFieldContainer } from './custom/CustomFieldContainer';
import { useCustomVariables } from './custom/useCustomVariables';

export { dataTypes, types } from '../../../helpers/detail-rows';
export { CustomField, CustomFieldContainer, useCustomVariables };

interface CustomFieldsProps {
  /** The editor begins with it; later changes aren't taken in. */
  initialValue?: DetailRows | null;
  /** Given all rows, at first and after each change. */
  onChange?(rows: DetailRow[]): void;
  /** Whose company fields are offered. */
  customVariableType?: string;
  /**
   * Also affects the frame: an untitled editor has no card until it holds a row.
   */
  showTitle?: boolean;
  showDeleteOnHover?: boolean;
  /** Stands in a card of its own. */
  container?: boolean;
  sx?: SxProps<Theme>;
}

/** What a new contact usually has. */
export const defaultCustomFields = ({ areaCode = '+61' } = {}): DetailRow[] => [
  { type: 'Email', value: '', extra: '', datatype: 'Text' },
  { type: 'Mobile', value: '', extra: areaCode, datatype: 'Text' },
];

/** A row keeps its key while others come and go, and with it the cursor. */
interface Entry {
  key: string;
  row: DetailRow;
}

/**
 * The key is made up here because a row just added has no id, and two rows may have the same type.
 */
const entryOf = (row: DetailRow): Entry => ({ key: crypto.randomUUID(), row });

/** The server has dates in unix seconds; the calendar takes 2023-08-18. */
function readable(row: DetailRow): DetailRow {
  const text = String(row.value ?? '').trim();
  // The test for empty text matters because Number('') is 0, which would show an empty date as a
  // day in 1970. A text such as "2023-08-18" isn't a number, and stays as it is.
  const isSeconds = row.datatype === 'Date' && text !== '' && !Number.isNaN(Number(text));
  const value = isSeconds ? dateOf(text).format('YYYY-MM-DD') : row.value;
  return { ...row, value };
}

/** Phone numbers, addresses and the company's own fields of a contact or location. */
export default function CustomFields({
  initialValue,
  onChange,
  customVariableType = 'client',
  showTitle = true,
  showDeleteOnHover = false,
  container = true,
  sx,
}: CustomFieldsProps): ReactElement {
  const { getAreaCode } = useContext(CompanyProfileContext);
  const { customFieldValues } = useCustomVariables(customVariableType);
  // Computed once, at mount. The company's fields must therefore be known by then; those that
  // arrive later aren't added.
  const [entries, setEntries] = useState(() => {
    // Object.values takes a list as well as an object that holds rows under keys; null or nothing
    // gives no rows.
    const own = Object.values(initialValue ?? []);
    // Rows are compared by type alone, so a stored "Gate code" keeps the company's empty "Gate
    // code" from being added.
    const missing = customFieldValues.filter(({ type }) => !own.some((row) => row.type === type));
    return [...missing, ...own.map(readable)].map(entryOf);
  });
  // Also runs after mounting, so the caller learns of the added company fields and converted dates
  // before anybody edits. It depends on the entries alone: a new onChange function doesn't cause a
  // report by itself.
  useEffect(() => {
    onChange?.(entries.map(({ row }) => row));
  }, [entries]);

  const add = (): void => {
    const isFree = ({ label }: { label: string }): boolean =>
      !entries.some(({ row }) => row.type === label);
    // The first standard detail that no row has yet, in the order of the list. Once all are taken
    // it is "Mobile" again, since people may have several numbers.
    const kind = types.find(isFree) ?? types.find(({ label }) => label === 'Mobile');
    const { label: type, defaultExtra = '' } = kind ?? { label: 'Mobile' };
    // The marker stands for the company's area code, which is looked up at the click; with "+64"
    // in the profile, a new "Mobile" row starts with that.
    const extra = defaultExtra === ':getAreaCode' ? getAreaCode() : defaultExtra;
    setEntries([...entries, entryOf({ type, value: '', extra, datatype: 'Text' })]);
  };

  // Keeps an empty card off the page. When the first row turns Box into FlatCard, React mounts the
  // contents anew, but the rows survive because they are held out here.
  const Frame = container && (showTitle || entries.length > 0) ? FlatCard : Box;
  return (
    <Frame sx={joinSx({ display: 'flex', flexDirection: 'column', gap: 3 }, sx)}>
      {showTitle && (
        <SubHeading>
          <LabelOutlined /> Custom Fields
        </SubHeading>
      )}
      {entries.map(({ key, row }) => (
        <CustomFieldContainer
          key={key}
          showDeleteOnHover={showDeleteOnHover}
          onDelete={() => setEntries(entries.filter((other) => other.key !== key))}
        >
          <CustomField
            value={row}
            onChange={(changed) =>
              setEntries(
                entries.map((other) => (other.key === key ? { key, row: changed } : other)),
              )
            }
          />
        </CustomFieldContainer>
      ))}
      <Button startIcon={<Add />} onClick={add} sx={{ alignSelf: 'end' }}>
        Add Custom Field
      </Button>
    </Frame>
  );
}
