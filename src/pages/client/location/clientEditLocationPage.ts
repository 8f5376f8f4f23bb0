import { type ClientRecord, clientName, client as clients } from '../../../api/db/crm/client';
import { location as locations, type StoredAddress } from '../../../api/db/crm/location';
import { transactionError } from '../../../api/db/error-report';
import { crmCommands } from '../../../api/network/catalogue/crm';
import { sync } from '../../../api/sync';
import { type Id, isSetId, sameId } from '../../../core/values';
import {
  activePage,
  closePopup,
  fillForm,
  find,
  on,
  openPopup,
  pages,
  readForm,
} from '../../../page-kit';
import { initGoogleLookup } from '../../../shell/maps/address-lookup';
import type { AddressParts } from '../../../shell/maps/address-parts';
import type { NewLocation } from '../../../shell/record-pickers/location';
import { sendOnce, tellIfLeft } from '../../../shell/send-once';
import { fillAddress, foundAddress } from '../address';
import { addDetails, addEmptyDetail, followDetails } from '../details/detail-editor';
import { saveOnce } from '../save';
import { handBack, type Receiver } from './hand-back';
import tClientLocationEditEntry from './tClientLocationEditEntry.hbs';
import tClientLocationEditPage from './tClientLocationEditPage.hbs';
import tLocationEditModal from './tLocationEditModal.hbs';
import './location.css';

type Site = ClientRecord['locations'][number];

/** What the form holds, and the server gets. */
interface SiteFields {
  id: string;
  siteName: string;
  attentionTo: string;
  billing: StoredAddress;
}

const POPUP = 'popup-location-edit';

/** The form in which people add and change a client's places, on a page of its own or over another. */
export const clientEditLocationPage = {
  clientID: 0 as Id,
  /** 0 for a new one. */
  locationID: 0 as Id,
  /** Who gets the place from the popup; empty on the page. */
  modalType: '' as Receiver | '',
  /** Gets the place in the mode "custom". */
  customCallback: null as ((location: NewLocation) => void) | null,
  /** The place as it is stored, if there is one yet. */
  locationData: undefined as Site | undefined,
  detailNumber: 0,

  open,
  openModal,
  init,
  save,
  lookupClear,
  lookupResult,
  addCustomDetail,
};
const editor = clientEditLocationPage;

/** On a page of its own, from which people go back to the client. */
async function open(clientID: Id, locationID: Id = 0): Promise<void> {
  const signal = pages.beginNavigation();
  const client = await clients.load.promise(clientID).catch(transactionError);
  if (!client || signal.aborted) return;
  const site = client.locations.find(({ id }) => sameId(id, locationID));
  if (isSetId(locationID) && !site) {
    // A synchronisation has taken it away since the client was drawn.
    toClient();
    return;
  }
  Object.assign(editor, { clientID, locationID, modalType: '', locationData: site });
  pages.open(
    'clientlocationedit',
    tClientLocationEditPage({ companyName: clientName(client.details) }),
  );
}

/** Over a page that needs a place of a client, mostly a new one, and gets it once it is saved. */
async function openModal(modalType: Receiver, clientID: Id, locationID: Id = 0): Promise<void> {
  let site: Site | undefined;
  if (isSetId(locationID)) {
    const from = activePage();
    const client = await clients.load.promise(clientID).catch(transactionError);
    site = client?.locations.find(({ id }) => sameId(id, locationID));
    if (!site || from?.signal.aborted) return;
  }
  Object.assign(editor, { clientID, locationID, modalType, locationData: site });
  closePopup(POPUP);
  openPopup(tLocationEditModal());
  init();
}

const toClient = (): void => void window.clientviewPage?.open();

/** The popup or the page; one may stand over the other. */
const host = (): HTMLElement =>
  find(document, editor.modalType ? `#${POPUP}` : '[data-name="clientlocationedit"]');

function init(): void {
  const { clientID, locationData: site } = editor;
  const content = find(host(), '#clientlocationeditPage_content');
  content.innerHTML = tClientLocationEditEntry();
  const details = find(content, '.custom-field-container');
  on(host(), 'click', '.client-edit-loc-save-button', () => void save());
  on(host(), 'click', '.location-edit-back', toClient);
  on(content, 'click', '.btn-add-custom', addCustomDetail);
  followDetails(details);

  fillForm(content, { clientID });
  if (site) {
    const { id, siteName, attentionTo, cacheData } = site;
    fillForm(content, { id, siteName, attentionTo });
    fillAddress(content, 'billing', site);
    addDetails(editor, details, cacheData);
  }
  find(content, '.btn-add-custom').hidden = editor.modalType !== '';
  const street = find<HTMLInputElement>(content, '#billing_address1');
  void initGoogleLookup(street, lookupClear, lookupResult);
}

function addCustomDetail(_event: Event, button: HTMLElement): void {
  const section = button.closest('.custom-field') as HTMLElement;
  addEmptyDetail(editor, find(section, '.custom-field-container'));
}

function lookupClear(): void {
  fillAddress(host(), 'billing', {});
}

function lookupResult(address: AddressParts): void {
  fillAddress(host(), 'billing', foundAddress(address));
}

/** Nothing is checked: a place may be known by its name alone, or by its street. */
function save(): Promise<void> {
  const form = find(host(), '#form_editlocation');
  const { clientID, modalType, customCallback } = editor;
  return saveOnce(form, async (session) => {
    const posted = readForm(form);
    const { id, siteName, attentionTo, billing } = posted as unknown as SiteFields;
    const send = () => crmCommands.location.edit.for(session, clientID, id, posted);
    const reply = await sendOnce(send, form);
    // If the device can't keep the place, a further try changes it and doesn't make a second one.
    fillForm(form, { id: reply.id });
    const place: NewLocation = {
      ...billing,
      id: reply.id,
      siteName,
      sitename: siteName,
      attentionto: attentionTo,
      type: reply.type,
      clientid: clientID,
      cachedata: reply.data,
    };
    await locations.edit.for(session, clientID, reply.id, { ...place });
    if (session.signal.aborted) return;
    void sync.init(['tables']);
    if (tellIfLeft(form, 'tables')) return;
    if (modalType) handBack(modalType, place, customCallback);
    else toClient();
    closePopup(POPUP);
  });
}

pages.onInit('clientlocationedit', init);
