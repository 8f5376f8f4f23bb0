import {
  type AssetRecord,
  assetCommands,
  type SavedAsset,
} from '../../../api/network/catalogue/assets';
import { tellFailure } from '../../../api/network/catalogue/notices';
import { oneAtATime } from '../../../core/one-at-a-time';
import { type Id, isSetId } from '../../../core/values';
import {
  closePopup,
  find,
  GLOBAL_TOAST,
  loadedPage,
  loadPart,
  on,
  openPopup,
  type Page,
  pages,
  toShow,
} from '../../../page-kit';
import type { HeldFile } from '../../../platform/files/held-file';
import { currentSession, type Session } from '../../../records/session';
import { sendOnce, tellIfLeft } from '../../../shell/send-once';
import '../assets.css';
import { categoryText } from '../column-values';
import './column-input';
import { chooseClient, chooseLocation, chooseZone } from './client-and-location';
import { takeCover, uploadCover } from './cover';
import { fieldOf, readFields, rememberShown, setFields } from './fields';
import { editOnMap, fetchPosition, showPosition } from './position';
import { type EditorRecord, recordFor } from './record';
import tAssetDetailEdit from './tAssetDetailEdit.hbs';
import tAssetEditPage from './tAssetEditPage.hbs';
import assetModal from './template-asset-modal.hbs';

type Origin = 'asset-detail-list' | 'asset-detail-view' | 'modal';

/** Makes a new asset or changes one: a page, or a popup over a form. */
export const assetDetailEditPage = {
  schemaID: 0 as Id,
  assetID: 0 as Id,
  /** Where people came from, and go back to. */
  from: 'asset-detail-list' as Origin,
  /** Gets what the server says of each asset that is saved in the popup. */
  modalCallback: null as ((saved: SavedAsset) => void) | null,
  data: {} as EditorRecord,

  async open(schemaID: Id, assetID: Id = 0, from: Origin = 'asset-detail-list'): Promise<void> {
    if (await begin(schemaID, assetID, from)) pages.open('asset-detail-edit', tAssetEditPage());
  },

  /** Asset 0 is a new one. Settles once the asset can be filled in, and never when it can't. */
  async openModal(
    schemaID: Id,
    assetID: Id,
    onSaved: ((saved: SavedAsset) => void) | null = null,
  ): Promise<void> {
    closePopup(POPUP);
    if (!(await begin(schemaID, assetID, 'modal'))) return new Promise(() => {});
    assetDetailEditPage.modalCallback = onSaved;
    const popup = openPopup(assetModal());
    const own = form;
    // People may give up on the photo of an asset that has been made.
    void popup.closed.then(() => handOver(own, onSaved));
  },

  init({ element, signal }: Page): void {
    form = find(element, '.asset-editor');
    draw(form);
    const own = form;
    const editor = assetDetailEditPage;
    on(element, 'click', '.asset-edit-back', editor.backButton);
    on(element, 'click', '.asset-client', () => chooseClient(own, editor));
    on(element, 'click', '.asset-location', () => chooseLocation(own, editor));
    on(element, 'click', '.asset-zone', () => chooseZone(own, editor));
    on(element, 'click', '.asset-scan-button-detail', (_event, button) => scanBeside(button, own));
    on(element, 'click', '.asset-fetch-position', () => fetchPosition(own));
    on(element, 'click', '.asset-map-edit', () => editOnMap(own));
    on(element, 'click', '.asset-camera', (_event, tile) =>
      takeCover(tile, signal, (photo) => {
        cover = photo;
        void fetchPosition(own);
      }),
    );
    on(element, 'click', '.asset-save', () => once(save));
    on(element, 'click', '.asset-save-new', () => once(saveAndRenew));
    own.addEventListener('submit', (event) => event.preventDefault());
  },

  backButton(): void {
    const { from, schemaID, assetID } = assetDetailEditPage;
    if (from === 'modal') closePopup(POPUP);
    else if (from === 'asset-detail-view' && isSetId(assetID)) {
      window.assetDetailViewPage?.open(schemaID, assetID);
    } else {
      // An asset that isn't saved yet has no view to go back to, so people get the list.
      const title = loadedPage('assetDetailListPage')?.title || 'Asset List';
      window.assetDetailListPage?.open(schemaID, title);
    }
  },

  setBillingname(clientID: Id, name: string): void {
    setFields(form, { clientID });
    find<HTMLInputElement>(form, '.asset-client').value = name;
  },

  setLocation(clientLocationID: Id, address: string): void {
    setFields(form, { clientLocationID });
    find<HTMLInputElement>(form, '.asset-location').value = address.replaceAll(',', '');
  },

  setZone(clientZoneID: Id, zone: string): void {
    setFields(form, { clientZoneID });
    find<HTMLInputElement>(form, '.asset-zone').value = zone;
  },

  /** Saves what stands in the form, then its new cover photo. Rejects once people know why it can't. */
  async saveData(): Promise<SavedAsset> {
    const own = form;
    const photo = cover;
    const session = currentSession();
    const saved = await send(own, session).catch((reason) => {
      if (!session.signal.aborted) tellFailure(reason);
      throw reason;
    });
    unclaimed.set(own, saved);
    const assetID = idOf(saved);
    if (!tellIfLeft(own, 'records')) {
      // What the view remembers of the asset isn't so any more.
      const view = loadedPage('assetDetailViewPage');
      if (view) view.assetData = {} as AssetRecord;
      // Whatever becomes of the photo, this asset isn't new any more.
      assetDetailEditPage.assetID = assetID;
      setFields(own, { id: assetID });
      showTitle(own);
    }
    if (!session.signal.aborted) {
      GLOBAL_TOAST.show('Asset saved');
      if (photo) await uploadCover(assetID, photo);
    }
    if (cover === photo) cover = undefined;
    return saved;
  },
};

