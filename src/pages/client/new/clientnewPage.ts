import { type ClientRecord, client as clients } from '../../../api/db/crm/client';
import { contact as contacts } from '../../../api/db/crm/contact';
import type { ContactDetail } from '../../../api/db/crm/contact-details';
import { location as locations } from '../../../api/db/crm/location';
import { settings } from '../../../api/db/crm/settings';
import { transactionError } from '../../../api/db/error-report';
import { crmCommands } from '../../../api/network/catalogue/crm';
import { sync } from '../../../api/sync';
import { type Id, isOn, isSetId, sameId } from '../../../core/values';
import { myNS, quillavenState } from '../../../namespace';
import { fillForm, find, on, pages, readForm, selectOrAddValue } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { appFlags } from '../../../records/permissions';
import { initGoogleLookup } from '../../../shell/maps/address-lookup';
import type { AddressParts } from '../../../shell/maps/address-parts';
import { sendOnce, tellIfLeft } from '../../../shell/send-once';
import { fillAddress, foundAddress } from '../address';
import {
  addDefaultDetails,
  addDetails,
  addEmptyDetail,
  followDetails,
  withCompanyDetails,
} from '../details/detail-editor';
import { saveOnce } from '../save';
import { namesIn } from '../stored-names';
import tClientNew from './tClientNew.hbs';
import tClientNewPage from './tClientNewPage.hbs';
import '../contact/contact.css';
import '../location/location.css';

/** With what the form begins, by the names of its fields. Empty in another screen's popup. */
interface ClientFields extends Record<string, unknown> {
  /** 0 for a new client. */
  id?: Id;
  cacheData?: ContactDetail[];
}

/** The screen that people go on to is busy with the same tables at first. */
const SYNC_AFTER = 7500;

/**
 * The form for a new client, on a page of its own or in a popup of whoever needs one. On the page
 * people also change the billing details of a client.
 */
export const clientnewPage = {
  data: {} as ClientFields,
  /** Gets the saved client in the place of its card. */
  saveCallback: null as ((clientID: Id) => void) | null,
  detailNumber: 0,

  open,
  init,
  save,
  chkSameAsBilling,
  lookupClear: (): void => fillAddress(newestForm(), 'billing', {}),
  lookupResult: (address: AddressParts): void =>
    fillAddress(newestForm(), 'billing', foundAddress(address)),
  shippingLookupClear: (): void => fillAddress(newestForm(), 'shipping', {}),
  shippingLookupResult: (address: AddressParts): void =>
    fillAddress(newestForm(), 'shipping', foundAddress(address)),
  addDefaultVariables,
  addCustomDetail,
};
const editor = clientnewPage;

async function open(id?: Id | null | false): Promise<void> {
  if (isOn(quillavenState.offlineMode)) {
    void dialogs.alert('Unable to create Clients in offline mode.', 'Offline Mode');
    return;
  }
  if (!appFlags(myNS.flags.PHONE_CONTACTS)) {
    void dialogs.alert('You do not have the required permission to create Contacts.', 'Error');
    return;
  }
  const signal = pages.beginNavigation();
  const { variables } = await settings.load();
  let data: ClientFields = { id: 0, cacheData: withCompanyDetails(variables) };
  if (isSetId(id)) {
    const client = await clients.load.promise(id).catch(transactionError);
    if (!client) return;
    if (!isSetId(client.details.id)) {
      // The device has lost the client to a synchronisation. An empty form, saved, would wipe the server's.
      if (!signal.aborted) window.clientlistPage?.open();
      return;
    }
    const fields = billingDetails(client);
    data = { ...fields, id, cacheData: withCompanyDetails(variables, fields.cacheData ?? []) };
  }
  if (signal.aborted) return;
  Object.assign(editor, { data, saveCallback: null });
  pages.open('clientnew', tClientNewPage());
}

