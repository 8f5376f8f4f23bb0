/*
 * Draws the list of asset types and tells other pages which columns a type has and what can be
 * chosen in them. Everything rests on the shared `data`: open replaces it on each visit before
 * init draws from it, while getColumns asks the server only for a type that isn't in it.
 */
import { asset } from '../../../api/asset';
import { log_error } from '../../../api/log-error';
import {
  type AssetColumn,
  type AssetTypes,
  assets,
  type Choice,
} from '../../../api/network/catalogue/assets';
import type { Id } from '../../../core/values';
import { activePage, find, on, type Page, pages } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import tAssetSchemaList from './tAssetSchemaList.hbs';
import tAssetSchemaListScan from './tAssetSchemaListScan.hbs';
import tAssetTypesPage from './tAssetTypesPage.hbs';

/** The types of the company's assets: the first screen of the register, and what others ask of a type. */
export const assetSchemaListPage = {
  /** As the server last sent them. */
  data: {} as Partial<AssetTypes>,

  async open(): Promise<void> {
    const from = activePage();
    const types = await assets.getSchemas.promise().catch(log_error);
    // Without an answer, or once the page that people came from is gone, `data` and the screen
    // stay as they are.
    if (!types || from?.signal.aborted) return;
    assetSchemaListPage.data = types;
    pages.open('asset-schema-list', tAssetTypesPage());
  },

  init({ element, signal }: Page): void {
    const types = Object.values(assetSchemaListPage.data.schemas ?? {});
    // Ids are compared as numbers, so "10" comes after "9".
    types.sort((one, other) => Number(one.id) - Number(other.id));
    const rows = [tAssetSchemaListScan(), ...types.map((type) => tAssetSchemaList(type))];
    find(element, '#asset-schema-list').innerHTML = rows.join('');

    on(element, 'click', '.asset-types-back', () => void window.dashboardPage?.open());
    on(element, 'click', '.asset-type', (_event, row) => {
      window.assetDetailListPage?.open(row.dataset.id ?? 0, row.textContent.trim());
    });
    let scanTimer: ReturnType<typeof setTimeout>;
    on(element, 'click', '.asset-scan', () => {
      clearTimeout(scanTimer);
      // Taps at 0 and 80 ms give one scan, at 180 ms, because the second tap cancels the first
      // timer.
      scanTimer = setTimeout(() => scan(signal), SECOND_TAP_WITHIN);
    });
  },

  /** The custom columns of a type; nothing for a type that the company doesn't have. */
  async getColumns(schemaID: Id): Promise<Record<string, AssetColumn> | undefined> {
    const known = assetSchemaListPage.data.cols?.[schemaID];
    if (known) return known;
    assetSchemaListPage.data = await assets.getSchemas.promise();
    const { cols } = assetSchemaListPage.data;
    // An answer without any columns is an error; one that merely lacks this type gives undefined.
    if (!cols) throw new Error(NOT_TO_BE_HAD);
    return cols[schemaID];
  },

  /** What can be chosen in the columns of a type, by column. */
  async getEnums(schemaID: Id): Promise<Record<string, Choice[]>> {
    const columns = await assetSchemaListPage.getColumns(schemaID);
    // Read only after getColumns has finished, since that may have replaced `data`.
    const { enums = {} } = assetSchemaListPage.data;
    const choices = Object.keys(columns ?? {}).map((key) => [key, enums[key]] as const);
    // Columns without choices are dropped, so each key in the result has a list.
    return Object.fromEntries(choices.filter(([, values]) => values)) as Record<string, Choice[]>;
  },
};

/** In milliseconds: a double tap scans once. */
const SECOND_TAP_WITHIN = 100;

export const NOT_TO_BE_HAD =
  "The asset register is kept on your company's server and can't be reached now.";

async function scan(signal: AbortSignal): Promise<void> {
  try {
    const assetID = await asset.scanAssetPromise();
    // Type 0 leaves it to the server to find the type. A scan that ends after people have left the
    // page opens nothing.
    if (assetID !== '' && !signal.aborted) window.assetDetailViewPage?.open(0, assetID);
  } catch (reason) {
    void dialogs.alert((reason as Error).message);
  }
}

pages.onInit('asset-schema-list', assetSchemaListPage.init);
