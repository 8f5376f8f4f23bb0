/*
 * Carries a lead over into a job. leadOpening only translates the lead into editor values and
 * touches no form; searchLead lets people pick a lead, loads it and passes it to takeLead, which
 * writes those values into the open editor. There the client must be taken and the address typed
 * before the places are looked up, because that step reads both.
 */
import { type Lead, leadCommands } from '../../../api/network/catalogue/leads';
import { failureText } from '../../../api/network/catalogue/notices';
import { type Id, isSetId, sameId } from '../../../core/values';
import { myNS } from '../../../namespace';
import { find, pageToShow } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { appFlags } from '../../../records/permissions';
import { changeLocationIntoDropdown, typeLocation } from '../details/location';
import { type ClientDetails, control, type Details, editor, editorForm, put } from '../editor';
import { linkDocument } from '../invoice/choice';
import { takeClient } from './client';

const leadText = (lead: Partial<Lead>, leadID: Id): string => `${lead.title || 'Lead'} #${leadID}`;

/**
 * A lead without a set document id has no document, even if it names a number. With id 5 and
 * number 12 the text is '#12'.
 */
const documentOf = ({ invoiceID, invoiceNumber }: Partial<Lead>): Details['invoice'] =>
  isSetId(invoiceID) ? { id: invoiceID, text: `#${invoiceNumber ?? ''}` } : undefined;

/** What a new job takes over from a lead. */
export function leadOpening(
  leadID: Id,
  lead: Partial<Lead>,
): { leadID: Id; crmDetails: ClientDetails; details: Details } {
  return {
    leadID,
    crmDetails: {
      crmID: lead.clientID ?? 0,
      contactID: lead.contactID ?? 0,
      billingName: lead.clientName ?? '',
      contactName: lead.contactName ?? '',
      primaryAddress: '',
      WorkPhone: '',
      Mobile: lead.contactMobile ?? '',
      Email: lead.contactEmail ?? '',
    },
    details: {
      jobBillingID: lead.clientID,
      jobContactID: lead.contactID,
      jobnew_leadID: leadID,
      jobLeadImport: leadText(lead, leadID),
      job_title: lead.title,
      job_jobNumber: isSetId(lead.leadReference) ? lead.leadReference : undefined,
      jobNotes: lead.details || '',
      jobLocation: lead.primaryAddress,
      invoice: documentOf(lead),
    },
  };
}

/** Lets people pick a lead and takes over what it says. */
export async function searchLead(): Promise<void> {
  if (!appFlags(myNS.flags.PHONE_LEADS)) {
    await dialogs.alert('You do not have the required permission to view leads.', 'Error');
    return;
  }
  const form = editorForm();
  const list = await pageToShow('leadlistPage');
  // Leaving the picker rejects its promise; the 0 stands for no lead and ends the search quietly.
  const leadID = await list.openModalPicker().catch(() => 0);
  if (!isSetId(leadID)) return;
  try {
    const lead = await leadCommands.loadLead.promise(leadID);
    // The editor may have been closed or drawn anew while the lead loaded, and the values must not
    // land in another job's form.
    if (form.isConnected) await takeLead(leadID, lead);
  } catch (failure) {
    await dialogs.alert(failureText(failure));
  }
}

async function takeLead(leadID: Id, lead: Lead): Promise<void> {
  const { crmDetails, details } = leadOpening(leadID, lead);
  Object.assign(editor, { leadID, leadDetails: lead });
  put({
    leadID,
    title: details.job_title ?? '',
    jobNumber: lead.leadReference || '',
    description: details.jobNotes,
  });
  find<HTMLInputElement>(editorForm(), '#jobLeadImport').value = leadText(lead, leadID);
  // The billing name is passed as the text to show, so the contact is not added behind it.
  takeClient(crmDetails, crmDetails.billingName);
  find(editorForm(), '#job_invoice_open').textContent = 'Add';
  // Kept before it is overwritten, for the comparison below. If the former lead brought document
  // 12 and the field still holds 12, a lead without a document clears it; a 15 chosen by hand
  // stays.
  const former = editor.details.invoice;
  editor.details.invoice = details.invoice;
  if (details.invoice) linkDocument(details.invoice.id, lead.invoiceNumber);
  else if (sameId(control('invoiceID').value, former?.id)) put({ invoiceID: 0 });
  typeLocation(lead.primaryAddress ?? '');
  // The address belongs to the job here: if none of the client's places matches, it is kept as an
  // entry of its own instead of giving way to the first place.
  await changeLocationIntoDropdown(true);
}
