/*
 * Builds filter operators for columns of days and puts a grid back to its initial state, with or
 * without filters. An operator turns a filter item into a test for a cell, or into null while no
 * day is entered. The reset functions hand the grid its initial state with the filter part
 * replaced. Separately, a filter model can get new date filters, as a new object that leaves the
 * given model unchanged.
 */
import type { ReactElement } from 'react';
import { FormField } from '../components/forms/fields/FormField';
import { dayOf } from './dates';
import type {
  CellParams,
  FilterInputProps,
  FilterItem,
  FilterModel,
  FilterOperator,
  GridApiRef,
  GridState,
} from './types';

const DateInput = ({ item, applyValue }: FilterInputProps): ReactElement => (
  <FormField
    label="Value"
    type="date"
    value={item.value ?? ''}
    onChange={({ target }) => applyValue({ ...item, value: target.value })}
    slotProps={{ inputLabel: { shrink: true } }}
  />
);

/** Both days are given in milliseconds. */
const comparison = (
  value: string,
  isKept: (day: number, entered: number) => boolean,
): FilterOperator => ({
  value,
  getApplyFilterFn(item) {
    const entered = dayOf(item.value);
    if (!entered) return null;
    return (cell) => {
      const day = dayOf(cell.value);
      // A cell that yields no day fails all four comparisons, so neither "before" nor "after"
      // keeps its row.
      return day !== undefined && isKept(day.valueOf(), entered.valueOf());
    };
  },
  InputComponent: DateInput,
});

const presence = (value: string, isKept: (cell: CellParams) => boolean): FilterOperator => ({
  value,
  getApplyFilterFn: () => isKept,
  requiresFilterValue: false,
});

/**
 * An empty text and 0 are not empty here.
 */
const isEmpty = ({ value }: CellParams): boolean => value === undefined || value === null;

/** How a column of days can be filtered. */
export const dateFilters = (): FilterOperator[] => [
  comparison('after', (day, entered) => day > entered),
  comparison('onOrAfter', (day, entered) => day >= entered),
  comparison('before', (day, entered) => day < entered),
  comparison('onOrBefore', (day, entered) => day <= entered),
  presence('isEmpty', isEmpty),
  presence('isNotEmpty', (cell) => !isEmpty(cell)),
];

/**
 * Replaces the whole filter part, so nothing else that `initialState.filter` holds is carried
 * over.
 */
const restore = (apiRef: GridApiRef, initialState: GridState, items: FilterItem[]): void =>
  apiRef.current.restoreState({ ...initialState, filter: { filterModel: { items } } });

/** The grid as it began, without its filters. */
export const resetState = (apiRef: GridApiRef, initialState: GridState): void =>
  restore(apiRef, initialState, []);

export function resetStateWithFilters(
  apiRef: GridApiRef,
  initialState: GridState,
  setFilters: (filters: FilterModel) => void,
  filters: FilterItem[] = [],
): void {
  restore(apiRef, initialState, filters);
  // The caller's own record of the filters gets the same items as the grid; without this call the
  // two would differ.
  setFilters({ items: filters });
}

/** The filter model with other filters for its date columns. */
export function applyDatesToFilters(
  filters: FilterModel,
  dateFields: readonly { value: string }[],
  newDateFilters: readonly FilterItem[],
): FilterModel {
  const isDate = ({ columnField }: FilterItem): boolean =>
    dateFields.some(({ value }) => value === columnField);
  const items = [...filters.items.filter((item) => !isDate(item)), ...newDateFilters];
  // Ids are given anew by place, so kept and new filters can't share one: two kept items and one
  // new one get 0, 1 and 2.
  return { ...filters, items: items.map((item, id) => ({ ...item, id })) };
}
