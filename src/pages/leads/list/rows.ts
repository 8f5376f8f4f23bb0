import { type ContactDetail, readContactDetails } from '../../../api/db/crm/contact-details';
import type { LeadStatus } from '../../../api/db/lead';
import {
  type MadeFromLead,
  madeFromLead,
  readMadeFromLead,
} from '../../../api/network/catalogue/leads';
import { date } from '../../../core/dates';
import { formatMobileNumber, ownCallingCode } from '../../../core/dialling-codes';
import { readAmount } from '../../../core/numbers';
import type { Id } from '../../../core/values';
import '../../../shell/template-helpers';
import tLeadList from './tLeadList.hbs';
import tLeadListNoSwipe from './tLeadListNoSwipe.hbs';

/** A lead as the server lists it. */
interface SentLead {
  id: Id;
  title: string;
  clientid: Id;
  clientname: string;
  contactid: Id;
  contactname: string;
  details: string;
  status: Id;
  expectedvalue: Id;
  percentage: Id;
  created: Id;
  /** The title of the group that starts with it. */
  lastTitle?: string;
}

interface Chip {
  tagClass: string;
  tagText: string;
}

/** The same with what people are shown and offered. The search goes by all of it. */
export interface ListedLead extends SentLead {
  cacheData: ContactDetail[];
  relatedto: MadeFromLead;
  createdText: string;
  /** The number that is called. */
  primaryContactPhone: string;
  /** The number that is texted. */
  Mobile?: string;
  Email: string;
  pipelinevalue: number;
  leadstatusname?: string;
  chips: Chip[];
  jobText: string;
  quoteText: string;
  quoteID: Id;
  quoteCss: string;
  invoiceText: string;
  invoiceID: Id;
  invoiceCss: string;
}

/** Completes a lead in place, also one that has been read before and changed since. */
export function readLead(sent: object, stages: Record<string, LeadStatus>): ListedLead {
  const lead = sent as ListedLead;
  lead.cacheData = readContactDetails(lead.cacheData);
  lead.relatedto = readMadeFromLead(lead.relatedto);
  // The row leaves out an expected value of 0, which some servers send as text.
  const worth = readAmount(lead.expectedvalue);
  if (worth === 0) lead.expectedvalue = 0;
  lead.pipelinevalue = Number(worth) * Number(lead.percentage);
  lead.created = Number(lead.created);
  lead.createdText = date('dS M Y h:i:a', lead.created);
  Object.assign(lead, waysToReach(lead.cacheData), whatBecameOf(lead));
  const stage = Object.values(stages).find(({ id }) => Number(id) === Number(lead.status));
  lead.leadstatusname = stage?.title;
  if (stage) lead.chips.unshift({ tagClass: 'tag-grey', tagText: stage.title });
  return lead;
}

/** People call the first number and text the last mobile one. */
function waysToReach(
  details: readonly ContactDetail[],
): Pick<ListedLead, 'primaryContactPhone' | 'Mobile' | 'Email'> {
  const ways = { primaryContactPhone: '', Mobile: undefined as string | undefined, Email: '' };
  for (const detail of details) {
    const value = String(detail.value ?? '').trim();
    if (!value) continue;
    switch (kindOf(detail)) {
      case 'Mobile':
        ways.primaryContactPhone ||= value;
        detail.extra ||= ownCallingCode();
        ways.Mobile = formatMobileNumber(detail.extra, value);
        break;
      case 'Home Phone':
      case 'Work Phone':
        ways.primaryContactPhone ||= value;
        break;
      case 'Email':
        ways.Email = value;
    }
  }
  return ways;
}

function kindOf({ type, datatype }: ContactDetail): string {
  if (datatype === 'Mobile' || datatype === 'Phone') return 'Mobile';
  return datatype === 'Email' ? 'Email' : type;
}

/** People open what there is already, the latest of it, and make the rest. */
function whatBecameOf({ relatedto }: ListedLead): Partial<ListedLead> {
  const jobs = madeFromLead(relatedto, 'job');
  const quoteID = madeFromLead(relatedto, 'quo').at(-1) ?? 0;
  const invoiceID = madeFromLead(relatedto, 'inv').at(-1) ?? 0;
  const chips = jobs.map(() => ({ tagClass: 'bg-blue', tagText: 'Job' }));
  if (invoiceID) chips.push({ tagClass: 'tag-actual-orange', tagText: 'Invoice' });
  else if (quoteID) chips.push({ tagClass: 'tag-someother-red', tagText: 'Quote' });
  return {
    chips,
    quoteID,
    invoiceID,
    jobText: jobs.length > 0 ? 'View Job' : 'Convert to Job',
    quoteText: quoteID ? 'View Quote' : 'Convert to Quote',
    quoteCss: invoiceID ? 'display: none;' : '',
    invoiceText: invoiceID ? 'View Invoice' : 'Convert to Invoice',
    invoiceCss: '',
  };
}

/** A lead that is only to be picked has nothing to swipe for. */
export const leadRow = (lead: ListedLead, isPicked: boolean): string =>
  (isPicked ? tLeadListNoSwipe : tLeadList)(lead);

/** Whether any text or number of a lead holds what people look for, in the same letters. */
export const holdsText = (lead: ListedLead, wanted: string): boolean =>
  Object.values(lead).some(
    (value) => typeof value !== 'object' && String(value ?? '').includes(wanted),
  );
