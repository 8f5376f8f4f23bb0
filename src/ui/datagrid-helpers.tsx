import {
  dateRenderer,
  dateTimeRenderer,
  exportDate,
  exportTimestampAsDate,
  exportTimestampAsDateTime,
  timestampToDateRenderer,
  timestampToDateTimeRenderer,
  timestampToTimeRenderer,
} from './grid/dates';
import {
  applyDatesToFilters,
  dateFilters,
  resetState,
  resetStateWithFilters,
} from './grid/filters';
import { booleanAsString, exportBoolean } from './grid/flags';
import {
  booleanAsIcon,
  booleanToggleWithUpdate,
  exportHtmlEntities,
  iterableChipRenderer,
  linkRenderer,
  moneyRenderer,
  phoneNumberRenderer,
  replaceHtmlEntities,
  singleSelectExporter,
  singleSelectRenderer,
  userRenderer,
} from './grid/renderers';

export { ExternalLinkIcon } from './grid/renderers';
export { ToggleWithUpdate } from './grid/ToggleWithUpdate';

/** For the columns of a grid: what their cells show, what an export has of them, how they filter. */
export const DataGridHelpers = {
  resetState,
  resetStateWithFilters,
  dateFilters,
  booleanAsIcon,
  booleanAsString,
  moneyRenderer,
  booleanToggleWithUpdate,
  userRenderer,
  singleSelectRenderer,
  singleSelectExporter,
  dateTimeRenderer,
  dateRenderer,
  phoneNumberRenderer,
  timestampToDateRenderer,
  timestampToDateTimeRenderer,
  timestampToTimeRenderer,
  linkRenderer,
  iterableChipRenderer,
  applyDatesToFilters,
  exportHtmlEntities,
  exportDate,
  exportTimestampAsDate,
  exportTimestampAsDateTime,
  replaceHtmlEntities,
  exportBoolean,
};
