import { asset } from '../../../api/asset';
import { log_error } from '../../../api/base/log-error';
import {
  type AssetColumn,
  type AssetTypes,
  assetCommands,
  type Choice,
} from '../../../api/network/catalogue/assets';
import { type Id, sameId } from '../../../core/values';
import { find, on, type Page, pages } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { currentSession, type Session } from '../../../records/session';
import { showNews } from '../../../shell/follow-changes';
import tAssetSchemaList from './tAssetSchemaList.hbs';
import tAssetSchemaListScan from './tAssetSchemaListScan.hbs';
import tAssetTypesPage from './tAssetTypesPage.hbs';

/** The types of the company's assets: the first screen of the register, and what others ask of a type. */
export const assetSchemaListPage = {
  /** As the server last sent them. `knownTypes` drops those of another company. */
  data: {} as Partial<AssetTypes>,

  /** Types that are known show at once, also on the way back without a signal; news follow. */
  async open(): Promise<void> {
    const signal = pages.beginNavigation();
    const isKnown = knownTypes().schemas !== undefined;
    if (!isKnown) {
      const answer = await fetchTypes().catch(log_error);
      if (!answer || signal.aborted) return;
    }
    const page = pages.open('asset-schema-list', tAssetTypesPage());
    if (!isKnown) return;
    const { schemas } = assetSchemaListPage.data;
    const asking = fetchTypes(false).then((types) => types.schemas);
    await showNews(page.signal, schemas, asking, () => drawTypes(page));
  },

  init(page: Page): void {
    drawTypes(page);
    const { element, signal } = page;
    on(element, 'click', '.asset-types-back', () => void window.dashboardPage?.open());
    on(element, 'click', '.asset-type', (_event, row) => {
      window.assetDetailListPage?.open(row.dataset.id ?? 0, row.textContent.trim());
    });
    let scanTimer: ReturnType<typeof setTimeout>;
    on(element, 'click', '.asset-scan', () => {
      clearTimeout(scanTimer);
      scanTimer = setTimeout(() => scan(signal), SECOND_TAP_WITHIN);
    });
  },

  /** The custom columns of a type; nothing for a type that the company doesn't have. */
  async getColumns(schemaID: Id): Promise<Record<string, AssetColumn> | undefined> {
    const known = knownTypes().cols?.[schemaID];
    if (known) return known;
    const { cols } = await fetchTypes();
    if (!cols) throw new Error(NOT_TO_BE_HAD);
    return cols[schemaID];
  },

  /** What can be chosen in the columns of a type, by column. */
  async getEnums(schemaID: Id): Promise<Record<string, Choice[]>> {
    const columns = await assetSchemaListPage.getColumns(schemaID);
    const { enums = {} } = assetSchemaListPage.data;
    const choices = Object.keys(columns ?? {}).map((key) => [key, enums[key]] as const);
    return Object.fromEntries(choices.filter(([, values]) => values)) as Record<string, Choice[]>;
  },
};

/** Off line the register answers with nothing, and what is known stays. */
async function fetchTypes(showPreloader = true): Promise<Partial<AssetTypes>> {
  const session = currentSession();
  const types = await assetCommands.getSchemas.for(session, showPreloader);
  session.signal.throwIfAborted();
  if (!types.schemas) return types;
  assetSchemaListPage.data = types;
  readIn = session;
  return types;
}

/** The session in which `data` was read. */
let readIn: Session | undefined;

/** The next company has types of its own. */
function knownTypes(): Partial<AssetTypes> {
  const { companyID } = currentSession();
  if (readIn && (readIn.signal.aborted || !sameId(readIn.companyID, companyID))) {
    assetSchemaListPage.data = {};
    readIn = undefined;
  }
  return assetSchemaListPage.data;
}

function drawTypes({ element }: Page): void {
  const { schemas } = assetSchemaListPage.data;
  const types = Object.values(schemas ?? {});
  types.sort((one, other) => Number(one.id) - Number(other.id));
  const rows = [tAssetSchemaListScan(), ...types.map((type) => tAssetSchemaList(type))];
  find(element, '#asset-schema-list').innerHTML = rows.join('');
  find(element, '.list-end').textContent = schemas ? '' : NOT_TO_BE_HAD;
}

/** In milliseconds: a double tap scans once. */
const SECOND_TAP_WITHIN = 100;

export const NOT_TO_BE_HAD =
  "The asset register is kept on your company's server and can't be reached now.";

async function scan(signal: AbortSignal): Promise<void> {
  try {
    const assetID = await asset.scanAssetPromise();
    if (assetID !== '' && !signal.aborted) window.assetDetailViewPage?.open(0, assetID);
  } catch (reason) {
    void dialogs.alert((reason as Error).message);
  }
}

pages.onInit('asset-schema-list', assetSchemaListPage.init);
