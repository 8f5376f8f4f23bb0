import { crm } from '../../../api/crm';
import { clientName } from '../../../api/db/crm/client';
import { type AccountsSettings, settings } from '../../../api/db/crm/settings';
import { accountCommands } from '../../../api/network/catalogue/accounts';
import { dateFormatTokens, zoneDate } from '../../../core/dates';
import { Latest } from '../../../core/latest';
import { readTime } from '../../../core/read-time';
import { unixTime } from '../../../core/unix-time';
import { type Id, isOn, isSetId } from '../../../core/values';
import { activePage, closePopup, loadedPage, pages } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { currentSession } from '../../../records/session';
import { generatePopup } from '../../../shell/popups/generic-popup';
import { ask } from '../ask';
import { convertQuote, wantsInvoice } from '../convert-quote';
import { documentKinds, documentWord, kindOf, mayOpenDocument } from '../documents';
import type { BackPage } from '../way-back';
import { isJobs } from './billing';
import { processDateFromBillingTerms } from './due-date';
import {
  type DocumentValues,
  type EditedWord,
  editing,
  isOverJob,
  POPUP,
  TEMPLATE,
} from './editing';
import { followPriceLists } from './follow-price-lists';
import { init } from './init';
import { openJob, takesUnlinked } from './job-link';
import { readPriceLists } from './price-lists';
import tInvoiceEditPage from './tInvoiceEditPage.hbs';
import './tInvoiceEditPopup.hbs';

interface Opening {
  id: Id;
  type: EditedWord;
  backpage: BackPage;
  /** What is known of a new document. */
  values: DocumentValues;
  leadID: Id;
  inModal: boolean;
}

/** A document, 0 for a new one that begins with these values, or with what a lead says. */
type Open = (
  id?: Id | null | false,
  type?: string,
  backpage?: BackPage,
  values?: object | null | false,
  leadID?: Id | null | false,
) => Promise<void>;

/** On a page of its own. */
export const open: Open = (...given) => openEditor(opening(false, ...given));

/** Over the page. */
export const openInvoiceModal: Open = async (...given) => {
  closePopup(POPUP);
  await openEditor(opening(true, ...given));
};

/** The quote or invoice of a lead: the office knows whether there is one, and fills in a new one. */
export const openFromLead = (leadID: Id, type: string, backpage: BackPage): Promise<void> =>
  open(0, type, backpage, undefined, leadID);

function opening(
  inModal: boolean,
  ...[id, type = 'invoice', backpage = '', values, leadID]: Parameters<Open>
): Opening {
  const isFromCard = backpage === 'clientview' && !isSetId(id);
  return {
    id: id || 0,
    type: documentWord(type) ?? (type as EditedWord),
    backpage,
    values: isFromCard ? clientOfCard() : { ...values },
    leadID: leadID || 0,
    inModal,
  };
}

function clientOfCard(): DocumentValues {
  const card = loadedPage('clientviewPage');
  return card ? { billingname: clientName(card.viewData.details), clientid: card.id } : {};
}

/** The editor that was asked for last is the one that opens. */
const openings = new Latest();

async function openEditor(opening: Opening): Promise<void> {
  const { id, type, backpage, inModal } = opening;
  if (!mayOpenDocument(type, 'create')) return;
  const job = isOverJob(backpage) && !isSetId(id) ? openJob() : undefined;
  if (job && (await takesUnlinked(job, backpage === 'job-view-modal-cal'))) return;
  const session = currentSession();
  const place = inModal ? activePage()?.signal : pages.beginNavigation();
  const signal = openings.begin(session.signal, place);
  const document = await findDocument(opening);
  if (!document) return;
  const lists = await readPriceLists(session.companyID, document.type);
  if (signal.aborted) return;
  Object.assign(editing, { ...document, ...lists, backpage, inModal });
  const screen = screenOf(document.type, inModal, isJobs(backpage));
  if (!inModal) {
    pages.open('invoiceedit', tInvoiceEditPage(screen));
    return;
  }
  const title = document.type === 'quote' ? 'Quote' : 'Invoice';
  const popup = generatePopup(POPUP, title, 'tInvoiceEditPopup', screen);
  init();
  followPriceLists(popup.signal);
}

type Found = Pick<Opening, 'id' | 'type'> & { data: DocumentValues };

