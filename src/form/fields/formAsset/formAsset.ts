/*
 * Ties the asset table to the form: how it is drawn, counted, repaired and reported, and which
 * event on which class runs what. An answer holds two records with the same keys, entries for the
 * asset ids and inPdf for the print marks. A changed client, place or zone runs tellAssetFields,
 * which sends fetch-assets to the tables connected to it, and that event runs fetchAssets. Assets
 * that people choose or make themselves come in through importExisting and createNew instead.
 */
import type { Id } from '../../../core/values';
import { pageToShow } from '../../../page-kit';
import { sum } from '../../answers/amount';
import { entriesAt } from '../../behaviour/repeats/entries';
import type { FormElement } from '../../types';
import { drawNothing, fieldType, silent } from '../field-type';
import { addRow } from '../formRow/actions';
import { countEntries } from '../repeating';
import { appendDataRow, createNew, importExisting, newasset } from './add';
import './asset-table.css';
import { filterRows, filterScan, scanIntoFilter } from './filter';
import { fetchAssets, tellAssetFields } from './find';
import { inPdf, markAll, markRow, marksIn, printedEntries } from './marks';
import { settingsOf } from './register';
import { formAssetTableBody, formAssetTableHeaders, tableAround } from './table';
import tFormAsset from './tFormAsset.hbs';
import tFormAssetDetail from './tFormAssetDetail.hbs';
import tFormAssetTable from './tFormAssetTable.hbs';

interface AssetField {
  question: FormElement;
  repeatedCount: FormElement['repeatedCount'];
}

/**
 * The button's row gives the entry key, such as 0_1, and the table's entries turn that into the
 * asset's id. The schema comes from the table's settings, as one table holds assets of one schema
 * setting.
 */
function showDetails(button: HTMLElement): void {
  const { id, repeatedCount } = tableAround(button);
  const key = button.closest('[rc]')?.getAttribute('rc') ?? '';
  const assetID = entriesAt(id, repeatedCount)[key];
  pageToShow('assetDetailViewPage').then(
    (view) => view.openModal(settingsOf(id).schemaID, assetID as Id),
    () => {}, // the worker has been told
  );
}

export const formAsset = fieldType({
  type: 'formAsset',
  ...silent,
  cell: drawNothing,
  empty: { prefilled: () => ({ required: undefined, value: { entries: {}, inPdf: {} } }) },
  // Called for what marksIn does to the answer, not for its result: missing marks become 1 for
  // each entry, and a list becomes a record.
  repair: (answer): void => void marksIn(answer),
  repeats: {
    bodyClass: 'formAsset-tbody',
    add: addRow,
    hasColumns: true,
    isNarrow: true,
    entriesNameAssets: true,
  },
  holdsAssets: true,
  values: countEntries,
  amount: sum,
  // The count is passed next to the question, so the template has it at the top level.
  row: (element: FormElement): string =>
    tFormAsset({ question: element, repeatedCount: element.repeatedCount }),
  report: { entries: printedEntries },
  helpers: {
    formAssetDetails: tFormAssetDetail,
    // The table's template takes the parts of the question by themselves, so a part it newly needs
    // must be added here.
    formAssetEntry: ({ question, repeatedCount }: AssetField): string => {
      const { id, content, children } = question;
      return tFormAssetTable({ id, content, children, repeatedCount });
    },
    formAssetTableHeaders,
    formAssetTableBody,
  },
  actions: [
    { action: 'inPdf', on: 'change', at: inPdf.className, run: markRow },
    { action: 'inPdf', on: 'change', at: inPdf.classNameAll, as: 'eventAll', now: markAll },
    { action: 'clickInfo', on: 'click', at: 'asset-view-modal', run: showDetails, reads: true },
    { action: 'existingasset', on: 'click', at: 'btn-add-existing-asset', run: importExisting },
    { action: 'newasset', on: 'click', at: 'btn-add-new-asset', run: createNew },
    { action: 'filterScan', on: 'click', at: filterScan.className, run: scanIntoFilter },
    { action: 'filter', on: 'change input', at: 'asset-quick-filter', run: filterRows },
    {
      action: 'hook',
      on: 'change',
      at: 'formCRM-obj formCRMLocation-obj formMultiple-datasource-zone',
      delay: 500,
      key: 'form-asset-hook',
      run: tellAssetFields,
    },
    {
      action: 'fetch',
      on: 'fetch-assets',
      at: 'formAsset-container',
      delay: 500,
      run: fetchAssets,
    },
  ],
  members: { newasset, inPdf, filterScan },
  operations: { appendDataRow },
});
