/*
 * Lists the assets of one type, fifty at a time, as a page or as a popup whose promise gives the
 * asset that people tap. Both openings go through begin, which resets the fields shared on
 * assetDetailListPage, and both fetch the type's columns before anything is drawn. Those fields
 * must be filled before the page or popup opens, because init copies them into its handlers. From
 * then on a ServerList asks for the pages, and a tap on a row either settles the picker or opens
 * the asset's own view.
 */
import { asset } from '../../../api/asset';
import { log_error } from '../../../api/base/log-error';
import {
  type AssetColumn,
  type AssetFilter,
  assetCommands,
  type ListedAsset,
} from '../../../api/network/catalogue/assets';
import { errors, SERVER_PROBLEM } from '../../../api/network/errors';
import { geo } from '../../../api/network/geo';
import { Latest } from '../../../core/latest';
import { type Id, isSetId } from '../../../core/values';
import { fillEditor } from '../../../form/fields/formAsset/fill-editor';
import {
  activePage,
  find,
  on,
  openPopup,
  type Page,
  type Popup,
  pageObject,
  pages,
} from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { currentSession } from '../../../records/session';
import { followChanges } from '../../../shell/follow-changes';
import { ServerList } from '../../../shell/server-list';
import '../assets.css';
import { assetSchemaListPage } from '../types/assetSchemaListPage';
import { assetRow } from './rows';
import tAssetDetailListPopup from './tAssetDetailListPopup.hbs';
import tAssetListPage from './tAssetListPage.hbs';

type Columns = Record<string, AssetColumn>;

/**
 * The type comes from the tapped row if it names one, else from the list. An assetID of 0 means
 * that no id was given.
 */
export interface PickedAsset {
  schemaID: Id;
  assetID: Id;
}

/** The assets of one type: a page, or a popup in which people pick one. */
export const assetDetailListPage = {
  schemaID: 0 as Id,
  title: '',
  /** What narrows the list, beside the text that people type. */
  searchData: {} as AssetFilter,
  schemaData: { cols: {} as Columns, enums: {} },
  /** Whether people are asked before an asset is taken from the list. Each opening sets it. */
  displayWarning: true,
  /** Gets the asset that people pick. On the page there is none. */
  callback: null as ((picked: PickedAsset) => void) | null,
  _modal: null as Popup | null,

  // Columns are fetched before any shared field changes, so a failed fetch or an aborted
  // navigation leaves the current list with its own type and title.
  async open(schemaID: Id, title: string): Promise<void> {
    const signal = pages.beginNavigation();
    let cols: Columns | undefined;
    try {
      cols = await assetSchemaListPage.getColumns(schemaID);
    } catch (reason) {
      log_error(reason);
      return;
    }
    if (signal.aborted) return;
    begin(schemaID, title);
    assetDetailListPage.schemaData.cols = cols ?? {};
    pages.open('asset-detail-list', tAssetListPage({ title }));
  },

  /** Lets people pick an asset of a type, or add one. Rejects, without a reason, when they leave. */
  openModal(schemaID: Id, among: AssetFilter = {}): Promise<PickedAsset> {
    // Unlike closeModal, this leaves `_modal` set, so that the earlier popup's closed handler can
    // still recognise itself and reject.
    assetDetailListPage._modal?.close();
    begin(schemaID, 'Asset');
    const { clientID, locationID, zone } = among;
    // Spreading `false` or an empty zone adds no key, so a filter that isn't set is left out of
    // the query altogether.
    const searchData: AssetFilter = {
      ...(isSetId(clientID) && { clientID }),
      ...(isSetId(locationID) && { locationID }),
      ...(zone && { zone }),
    };
    assetDetailListPage.searchData = searchData;
    return showPicker(schemaID, searchData);
  },

  // Clearing `_modal` first keeps the closed handler in showPicker from rejecting. This settles no
  // promise itself: pick and addNew call `take` before it.
  closeModal(): void {
    const { _modal } = assetDetailListPage;
    assetDetailListPage._modal = null;
    _modal?.close();
  },

  init({ element, signal }: Page): void {
    // Read once for each page or popup. A later begin puts new values in the fields, so a list
    // behind a popup keeps its own type, filter and callback.
    const { schemaID, searchData, schemaData, callback } = assetDetailListPage;
    const { cols } = schemaData;
    const searchForm = find(element, '.searchbar');
    const own = new ServerList<ListedAsset>(find(element, '.page-content'), {
      async fetch(page, query) {
        // The list itself shows that it waits; nothing keeps people from going back.
        const asking = assetCommands.fetchByPage.promise(
          page,
          schemaID,
          query,
          searchData,
          AMOUNT,
          false,
        );
        const { results } = await asking;
        // An answer without an array of results fails here instead of reaching the rows.
        if (!Array.isArray(results)) throw new Error(SERVER_PROBLEM);
        return results;
      },
      renderRow: (row) => assetRow(row, cols),
      pageSize: AMOUNT,
      searchForm,
    });
    // `list` follows the newest list for getAssetList and renderList; the handlers below use
    // `own`, so they reload the list they belong to.
    list = own;
    own.reload();
    followChanges(['records'], signal, async () => own.reload());

    on(element, 'click', '.asset-near-me', async (_event, button) => {
      // A button without the attribute gives null, which counts as not pressed, so the first tap
      // turns the filter on.
      const isWanted = button.ariaPressed !== 'true';
      button.ariaPressed = String(isWanted);
      if (!isWanted) {
        // The filter is changed in place because fetch passes this same object with each query.
        delete searchData.latlng;
        own.reload();
        return;
      }
      const fix = await geo.getFullCoordinates.promise().catch(errors.failMsg);
      // Finding the position takes time. It is dropped if people have left or switched the button
      // off meanwhile.
      if (!fix || signal.aborted || button.ariaPressed !== 'true') return;
      const { latitude, longitude } = fix.coords;
      searchData.latlng = { latitude, longitude };
      own.reload();
    });
    on(element, 'click', '.asset-scan', () => scanInto(find(searchForm, 'input')));
    on(element, 'click', '.asset-row', (_event, { dataset }) => {
      // `||` also passes over an empty type on the row.
      const picked = { schemaID: dataset.schemaid || schemaID, assetID: dataset.id ?? 0 };
      if (callback) void pick(picked, callback);
      else window.assetDetailViewPage?.open(picked.schemaID, picked.assetID);
    });
    on(element, 'click', '.asset-list-back', () => void window.assetSchemaListPage?.open());
    on(element, 'click', '.fab.asset-new', assetDetailListPage.createNewAsset);
  },

  /** Asks for a page of the list, which begins anew with it if `clear` is set. */
  getAssetList(page = 0, clear = false): void {
    // Negative pages count as page 0. Before the first init there is no list and nothing happens.
    list?.load(Math.max(page, 0), clear);
  },

  renderList(rows: readonly ListedAsset[]): void {
    list?.append(rows);
  },

  // Id 0 asks the editor for a new asset. This runs as a bare click handler, so it reads the page
  // object by name and not through `this`.
  createNewAsset(): void {
    window.assetDetailEditPage?.open(assetDetailListPage.schemaID, 0, 'asset-detail-list');
  },
};