/** What is to be edited; nothing when people have been told why they can't. */
async function findDocument(opening: Opening): Promise<Found | undefined> {
  const { id, leadID, type } = opening;
  if (!isSetId(id) && !isSetId(leadID)) return { id: 0, type, data: await newDocument(opening) };
  const load = (documentID: Id): Promise<DocumentValues | undefined> =>
    ask(accountCommands.invoice.load, documentID, leadID, type === TEMPLATE ? '' : type);
  const data = await load(id);
  if (!data) return undefined;
  if (isOn(data.cantEdit)) {
    void dialogs.alert(String(data.cantEditMessage ?? ''), 'Error', 'Ok');
    return undefined;
  }
  const found: Found = { id: data.id ?? id, type, data };
  if (!isSetId(found.id)) {
    // A lead's new document keeps its lead, whatever the office has filled in.
    if (!isSetId(data.leadid)) data.leadid = leadID;
    return found;
  }
  const kind = kindOf(data, type);
  if (kind === type) return found;
  if (kind !== 'quote' || isSetId(id)) {
    return mayOpenDocument(kind, 'create') ? { ...found, type: kind } : undefined;
  }
  // People have asked for the invoice of a lead that has a quote.
  const made = (await wantsInvoice()) && (await convertQuote(found.id, data.invoicenumber ?? ''));
  const invoice = made && (await load(made.id));
  if (!invoice) return undefined;
  invoice.reference ||= invoice.invoicenumber || '';
  return { id: made.id, type, data: invoice };
}

/** With the company's usual texts and dates. */
async function newDocument(opening: Opening): Promise<DocumentValues> {
  const { type, values, leadID, inModal } = opening;
  const company = await settings.load();
  const invoicedate = isSetId(values.invoicedate) ? values.invoicedate : unixTime();
  const data: DocumentValues = {
    ...values,
    invoicedate,
    title: company.quoteTitle,
    terms: type === 'pay' ? company.purchaseTerms : company.quoteTC,
    summary: company.quoteSummary,
    expectedpaydate: dueDate(type, company, inModal ? Number(invoicedate) : unixTime()),
    leadid: leadID,
  };
  // The prices of a template go by the tax and currency with which it was written.
  const kept = type === TEMPLATE ? values : {};
  const { invoiceTaxType, invoiceDefaultCurrency } = company.settings;
  data.taxtype = kept.taxtype ?? invoiceTaxType ?? values.taxtype;
  data.currency = kept.currency ?? invoiceDefaultCurrency ?? values.currency;
  if (inModal && isSetId(values.clientid)) await agreeDueDate(type, company, data);
  return data;
}

/** A phrase that can't be read means today. */
function dueDate(type: EditedWord, company: AccountsSettings, from: number): number {
  const { defaultQuoteExpiry, defaultSalesDueDate } = company;
  return readTime(type === 'quote' ? defaultQuoteExpiry : defaultSalesDueDate, from) || unixTime();
}

/** A job's document is due as its client has agreed. */
async function agreeDueDate(
  type: EditedWord,
  company: AccountsSettings,
  data: DocumentValues,
): Promise<void> {
  if (type === 'quote') {
    data.expectedpaydate = dueDate(type, company, unixTime());
    return;
  }
  const client = await crm.loadClient(data.clientid as Id).catch(() => undefined);
  const terms = client?.details.billingTerms ?? undefined;
  if (terms === undefined) return;
  const date = zoneDate(dateFormatTokens(), data.invoicedate as Id);
  const due = readTime(processDateFromBillingTerms(date, terms) ?? '');
  if (due !== false) data.expectedpaydate = due;
}

interface Screen {
  inModal: boolean;
  isClientGiven: boolean;
  title: string;
  isTemplate: boolean;
  isPurchase: boolean;
  /** A title, a summary and terms. */
  hasTexts: boolean;
  captions: object;
}

/** What the editor's template draws by the kind of the document. */
function screenOf(type: EditedWord, inModal: boolean, isClientGiven: boolean): Screen {
  const word = documentWord(type);
  const kind = word && documentKinds[word];
  return {
    inModal,
    isClientGiven,
    title: kind?.title ?? 'Invoice',
    isTemplate: type === TEMPLATE,
    isPurchase: word === 'pay',
    hasTexts: !['invoice', 'pay', TEMPLATE].includes(type),
    captions: kind?.editor ?? { date: 'Quoted On', due: 'Expiry', number: 'Quote Number' },
  };
}
