import { type Id, isSetId, recordIn } from '../../core/values';
import { myNS } from '../../namespace';
import { fillForm, find, selectOrAddValue } from '../../page-kit';
import { appFlags } from '../../records/permissions';
import { priorityIn } from '../job/read-job';
import { takeClient } from './customer/client';
import { assigneeName, setAssignee } from './details/assignee';
import { putMoment, readMoment } from './details/dates';
import { btnDeliveryLocation } from './details/delivery';
import { changeLocationIntoDropdown, showSiteName } from './details/location';
import { keepZone, popupateZoneList } from './details/zone';
import { addOption, control, editor, editorForm, put, type Row } from './editor';
import { shownDate } from './fetched-job';
import { formIDs } from './forms/attached-forms';
import { offerForSeries } from './invoice/choice';
import { type InvoiceTemplate, templateText } from './invoice/template';
import { calcNextDate, offerInterval } from './recurrence/rows';

/** The choices of the form, which has no "Normal". */
const priorities = ['Low', 'Medium', 'Medium', 'High', 'Urgent'];

/** Writes what is known of a job into the form. */
export async function fill(data: Row): Promise<void> {
  const form = editorForm();
  const known = Object.entries(data).filter(([, value]) => value !== null && value !== undefined);
  const job: Row = Object.fromEntries(known);
  const isNew = !isSetId(job.id);
  offerOwnDocument(job);
  offerInterval(job.intervalType);
  fillForm(form, { ...job, ...shownFields(job) });
  for (const day of formIDs(job.skip)) {
    const box = form.querySelector<HTMLInputElement>(`[name="skip[${day}]"]`);
    if (box) box.checked = true;
  }
  // A priority without a name leaves the choice open.
  put({ jobID: job.id ?? 0, priority: shownFields(job).priority });
  // The type may have gone at the office, or not have come yet.
  const type = isSetId(job.jobtypeID) ? String(job.jobtypeID) : '';
  selectOrAddValue(control<HTMLSelectElement>('jobType'), type, String(job.jobType ?? ''));
  if (job.assignedTo !== undefined) {
    const text = assigneeName(job.assignedTo as Id, job.assignedToName);
    setAssignee({ id: job.assignedTo as Id, text });
  }
  fillEnd(job);
  if (job.deliveryLocation) btnDeliveryLocation();
  showSections(form, isNew);
  calcNextDate();
  await fillPlace(form, job, isNew);
}

/** What the form shows in other words, or under another name, than the job has it. */
const shownFields = (job: Row): Row => ({
  ...('priority' in job && { priority: priorityIn(priorities, job.priority) }),
  ...(job.invoiceData ? { invoiceData: templateText(job.invoiceData as InvoiceTemplate) } : {}),
  // One that ends with a day, or never, counts no jobs.
  ...('endAmount' in job && { endNum: isSetId(job.endType) ? '' : job.endAmount }),
  ...('endDate' in job && { endDate: isSetId(job.endDate) ? shownDate(job.endDate) : '' }),
});

function offerOwnDocument({ invoiceID, invoiceNumber }: Row): void {
  const hasDocument = invoiceID !== undefined && invoiceID !== '';
  find(editorForm(), '#job_invoice_open').textContent = hasDocument ? 'Open' : 'Add';
  const select = control<HTMLSelectElement>('invoiceID');
  if (hasDocument) addOption(select, invoiceID as Id, String(invoiceNumber ?? ''));
}

/** A job without a date has no end either. */
function fillEnd({ dueDate, duration }: Row): void {
  const start = readMoment('due');
  if (dueDate === '') put({ endDueDate: '', endDueTime: '' });
  else if (start && (dueDate || duration !== undefined)) {
    putMoment('endDue', start + (Number(duration) || 0));
  }
}

/** Only a new job can come from a lead or become a series. */
function showSections(form: HTMLFormElement, isNew: boolean): void {
  const isSeries = editor.jobMode === 'maintenance';
  find(form, '#job_recurring_section').hidden = !isSeries && !isNew;
  find(form, '#job_lead_section').hidden =
    !isNew || editor.backpage === 'leadlist' || !appFlags(myNS.flags.PHONE_LEADS);
  if (!isSeries) return;
  control('recurringJob').checked = true;
  const { invoiceType } = recordIn(control('invoiceData').value) as { invoiceType?: Id };
  if (invoiceType !== undefined) offerForSeries(String(invoiceType));
}

async function fillPlace(form: HTMLFormElement, job: Row, isNew: boolean): Promise<void> {
  const { crmid, contactid, billingName, contactName, zone, zoneID, pickupSiteName } = job;
  if (crmid !== undefined) {
    const client = { crmID: crmid, contactID: contactid, billingName, contactName };
    takeClient(client as Parameters<typeof takeClient>[0]);
  }
  // What a saved job or a lead says holds, whatever places the client has.
  await changeLocationIntoDropdown(!isNew || isSetId(editor.leadID));
  if (isSetId(job.crmlocationid) && form.isConnected) await popupateZoneList(job.crmlocationid);
  if (!form.isConnected) return;
  if (pickupSiteName) showSiteName(String(pickupSiteName));
  if (zone) keepZone(String(zone), (zoneID as Id) ?? 0);
}