/** How many assets come at a time. */
const AMOUNT = 50;

const picking = new Latest();

/** The list on screen. */
let list: ServerList<ListedAsset> | undefined;

/**
 * Leaves `_modal` and the columns alone; the openings set those. Repeated openings in one session
 * add the same listener, which the signal holds only once.
 */
function begin(schemaID: Id, title: string): void {
  Object.assign(assetDetailListPage, {
    schemaID,
    title,
    searchData: {},
    displayWarning: true,
    callback: null,
  });
  // The next company has types of its own.
  currentSession().signal.addEventListener('abort', forget, { once: true });
}

/**
 * With the type back at 0, the back button of the asset view no longer leads to this list's old
 * type.
 */
function forget(): void {
  Object.assign(assetDetailListPage, { schemaID: 0, title: '' });
}

async function showPicker(schemaID: Id, searchData: AssetFilter): Promise<PickedAsset> {
  const signal = picking.begin(activePage()?.signal);
  const cols = await assetSchemaListPage.getColumns(schemaID);
  // Gives the caller the same rejection without a reason as closing the popup does.
  if (signal.aborted) throw undefined;
  return new Promise((resolve, reject) => {
    assetDetailListPage.schemaData.cols = cols ?? {};
    // Must be set before the popup opens: init reads it to decide whether a tap picks the asset or
    // shows it.
    assetDetailListPage.callback = resolve;
    const popup = openPopup(tAssetDetailListPopup());
    assetDetailListPage._modal = popup;
    on(popup.element, 'click', '.asset-new', () => addNew(schemaID, searchData, resolve));
    void popup.closed.then(() => {
      // A newer opening may have set its own callback, which must stay.
      if (assetDetailListPage.callback === resolve) assetDetailListPage.callback = null;
      // `_modal` differs when closeModal has cleared it after a pick or another popup has taken
      // its place. Only a popup that people simply left rejects.
      if (assetDetailListPage._modal !== popup) return;
      assetDetailListPage._modal = null;
      reject();
    });
  });
}

/** Lets people make the asset that they don't find. It is the one they have picked then. */
async function addNew(
  schemaID: Id,
  { clientID, locationID }: AssetFilter,
  take: (picked: PickedAsset) => void,
): Promise<void> {
  // If the editor can't be loaded, `editor` is undefined and both opening and filling it are
  // skipped.
  const editor = await pageObject('assetDetailEditPage').catch(() => {});
  await editor?.openModal(schemaID, 0, ({ data, assetID }) => {
    take({ schemaID, assetID: data?.id ?? assetID ?? 0 });
    assetDetailListPage.closeModal();
  });
  // The promise takes one asset, so this button goes. It can only be found once the editor is
  // open.
  document.querySelector('#asset-modal .asset-save-new')?.remove();
  if (editor) await fillEditor(editor, { clientID, locationID });
}

/**
 * 'Change' is the first of the two labels; with another answer the popup stays open and nothing is
 * taken.
 */
const CHANGE = 1;

/**
 * The warning flag is read at the tap. Since begin turns it on, a caller that wants no question
 * must turn it off after openModal.
 */
async function pick(picked: PickedAsset, take: (picked: PickedAsset) => void): Promise<void> {
  if (assetDetailListPage.displayWarning) {
    const answer = await dialogs.confirm(
      'Importing the asset will change the client and location to the currently selected one, continue?',
      'Overwrite?',
      'Change,Cancel',
    );
    if (answer !== CHANGE) return;
  }
  take(picked);
  assetDetailListPage.closeModal();
}

async function scanInto(search: HTMLInputElement): Promise<void> {
  try {
    const assetID = await asset.scanAssetPromise();
    if (assetID === '') return;
    search.value = String(assetID);
    // Setting `value` from a script fires no event, so one is sent; it bubbles to reach listeners
    // on the form around the input.
    search.dispatchEvent(new Event('input', { bubbles: true }));
  } catch (reason) {
    void dialogs.alert((reason as Error).message);
  }
}

pages.onInit('asset-detail-list', assetDetailListPage.init);
