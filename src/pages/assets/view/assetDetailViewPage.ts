/*
 * Shows one asset, as a page or a popup, with its facts, changes and further tabs. Both openings
 * run through show, which finds the record and its columns, stores them on assetDetailViewPage and
 * only then opens the element for init to draw. On the way back from the editor the order turns
 * round: the page opens with what is known and bringNews fetches the rest. Later changes to the
 * records take that same path.
 */
import {
  type AssetColumn,
  type AssetRecord,
  assetCommands,
} from '../../../api/network/catalogue/assets';
import { errorAlert } from '../../../api/network/catalogue/notices';
import { type Id, isSetId, sameId } from '../../../core/values';
import {
  activePage,
  closePopup,
  find,
  loadedPage,
  on,
  openPopup,
  type Page,
  pages,
} from '../../../page-kit';
import '../assets.css';
import { followChanges, showNews } from '../../../shell/follow-changes';
import { drawTabs } from '../../record-tabs';
import { assetSchemaListPage, NOT_TO_BE_HAD } from '../types/assetSchemaListPage';
import { assetDetailViewChangeLog, assetDetailViewDetails } from './details';
import tAssetViewPage from './tAssetViewPage.hbs';
import { tabs } from './tabs';
import modalView from './template-asset-modal-view.hbs';

/**
 * The names match the fields of assetDetailViewPage, because a find is copied onto it whole with
 * Object.assign.
 */
interface Found {
  assetID: Id;
  schemaID: Id;
  assetData: AssetRecord;
  schemaCols: Record<string, AssetColumn>;
}

/** All that the register knows of one asset: a page, or a popup over a form. */
export const assetDetailViewPage = {
  assetID: 0 as Id,
  schemaID: 0 as Id,
  currentTab: 'details',
  assetData: {} as AssetRecord,
  schemaCols: {} as Record<string, AssetColumn>,
  mode: 'window' as 'window' | 'modal',

  /** Type 0 lets the server find the asset's type. */
  open(schemaID: Id, assetID: Id): Promise<void> {
    return show(schemaID, assetID, 'window');
  },

  openModal(schemaID: Id, assetID: Id): Promise<void> {
    return show(schemaID, assetID, 'modal');
  },

  init(page: Page): void {
    const { element, signal } = page;
    // Kept for this page's handlers, as another opening overwrites the shared fields.
    const { assetID, schemaID } = assetDetailViewPage;
    const loadTab = drawTabs(element, tabs, assetID);
    drawRecord(page);
    followChanges(['records'], signal, async () => {
      // Notes are loaded by their tab and aren't part of the record, so they need a reading of
      // their own.
      if (assetDetailViewPage.currentTab === 'notes') void loadTab('notes');
      await bringNews(page, schemaID, assetID);
    });
    on(element, 'click', '#assetDetailViewTabButtons > a', (_event, link) => {
      const { crmtab: name = '' } = link.dataset;
      assetDetailViewPage.currentTab = name;
      find(element, '#assetDetailView_title').textContent = link.ariaLabel;
      void loadTab(name);
    });
    on(element, 'click', '#assetDetailViewBackButton', assetDetailViewPage.events.backButton);
    on(element, 'click', '.asset-edit', () => {
      // The type is read at the tap: the page may have opened with type 0, which bringNews has
      // since replaced.
      window.assetDetailEditPage?.open(assetDetailViewPage.schemaID, assetID, 'asset-detail-view');
    });
  },

  events: {
    /** Closes the popup, or goes back to the list that was shown last. */
    backButton(): void {
      if (assetDetailViewPage.mode === 'modal') {
        closePopup('asset-view-modal');
        return;
      }
      const { schemaID, title } = loadedPage('assetDetailListPage') ?? {};
      // The list's own type wins over the asset's, since an asset opened by a scan may be of
      // another type than the list behind it.
      if (isSetId(schemaID)) window.assetDetailListPage?.open(schemaID, title ?? '');
      else window.assetDetailListPage?.open(assetDetailViewPage.schemaID, 'Asset List');
    },
  },
};