const POPUP = 'asset-modal';

/** The form on screen. */
let form: HTMLElement;
/** A new cover photo, until the asset has been saved with it. */
let cover: HeldFile | undefined;

/** What has been saved in a form, until whoever opened the popup has it. */
const unclaimed = new WeakMap<HTMLElement, SavedAsset>();

function handOver(own: HTMLElement, take: ((saved: SavedAsset) => void) | null): void {
  const saved = unclaimed.get(own);
  unclaimed.delete(own);
  if (saved) take?.(saved);
}

async function begin(
  schemaID: Id,
  assetID: Id,
  from: Origin,
  former?: EditorRecord,
): Promise<boolean> {
  const signal = pages.beginNavigation();
  const data = await recordFor(schemaID, assetID || 0, former);
  if (!data || signal.aborted) return false;
  cover = undefined;
  Object.assign(assetDetailEditPage, {
    schemaID,
    from,
    data,
    assetID: assetID || 0,
    modalCallback: null,
  });
  return true;
}

const SCANNED_NUMBER = 1;

function draw(own: HTMLElement): void {
  const { data, assetID } = assetDetailEditPage;
  own.innerHTML = tAssetDetailEdit({
    ...data,
    id: assetID,
    canScan: (data.options & SCANNED_NUMBER) !== 0,
    category: categoryText(data.type),
  });
  rememberShown(own);
  showTitle(own);
  void showPosition(own);
}

function showTitle(own: HTMLElement): void {
  const title = own.closest('.page')?.querySelector('.asset-edit-title');
  const { assetID } = assetDetailEditPage;
  if (title) title.textContent = isSetId(assetID) ? 'Edit Asset' : 'Add New Asset';
}

async function scanBeside(button: HTMLElement, own: HTMLElement): Promise<void> {
  const field = button.parentElement?.querySelector('input');
  try {
    const { codeScanner } = await toShow(
      loadPart(() => import('../../../platform/code-scanner/code-scanner')),
    );
    const code = await codeScanner.scan();
    if (!field?.isConnected || !code) return;
    field.value = code;
    void fetchPosition(own);
  } catch {
    // The field can be typed into.
  }
}

async function send(own: HTMLElement, session: Session): Promise<SavedAsset> {
  const data = readFields(own);
  const { schemaID = 0, id = 0 } = data;
  return sendOnce(() => assetCommands.saveAsset.for(session, schemaID, id, data), own);
}

const idOf = ({ assetID, data }: SavedAsset): Id =>
  assetID ?? data?.id ?? assetDetailEditPage.assetID;

const alone = oneAtATime();

/** A second tap would make a second asset. Why something failed has been told by then. */
const once = (action: () => Promise<void>): Promise<void> =>
  alone(() => action().catch(() => {}), form);

async function save(): Promise<void> {
  const { from, modalCallback } = assetDetailEditPage;
  const own = form;
  const saved = await assetDetailEditPage.saveData();
  if (from === 'modal') {
    handOver(own, modalCallback);
    if (own.isConnected) closePopup(POPUP);
  } else if (own.isConnected) {
    window.assetDetailViewPage?.open(saved.schemaId ?? saved.schemaID ?? 0, idOf(saved));
  }
}

async function saveAndRenew(): Promise<void> {
  const { schemaID, from, data, modalCallback } = assetDetailEditPage;
  const own = form;
  await assetDetailEditPage.saveData();
  const shown = (name: string): string => find<HTMLInputElement>(own, name).value;
  const kept = {
    clientID: fieldOf(own, 'clientID').value,
    clientName: shown('.asset-client'),
    locationID: fieldOf(own, 'clientLocationID').value,
    location: shown('.asset-location'),
    zoneID: fieldOf(own, 'clientZoneID').value,
    zoneValue: shown('.asset-zone'),
  };
  handOver(own, modalCallback);
  // Whoever has left may be at another asset.
  if (!own.isConnected) return;
  if (!(await begin(schemaID, 0, from, data)) || !own.isConnected) return;
  assetDetailEditPage.modalCallback = modalCallback;
  Object.assign(assetDetailEditPage.data, kept);
  draw(own);
  own.closest('.page-content')?.scrollTo(0, 0);
}

pages.onInit('asset-detail-edit', assetDetailEditPage.init);
