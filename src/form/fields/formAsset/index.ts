/*
 * Describes the asset table as a field type that can be drawn and counted, starting from an answer
 * with no entries and no marks.
 */
import { getTemplate } from '../../../shell/templates';
import { sum } from '../../answers/amount';
import type { FormElement } from '../../types';
import { fieldType } from '../field-type';
import { countEntries } from '../repeating';
import { formAssetTableBody, formAssetTableHeaders } from './table';

interface AssetField {
  question: FormElement;
  repeatedCount: FormElement['repeatedCount'];
}

export const formAsset = fieldType({
  type: 'formAsset',
  empty: { prefilled: () => ({ required: undefined, value: { entries: {}, inPdf: {} } }) },
  values: countEntries,
  amount: sum,
  // The template is looked up at each drawing, so it need not be there when this module loads.
  row: (element: FormElement): string =>
    getTemplate('tFormAsset')({ question: element, repeatedCount: element.repeatedCount }),
  helpers: {
    // Wrapped in a function for the same reason: a direct getTemplate call would run at load time.
    formAssetDetails: (field: AssetField): string => getTemplate('tFormAssetDetail')(field),
    formAssetEntry: ({ question, repeatedCount }: AssetField): string => {
      const { id, content, children } = question;
      return getTemplate('tFormAssetTable')({ id, content, children, repeatedCount });
    },
    formAssetTableHeaders,
    formAssetTableBody,
  },
});