async function show(schemaID: Id, assetID: Id, mode: 'window' | 'modal'): Promise<void> {
  const from = activePage();
  const signal = pages.beginNavigation();
  if (from?.name === 'asset-detail-edit') {
    // People find the asset as it was, also without a signal. One that they have saved follows.
    const { assetData, assetID: shownID } = assetDetailViewPage;
    // The record in hand is only used for the same asset. For another one the page opens empty
    // until the news arrive.
    const known = sameId(shownID, assetID) ? assetData : {};
    const opened = { schemaID, assetID, assetData: known, mode: 'window', currentTab: 'details' };
    Object.assign(assetDetailViewPage, opened);
    await bringNews(pages.open('asset-detail-view', tAssetViewPage(tabs)), schemaID, assetID);
    return;
  }
  const found = await findAsset(schemaID, assetID).catch(errorAlert);
  // A failure has been reported by then, and the shared fields still describe the asset shown
  // before.
  if (!found || signal.aborted) return;
  // Must come before opening, because init and drawRecord read these fields.
  Object.assign(assetDetailViewPage, found, { mode, currentTab: 'details' });
  if (mode === 'modal') openPopup(modalView(tabs));
  else pages.open('asset-detail-view', tAssetViewPage(tabs));
}

/**
 * Fetches without the preloader, as the page is already on screen, and stores the find before
 * drawing it.
 */
async function bringNews(page: Page, schemaID: Id, assetID: Id): Promise<void> {
  const { assetData, schemaCols, events } = assetDetailViewPage;
  const show = (found: Found): void => {
    Object.assign(assetDetailViewPage, found);
    drawRecord(page);
  };
  const known = { assetID, schemaID, assetData, schemaCols };
  const asking = findAsset(schemaID, assetID, false);
  // Only a page without a record is given a way back; one that already shows the asset can stay.
  const leave = assetData.asset ? undefined : events.backButton;
  await showNews(page.signal, known, asking, show, leave);
}

function drawRecord({ element }: Page): void {
  const { assetData, schemaCols, mode } = assetDetailViewPage;
  // A page opened without a known record stays undrawn until bringNews calls this again.
  if (!assetData.asset) return;
  const facts = find(element, '#assetDetailViewFacts > .page-content');
  const changes = find(element, '#assetDetailViewChanges > .page-content');
  assetDetailViewDetails.open(facts, assetData, schemaCols, mode === 'modal');
  assetDetailViewChangeLog.open(changes, assetData, schemaCols);
}

async function findAsset(wantedType: Id, assetID: Id, showPreloader?: boolean): Promise<Found> {
  // The server would answer with a new asset.
  if (!isSetId(assetID)) throw new Error('This asset is not in the register.');
  // With a known type, columns and record are fetched at the same time. Otherwise this is `false`,
  // which Promise.all passes on, and the columns wait for the answer to name the type.
  const columns = isSetId(wantedType) && assetSchemaListPage.getColumns(wantedType);
  const asking = assetCommands.getData.promise(wantedType || 0, assetID, showPreloader);
  const [assetData, known] = await Promise.all([asking, columns]);
  // Off line the register answers with nothing.
  if (!assetData.asset) throw new Error(NOT_TO_BE_HAD);
  // Asked with type 0 and answered with schemaId 3, this gives 3. The record's own field is the
  // last resort.
  const schemaID = wantedType || assetData.schemaId || assetData.asset.schemaID;
  // A type that the company doesn't have gives no columns, and the asset then shows only its
  // general facts.
  const schemaCols = known || (await assetSchemaListPage.getColumns(schemaID)) || {};
  return { assetID, schemaID, assetData: assetData as AssetRecord, schemaCols };
}

pages.onInit('asset-detail-view', assetDetailViewPage.init);
