/*
 * Renders the job form if the document has none, wires its parts and controls, then writes in what
 * the opening put into the shared `editor`. Mode, details, lead and client are read from there
 * once, so `editor` has to be filled before this runs. Handlers are bound by selector on the form,
 * apart from saving, which sits outside it.
 */
import { isSetId } from '../../core/values';
import { myNS } from '../../namespace';
import { find, on } from '../../page-kit';
import { appFlags } from '../../records/permissions';
import { initGoogleLookup } from '../../shell/maps/address-lookup';
import { searchBilling, takeClient } from './customer/client';
import { searchLead } from './customer/lead';
import { pickAssignee, setAssignee } from './details/assignee';
import { startDates } from './details/dates';
import { btnDeliveryLocation } from './details/delivery';
import { openLocationList } from './details/location';
import { selectZoneDropdown } from './details/zone';
import { control, editor, editorForm, put } from './editor';
import { offerForms } from './forms/attached-forms';
import { offerDocument, offerForSeries, openChosen, selectInvoiceDropdown } from './invoice/choice';
import { offerJobTypes, selectJobType } from './job-type';
import { followLists } from './lists';
import { followRecurrence } from './recurrence/rows';
import { save } from './save';
import tJobNewContent from './tJobNewContent.hbs';

/** Brings the form to life, with what the opening has to say. */
export function init(): void {
  // `editorForm` looks the form up by this id, so the markup has to exist before anything below.
  if (!document.getElementById('form_newjob')) {
    find(document, '.job-editor').innerHTML = tJobNewContent();
  }
  const form = editorForm();
  const isSeries = editor.jobMode === 'maintenance';
  form.dataset.mode = editor.jobMode;
  form.addEventListener('submit', (event) => event.preventDefault());
  // A default only: `fill` replaces it when the job names an assignee.
  setAssignee({ id: myNS.session.userID, text: 'You' });
  startDates();
  offerForms(form);
  offerJobTypes();
  followLists(form);
  followRecurrence(form);
  bind(form);

  // `invoice` is an object for the document choice; the other details are plain values keyed by
  // control id.
  const { invoice, ...values } = editor.details;
  // -1 is "None", which also hides the open button.
  if (isSeries) offerForSeries('-1');
  else if (invoice) offerDocument(invoice);
  for (const [id, value] of Object.entries(values)) {
    if (value !== undefined) find<HTMLInputElement>(form, `#${id}`).value = String(value);
  }
  // Code that opens a document reads the lead back from this control, not from `editor`.
  put({ leadID: editor.leadID });
  // Shown only for a single job that belongs to a series, such as mode `job` with series 3.
  find(form, '#job_move').hidden = isSeries || !isSetId(editor.maintenanceID);
  find(form, '#job_invoice_section').hidden = !appFlags(myNS.flags.PHONE_ACCOUNTS_INVOICES);
  const { crmDetails, leadID } = editor;
  if (crmDetails.billingName) {
    takeClient(crmDetails, isSetId(leadID) ? crmDetails.billingName : undefined);
  }
  void initGoogleLookup(control('location'));
}

/** Controls of the form by what they do, whoever changes them. */
function bind(form: HTMLFormElement): void {
  on(form, 'change', '[name="jobType"]', selectJobType);
  on(form, 'change', '[name="invoiceID"]', selectInvoiceDropdown);
  // Values set by script fire no change event, so `chooseZone` can't trigger this again.
  on(form, 'change', '[name="zone"]', () => void selectZoneDropdown());
  on(form, 'click', '#job_invoice_open', () => void openChosen());
  on(form, 'click', '#jobBilling', () => void searchBilling().catch(() => {}));
  on(form, 'click', '#jobLeadImport', () => void searchLead().catch(() => {}));
  on(form, 'click', '#job_assignedToName', pickAssignee);
  on(form, 'click', '#jobLocation', openLocationList);
  on(form, 'click', '#job_delivery_button', btnDeliveryLocation);
  // The save button is in the element right after the form, where the form's own listeners don't
  // hear its clicks.
  const foot = form.nextElementSibling as HTMLElement;
  on(foot, 'click', '.job-save', () => void save());
}
