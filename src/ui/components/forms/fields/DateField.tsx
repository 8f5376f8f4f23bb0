/*
 * Shows a date held as a Dayjs, Date or number in the YYYY-MM-DD text a native date input expects,
 * and hands the chosen day back as a Dayjs, or undefined once the input is emptied.
 */
import dayjs, { type Dayjs } from 'dayjs';
import type { ReactElement } from 'react';
import { FormField, type FormFieldProps } from './FormField';

type DateFieldProps = Omit<FormFieldProps, 'value' | 'onChange'> & {
  value?: Dayjs | Date | number | null;
  onChange(date: Dayjs | undefined): void;
};

/** A day, chosen with the device's own calendar. */
export const DateField = ({ value, onChange, ...field }: DateFieldProps): ReactElement => (
  <FormField
    type="date"
    value={value ? dayjs(value).format('YYYY-MM-DD') : ''}
    onChange={({ target }) => onChange(target.value ? dayjs(target.value) : undefined)}
    slotProps={{ inputLabel: { shrink: true } }}
    {...field}
  />
);
