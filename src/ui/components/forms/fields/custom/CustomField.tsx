/*
 * Edits one detail row and leaves the row itself to the parent: each input calls onChange with a
 * copy in which one member differs. A row whose type is a standard label gets a select of types;
 * any other gets a free name and a select of data types. The description found for the row decides
 * on the extra input and on the label and kind of the value input.
 */
import Box from '@mui/material/Box';
import type { SxProps, Theme } from '@mui/material/styles';
import { type ReactElement, useState } from 'react';
import type { DetailRow } from '../../../../adapters/types';
import { dataTypes, detailTypeOf, detailValueOf, types } from '../../../../helpers/detail-rows';
import { joinSx } from '../../../sx';
import { FormField } from '../FormField';

/** What a field is called until it has a name. */
const OTHER = 'Other';

interface CustomFieldProps {
  value: DetailRow;
  /** Given a copy in which one thing has changed. */
  onChange(row: DetailRow): void;
  sx?: SxProps<Theme>;
}

/** One detail: what it is, and its value. */
export function CustomField({ value: row, onChange, sx }: CustomFieldProps): ReactElement {
  /** A name that is being typed. On its way it may read like a standard detail. */
  const [typedName, setTypedName] = useState<string>();
  // While a name is being typed the row counts as free, even if the text matches a label for a
  // moment; otherwise the text input would turn into a select between two keystrokes. Leaving the
  // input clears typedName, and a matching name becomes a standard detail then.
  const isStandard = typedName === undefined && types.some(({ label }) => label === row.type);
  const description = detailTypeOf(row);
  const inputType = description?.valueInputType ?? 'text';

  // The options carry no value of their own, so the label is both what is shown and what is stored
  // in the row.
  const choice = (member: 'type' | 'datatype', labels: readonly string[]): ReactElement => (
    <FormField
      label="Type"
      select
      value={row[member] ?? ''}
      onChange={({ target }) => onChange({ ...row, [member]: target.value })}
      slotProps={{
        select: { native: true },
        inputLabel: { shrink: true },
        htmlInput: { autoComplete: 'off' },
      }}
    >
      {labels.map((label) => (
        <option key={label}>{label}</option>
      ))}
    </FormField>
  );

  const rename = (name: string): void => {
    // The local copy keeps the text input in place, while the parent gets each keystroke at once.
    setTypedName(name);
    onChange({ ...row, type: name });
  };

  const boxes = {
    display: 'flex',
    flexWrap: 'wrap',
    gap: 1,
    flex: 1,
    minWidth: 0,
    '& > *': { flex: '1 1 8rem' },
  };
  // A hidden type is listed only if the row already has it, so that its select can still show it.
  // In the same way an unknown data type adds an empty option, without which the select would seem
  // to have the first data type chosen.
  return (
    <Box sx={joinSx(boxes, sx)}>
      {isStandard ? (
        choice('type', [
          ...types.filter(({ hidden, label }) => !hidden || label === row.type).map(labelOf),
          OTHER,
        ])
      ) : (
        <>
          <FormField
            label="Field Name"
            value={typedName ?? (row.type === OTHER ? 'My Field' : (row.type ?? ''))}
            onChange={({ target }) => rename(target.value)}
            onBlur={() => setTypedName(undefined)}
          />
          {choice('datatype', [
            ...(dataTypes.some(({ label }) => label === row.datatype) ? [] : ['']),
            ...dataTypes.map(labelOf),
          ])}
        </>
      )}
      {description?.hasExtra && (
        <FormField
          label={description.extraLabel}
          value={row.extra || ''}
          onChange={({ target }) => onChange({ ...row, extra: target.value })}
        />
      )}
      <FormField
        label={description?.valueLabel ?? 'value'}
        type={inputType === 'email' ? 'text' : inputType}
        value={detailValueOf(row)}
        onChange={({ target }) => onChange({ ...row, value: target.value })}
        slotProps={{ inputLabel: { shrink: true } }}
      />
    </Box>
  );
}

const labelOf = ({ label }: { label: string }): string => label;
