/*
 * Loads a client and one of its contacts, or the beginnings of a new one, into a form, and saves
 * what people make of it. Opening puts the ids and the contact's data on the shared page object
 * and then opens the page, whose init handler reads them back to fill the form. Saving reads the
 * form itself, sends it to the server and then stores the contact on the device with what the
 * reply says. The rows of details are left to the detail editor, which numbers them with a counter
 * on that same object.
 */
import { clientName, client as clients } from '../../../api/db/crm/client';
import { type Contact, contact as contacts } from '../../../api/db/crm/contact';
import { settings } from '../../../api/db/crm/settings';
import { transactionError } from '../../../api/db/error-report';
import { crmCommands } from '../../../api/network/catalogue/crm';
import { sync } from '../../../api/sync';
import { type Id, isSetId, sameId } from '../../../core/values';
import { fillForm, find, on, pages, readForm, selectOrAddValue } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { sendOnce, tellIfLeft } from '../../../shell/send-once';
import {
  addDefaultDetails,
  addDetails,
  addEmptyDetail,
  type EditedDetail,
  followDetails,
  withCompanyDetails,
} from '../details/detail-editor';
import { saveOnce } from '../save';
import tClientContactEditEntry from './tClientContactEditEntry.hbs';
import tClientContactEditPage from './tClientContactEditPage.hbs';
import './contact.css';

interface ContactFields extends Partial<Omit<Contact, 'cacheData'>> {
  cacheData?: EditedDetail[];
}

/** The card that people go back to is busy with the same tables at first. */
const SYNC_AFTER = 1000;

/** The form in which people add and change a client's contacts. */
export const clientEditContactPage = {
  clientID: 0 as Id,
  /** 0 for a new one. */
  contactID: 0 as Id,
  /** With what the form begins. */
  contactData: {} as ContactFields,
  detailNumber: 0,

  open,
  init,
  save,
  addDefaultVariables,
  addCustomDetail,
};
/**
 * The functions below share their state through this object, and the detail editor raises its
 * detailNumber with each row.
 */
const editor = clientEditContactPage;

/** `defaults` are for a new contact. */
async function open(
  clientID: Id,
  contactID: Id = 0,
  defaults: Omit<ContactFields, 'cacheData'> = {},
): Promise<void> {
  // Each wait below is followed by a look at this signal, so a page that people have left in the
  // meantime doesn't open over the newer one.
  const signal = pages.beginNavigation();
  const client = await clients.load.promise(clientID).catch(transactionError);
  if (!client || signal.aborted) return;
  const contact = client.contacts.find(({ id }) => sameId(id, contactID));
  if (isSetId(contactID) && !contact) {
    // A synchronisation has taken the contact away since the client was drawn.
    toClient();
    return;
  }
  const { variables } = await settings.load();
  if (signal.aborted) return;
  // For a new contact this stays undefined, by which withCompanyDetails knows to fill in the
  // company's own values. Stored details come back from it as the same objects, so `includes` can
  // tell them from those it adds.
  const stored = contact?.cacheData;
  // The company's own details go by the names that it has given them.
  const cacheData = withCompanyDetails(variables, stored).map((detail) => ({
    ...detail,
    isNamed: !stored?.includes(detail),
  }));
  // cacheData comes last so that the completed list replaces the contact's stored one.
  const contactData: ContactFields = { ...(contact ?? defaults), cacheData };
  // This has to come before the page opens, because init takes its data from here.
  Object.assign(editor, { clientID, contactID, contactData });
  pages.open(
    'clientcontactedit',
    tClientContactEditPage({ companyName: clientName(client.details) }),
  );
}

const toClient = (): void => void window.clientviewPage?.open();

const host = (): HTMLElement => find(document, '[data-name="clientcontactedit"]');
const rows = (): HTMLElement => find(host(), '.custom-field-container');

function init(): void {
  const content = find(host(), '#clientcontacteditPage_content');
  content.innerHTML = tClientContactEditEntry();
  on(host(), 'click', '.client-edit-save-button', () => void save());
  on(host(), 'click', '.contact-edit-back', toClient);
  on(content, 'click', '.btn-add-custom', addCustomDetail);
  // The handlers sit on the container, so they also serve rows that are added later.
  followDetails(rows());

  const { clientID, contactID, contactData } = editor;
  // The title goes its own way because a stored one may be missing from the list and then has to
  // be added to it.
  const { title, cacheData = [], ...names } = contactData;
  fillForm(content, names);
  if (title) selectOrAddValue(find(content, '[name="title"]'), title);
  if (isSetId(contactID)) fillForm(content, { clientID });
  else addDefaultVariables();
  // The defaults of a new contact are already in place here. If the counter stood at 0, Mobile and
  // Email have 0 and 1, and the company's details start at 2.
  addDetails(editor, rows(), cacheData);
}

function addDefaultVariables(): void {
  addDefaultDetails(editor, rows());
}

function addCustomDetail(): void {
  addEmptyDetail(editor, rows());
}

async function save(): Promise<void> {
  const form = find(host(), '#form_editcontact');
  const posted = readForm(form);
  const { id = 0, firstName, lastName, title } = posted as Record<string, string>;
  // Spaces alone don't count as a name, but either of the two names is enough.
  if (!`${firstName}${lastName}`.trim()) {
    void dialogs.alert('Please enter a first name or last name.', 'Error');
    return;
  }
  const { clientID } = editor;
  await saveOnce(form, async (session) => {
    const send = () => crmCommands.contact.edit.for(session, clientID, id, posted);
    const reply = await sendOnce(send, form);
    // If the device can't keep the contact, a further try changes it and doesn't make a second one.
    fillForm(form, { id: reply.id });
    // The full name and the details are stored as the server returned them, the other fields as
    // they were typed.
    const row = { name: reply.name, firstName, lastName, title, cacheData: reply.data };
    // The contact is stored before the session is looked at: if that has ended, only the
    // synchronisation and the way back are skipped.
    await contacts.edit.for(session, reply.id, clientID, row);
    if (session.signal.aborted) return;
    // Set before the check for a form that was left, so the tables are synchronised in either
    // case.
    setTimeout(() => void sync.init(['tables']), SYNC_AFTER);
    if (!tellIfLeft(form, 'tables')) window.clientviewPage?.open(clientID);
  });
}

pages.onInit('clientcontactedit', init);
