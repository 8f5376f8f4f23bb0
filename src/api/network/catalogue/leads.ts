import type { Id } from '../../../core/values';
import { type Asks, family, type Row, whenNew } from './command';

export interface Lead {
  title: string;
  clientID: Id;
  clientName: string;
  contactID: Id;
  contactName: string;
  contactMobile: string;
  contactEmail: string;
  primaryAddress: string;
  leadReference: string;
  /** Notes. */
  details: string;
  /** Its quote or invoice, 0 without one. */
  invoiceID: Id;
  invoiceNumber: string;
  relatedto: { job?: unknown };
}

const lead = family('lead');

export const leads = {
  fetchLeadList: lead.command(
    'list',
    (data: { clientID: Id; pipelineID: Id }): Asks<{ data: Row[] }> => ({
      payload: JSON.stringify(data),
    }),
  ),
  loadLead: lead.command('load', (id: Id): Asks<Lead> => ({ id })),
  editLeadStatus: lead.command(
    'editStatus',
    (id: Id, status: Id): Asks<{ newData: Row }> => ({ id, status }),
  ),
  editLead: lead
    .sent({ once: whenNew('id') })
    .command(
      'edit',
      (id: Id, data: Row): Asks<{ success: Id }> => ({ id, payload: JSON.stringify(data) }),
    ),
};
