import { type Id, isSetId, recordIn } from '../../../core/values';
import { type Asks, family, ofExisting, type Row, whenNew } from './command';

/** What has been made of a lead: the documents' ids by themselves. */
export type MadeFromLead = Partial<Record<'job' | 'quo' | 'inv', Record<string, Id>>>;

export interface Lead {
  id: Id;
  title: string;
  clientID: Id;
  clientName: string;
  contactID: Id;
  contactName: string;
  contactMobile: string;
  contactEmail: string;
  primaryAddress: string;
  /** False without one. */
  leadReference: string | false;
  /** Notes, false without any. */
  details: string | false;
  /** How to reach the contact; `readContactDetails` reads it. */
  cacheData: unknown;
  pipelineID: Id;
  /** The id of its stage. */
  status: Id;
  /** In per cent. */
  success: Id;
  expectedValue: Id;
  expectedCloseDate: string;
  /** Its quote or invoice, 0 without one. */
  invoiceID: Id;
  invoiceNumber: string;
  relatedto: MadeFromLead;
  history: unknown;
}

/** Lists send it as JSON text. Whatever can't be read names no document. */
export const readMadeFromLead = (sent: unknown): MadeFromLead => recordIn(sent);

/** The ids of the jobs, quotes or invoices made from a lead, the oldest first. */
export function madeFromLead(relatedto: unknown, kind: keyof MadeFromLead): Id[] {
  const ids = readMadeFromLead(relatedto)[kind];
  return (typeof ids === 'object' && ids ? Object.values(ids) : [ids]).filter(isSetId);
}

const lead = family('lead');

/** A lead that is new, or brings a new client along, would add it again. */
function addsMore(command: Row): boolean {
  const { clientType }: Row = { ...recordIn(command.payload) };
  return whenNew('id')(command) || clientType === 'new';
}

export const leadCommands = {
  fetchLeadList: lead.repeatable.command(
    'list',
    (data: { clientID: Id; pipelineID: Id }): Asks<{ data: Row[] }> => ({
      payload: JSON.stringify(data),
    }),
  ),
  loadLead: ofExisting(
    'lead',
    lead.repeatable.command('load', (id: Id): Asks<Lead> => ({ id })),
    ({ id, title }) => isSetId(id) || Boolean(title),
  ),
  editLeadStatus: lead.repeatable.command(
    'editStatus',
    (id: Id, status: Id): Asks<{ newData: Row }> => ({ id, status }),
  ),
  editLead: lead
    .sent({ once: addsMore })
    .command(
      'edit',
      (id: Id, data: Row): Asks<{ success: Id }> => ({ id, payload: JSON.stringify(data) }),
    ),
};