/** A client as the form shows it: with the contact and the place that its bills go to. */
function billingDetails({ details, contacts, locations }: ClientRecord): ClientFields {
  const contact = contacts.find(({ id }) => sameId(id, details.primaryContact)) ?? contacts[0];
  const place = locations.find(({ id }) => sameId(id, details.primaryAddressID)) ?? locations[0];
  // The lists show the main type and status; the others go along unseen.
  const [contactType, ...otherTypes] = namesIn(details.clientType);
  const [status, ...otherStatuses] = namesIn(details.status);
  return {
    company_name: details.companyName,
    source: details.source,
    firstName: contact?.firstName,
    lastName: contact?.lastName,
    title: contact?.title ?? '',
    contactType,
    contactTypeOther: otherTypes.join(),
    status,
    statusOther: otherStatuses.join(),
    cacheData: contact?.cacheData,
    'billing[address1]': place?.address1,
    'billing[address2]': place?.address2,
    'billing[city]': place?.city,
    'billing[postcode]': place?.postcode,
    'billing[state]': place?.state,
    'billing[country]': place?.country,
    'shipping[same]': 1,
  };
}

/** A popup lies over the page and comes after it in the document. */
const newestForm = (): HTMLElement =>
  [...document.querySelectorAll<HTMLElement>('#form_newclient')].at(-1) as HTMLElement;

const rows = (): HTMLElement => find(newestForm(), '.custom-field-container');

function init(): void {
  const content = document.querySelector('#newClient_content');
  if (content) content.innerHTML = tClientNew();
  const form = newestForm();
  const host = form.closest('.page, .popup') as HTMLElement;
  on(host, 'click', '.client-new-save-button', () => void save());
  on(host, 'click', '.client-new-back', () => window.clientlistPage?.open());
  on(form, 'click', '.btn-add-custom', addCustomDetail);
  on(form, 'change', '#sameAsBilling', chkSameAsBilling);
  followDetails(rows());
  void initGoogleLookup(find(form, '#billing_address1'), editor.lookupClear, editor.lookupResult);

  const { cacheData = [], ...fields } = editor.data;
  if (!isSetId(fields.id)) addDefaultVariables();
  addDetails(editor, rows(), cacheData);
  fillForm(form, fields);
  for (const name of ['title', 'contactType', 'status']) {
    const stored = fields[name];
    if (typeof stored === 'string') selectOrAddValue(find(form, `[name="${name}"]`), stored);
  }
}

function addDefaultVariables(): void {
  addDefaultDetails(editor, rows());
}

function addCustomDetail(): void {
  addEmptyDetail(editor, rows());
}

function chkSameAsBilling(): void {
  const form = newestForm();
  const { checked } = find<HTMLInputElement>(form, '#sameAsBilling');
  find(form, '.client-shipping').hidden = checked;
  const street = find<HTMLInputElement>(form, '#shipping_address1');
  void initGoogleLookup(street, editor.shippingLookupClear, editor.shippingLookupResult);
}

async function save(): Promise<void> {
  const form = newestForm();
  const posted = readForm(form);
  if (!posted.firstName && !posted.company_name) {
    find(form, '[name="company_name"]').focus();
    void dialogs.alert(
      'Please enter either a billing name and/or firstname/lastname.',
      'Error',
      'Ok',
    );
    return;
  }
  await saveOnce(
    form,
    async (session) => {
      const { id, company_name, firstName, lastName } = posted;
      const reply = await sendOnce(
        () => crmCommands.client.new.for(session, posted),
        form,
        // The details of a known client may be sent twice: what is changed next is something else.
        isSetId(id) ? '' : `client ${[company_name, firstName, lastName].join(' ')}`,
      );
      const { clientID, contactID, billingAddress, shippingAddress } = reply;
      // If the device can't keep the client, a further try changes it and doesn't make a second one.
      fillForm(form, { id: clientID });
      setTimeout(() => void sync.init(['tables']), SYNC_AFTER);
      // Until the next synchronisation, bills and forms find the client's main address by this too.
      const row = { primaryAddressID: billingAddress.id, ...reply.data };
      await clients.edit.for(session, clientID, row);
      await contacts.edit.for(session, contactID, clientID, reply.primaryContact);
      await locations.edit.for(session, clientID, billingAddress.id, billingAddress);
      if (shippingAddress) {
        locations.edit
          .for(session, clientID, shippingAddress.id, shippingAddress)
          .catch(transactionError);
      }
      if (session.signal.aborted) return;
      if (tellIfLeft(form, 'tables')) return;
      if (editor.saveCallback) editor.saveCallback(reply.success);
      else window.clientviewPage?.open(reply.success);
    },
    dialogs.alert,
  );
}

pages.onInit('clientnew', init);
