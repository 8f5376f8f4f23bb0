/** The controls of settings pages, each bound to one field of the page's values. */
import FormControl from '@mui/material/FormControl';
import InputLabel from '@mui/material/InputLabel';
import NativeSelect from '@mui/material/NativeSelect';
import OutlinedInput from '@mui/material/OutlinedInput';
import Switch from '@mui/material/Switch';
import ToggleButton from '@mui/material/ToggleButton';
import ToggleButtonGroup from '@mui/material/ToggleButtonGroup';
import { type ReactElement, useId } from 'react';
import { LabelledInput } from '../../ui/components/forms/elements/LabelledInput';
import { SliderWithValue } from '../../ui/components/forms/elements/SliderWithValue';
import type { Fields } from './groups';
import { FlexField } from './layout';
import type { FieldValues } from './useFieldValues';

interface FieldProps {
  label: string;
  name: string;
  /** The page's values, among which the field stands. */
  of: FieldValues<Fields>;
}

export const SwitchField = ({ label, name, of }: FieldProps): ReactElement => (
  <FlexField
    label={label}
    field={
      <Switch
        checked={Boolean(of.value[name])}
        onChange={() => of.handleChange(name, !of.value[name])}
        slotProps={{ input: { 'aria-label': label } }}
      />
    }
  />
);

interface TextFieldProps extends FieldProps {
  /** Lines of text; one without it. */
  rows?: number;
  wide?: boolean;
}

const textOf = ({ name, of }: Pick<FieldProps, 'name' | 'of'>): string =>
  String(of.value[name] ?? '');

export const TextSetting = ({ rows, wide, ...field }: TextFieldProps): ReactElement => (
  <LabelledInput
    label={field.label}
    value={textOf(field)}
    onChange={({ target }) => field.of.handleChange(field.name, target.value)}
    fullWidth={wide || rows !== undefined}
    multiline={rows !== undefined}
    rows={rows}
  />
);

interface PeriodFieldProps {
  /** The fields that hold the number and its unit. */
  number: string;
  unit: string;
  unitLabel: string;
  /** Marked while no unit is set. */
  usualUnit?: string;
  of: FieldValues<Fields>;
}

/** So many days, weeks or months. */
export function PeriodField({
  number,
  unit,
  unitLabel,
  usualUnit,
  of,
}: PeriodFieldProps): ReactElement {
  return (
    <>
      <LabelledInput
        label="Number"
        type="number"
        value={textOf({ name: number, of })}
        onChange={({ target }) => of.handleChange(number, target.value)}
        slotProps={{ input: { min: 0, inputMode: 'numeric' } }}
        sx={{ width: '8em' }}
      />
      <ToggleButtonGroup
        exclusive
        color="primary"
        aria-label={unitLabel}
        sx={{ flexWrap: 'wrap' }}
        value={of.value[unit] || usualUnit}
        // A tap on the chosen one would leave the number without a unit.
        onChange={(_, chosen) => chosen && of.handleChange(unit, chosen)}
      >
        {['Days', 'Weeks', 'Months'].map((period) => (
          <ToggleButton key={period} value={period}>
            {period}
          </ToggleButton>
        ))}
      </ToggleButtonGroup>
    </>
  );
}

export function ChoiceField({
  choices,
  ...field
}: FieldProps & { choices: readonly string[] }): ReactElement {
  const id = useId();
  const stored = textOf(field);
  return (
    <FormControl fullWidth>
      <InputLabel htmlFor={id}>{field.label}</InputLabel>
      <NativeSelect
        id={id}
        input={<OutlinedInput />}
        value={stored}
        onChange={({ target }) => field.of.handleChange(field.name, target.value)}
      >
        {/* What the company has set elsewhere is shown as it is. */}
        {[...new Set([...choices, stored])].map((choice) => (
          <option key={choice}>{choice}</option>
        ))}
      </NativeSelect>
    </FormControl>
  );
}

interface SliderFieldProps extends FieldProps {
  min: number;
  max: number;
  step: number;
}

export const SliderField = ({ label, name, of, ...range }: SliderFieldProps): ReactElement => (
  <SliderWithValue
    value={Number(of.value[name] ?? range.min)}
    onChange={(value) => of.handleChange(name, value)}
    SliderProps={{
      ...range,
      valueLabelDisplay: 'auto',
      'aria-label': label,
      // A drag here neither swipes the drawer nor pulls the page.
      onTouchStart: (event) => event.stopPropagation(),
    }}
  />
);
