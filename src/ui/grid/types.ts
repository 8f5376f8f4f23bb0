import type { ComponentType } from 'react';

/**
 * What these helpers know of the grid that a list screen shows its records in. The screen brings the
 * grid along.
 */
export interface CellParams {
  value?: unknown;
  /** The whole record. */
  row?: { id?: unknown; [field: string]: unknown };
}

export interface FilterItem {
  id?: unknown;
  columnField?: string;
  operatorValue?: string;
  value?: unknown;
  [member: string]: unknown;
}

export interface FilterModel {
  items: FilterItem[];
  [member: string]: unknown;
}

export interface GridState {
  filter?: { filterModel?: FilterModel };
  [part: string]: unknown;
}

export interface GridApiRef {
  current: { restoreState(state: GridState): void };
}

export interface FilterInputProps {
  item: FilterItem;
  applyValue(item: FilterItem): void;
}

export interface FilterOperator {
  value: string;
  /** The test for a cell; null, and every row stays, until there is something to compare with. */
  getApplyFilterFn(item: FilterItem): ((cell: CellParams) => boolean) | null;
  InputComponent?: ComponentType<FilterInputProps>;
  requiresFilterValue?: boolean;
}

/** A choice. A number and a text with the same digits are the same value. */
export interface GridOption {
  value?: unknown;
  label?: string;
  [member: string]: unknown;
}
