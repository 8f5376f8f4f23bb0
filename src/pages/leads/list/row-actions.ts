import { isSetId } from '../../../core/values';
import { pageToShow } from '../../../page-kit';
import { emailContact } from '../../../shell/messages/email-contact';
import { writeSMS } from '../../../shell/messages/write-sms';
import { pick } from './picker';
import { state } from './state';
import { statusPicker } from './status-picker';

/** What people do with a lead, by the class of what they tap. */
export const rowActions: Record<string, (link: HTMLElement) => unknown> = {
  'leadlist-load-lead': loadLead,
  'lead-stage': (link) => statusPicker.init(link),
  async 'lead-quote'({ dataset: { key = 0, quoteId } }) {
    if (isSetId(quoteId)) {
      const wantsNew = await (await pageToShow('quoteviewPage')).open(quoteId, 'leadlist');
      if (!wantsNew) return;
    }
    (await pageToShow('invoiceEditPage')).openFromLead(key, 'quote', 'leadlist');
  },
  async 'lead-invoice'({ dataset: { key = 0, invoiceId } }) {
    if (isSetId(invoiceId)) {
      const wantsNew = await window.invoiceviewPage?.open(invoiceId, 'invoice', 'leadlist');
      if (!wantsNew) return;
    }
    (await pageToShow('invoiceEditPage')).openFromLead(key, 'invoice', 'leadlist');
  },
  'lead-job': async ({ dataset: { key = 0 } }) =>
    (await pageToShow('jobnewPage')).openFromLead(key),
  'lead-sms': smsModal,
  'lead-email': email,
};

/** People tap twice, or on the row beside the one they want. */
const SETTLE = 200;

let tapTimer: ReturnType<typeof setTimeout> | undefined;

/** Opens the lead that was tapped last, or gives it to the screen for which people pick one. */
export function loadLead(row: HTMLElement): void {
  const { key = 0 } = row.dataset;
  const host = row.closest('#leadlistPage');
  clearTimeout(tapTimer);
  tapTimer = setTimeout(() => {
    if (!host?.isConnected) return;
    if (state.inModal) pick(key);
    else window.leadnewPage?.open(key);
  }, SETTLE);
}

export function smsModal({ dataset }: HTMLElement): void {
  const { key: contactID = 0, mobile: to, leadId: leadID } = dataset;
  writeSMS({ to, contactID, leadID });
}

function email({ dataset }: HTMLElement): void {
  const { key: to, contactid: contactID = 0, leadId: leadID } = dataset;
  emailContact(contactID, to, { leadID });
}
