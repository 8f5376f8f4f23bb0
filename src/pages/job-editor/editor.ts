import type { ContactDetail } from '../../api/db/crm/contact-details';
import type { ClientLocation } from '../../api/db/crm/location';
import type { ListedForm } from '../../api/db/form/catalogue';
import type { JobType } from '../../api/db/job-type';
import type { Lead } from '../../api/network/catalogue/leads';
import { type Id, sameId } from '../../core/values';
import { find } from '../../page-kit';
import type { JobForms } from './prefill/write-answers';

export type Row = Record<string, unknown>;
export type JobMode = 'job' | 'maintenance';
export type FormList = Record<string, ListedForm>;
export type Listing = 'page' | 'popup' | 'client';

/** Who the job is for, as the forms of the job ask for it. */
export interface ClientDetails {
  crmID: Id;
  contactID: Id;
  billingName: string;
  contactName: string;
  primaryAddress: string;
  WorkPhone: string;
  Mobile: string;
  Email: string;
}

export const noClient: ClientDetails = {
  crmID: 0,
  contactID: 0,
  billingName: '',
  contactName: '',
  primaryAddress: '',
  WorkPhone: '',
  Mobile: '',
  Email: '',
};

/** What an opening fills in, by the control's id. */
export interface Details {
  jobBillingID?: Id;
  jobContactID?: Id;
  jobnew_leadID?: Id;
  jobLeadImport?: string;
  job_title?: string;
  job_jobNumber?: string;
  jobNotes?: string;
  jobLocation?: string;
  /** The quote or invoice that the job is for: then there is no other choice. */
  invoice?: { id: Id; text: string };
}

/** A client's place as the editor offers it. One that was only typed has the id 0. */
export interface LocationEntry {
  id: Id;
  text: string;
  siteName: string;
}

/** The client and the kind of the quote or invoice that was picked last. */
export interface PickedDocument {
  id?: Id;
  contactID?: Id;
  billingName?: string;
  contactName?: string;
  type?: 'invoice' | 'quote';
}

const blank = () => ({
  /** A single job, or the series from which the server makes one job after the other. */
  jobMode: 'job' as JobMode,
  /** The series that the open job belongs to. */
  maintenanceID: 0 as Id,
  /** The job that is edited. */
  jobData: {} as Row,
  /** The answers of its forms as they came with the job. */
  formData: {} as JobForms['answers'],
  /** The same, with those that are sent. */
  formDataExtract: {} as JobForms['answers'],
  flatData: {} as JobForms['questions'],
  /** Where the editor was opened: by that goes in which list a form is offered. */
  listing: 'page' as Listing,
  formList: {} as FormList,
  safetyList: {} as FormList,
  webFormList: {} as FormList,
  jobType: {} as Record<string, JobType>,
  crmDetails: { ...noClient },
  clientCache: [] as ContactDetail[],
  locationCache: {} as Record<string, ClientLocation>,
  /** The client's places, once there is a client. Until then people type an address. */
  locations: [] as LocationEntry[],
  location: undefined as LocationEntry | undefined,
  details: {} as Details,
  leadID: 0 as Id,
  selectedInvoice: {} as PickedDocument,
  /** Where people go once the job is saved. */
  backpage: 'joblist',
  modalSaveCallback: undefined as ((jobID: Id, job: Row) => void) | undefined,
  /** The server has the job: a further try changes it and makes nothing new. */
  isMade: false,
});

export type Editor = ReturnType<typeof blank>;

/** What the pieces of the editor share. `jobnewPage` is the same object. */
export const editor = { ...blank(), leadDetails: {} as Partial<Lead> };

/** Every opening begins here: of the one before nothing stays but what the new one names. */
export const beginAnew = (opening: Partial<Editor>): Editor =>
  Object.assign(editor, blank(), opening);

export const editorForm = (): HTMLFormElement => find(document, '#form_newjob');

export const control = <Type extends HTMLElement = HTMLInputElement>(name: string): Type =>
  find(editorForm(), `[name="${name}"]`);

/** Writes into controls by name; what isn't known leaves them as they are. */
export function put(values: Record<string, unknown>): void {
  for (const [name, value] of Object.entries(values)) {
    if (value !== undefined && value !== null) control(name).value = String(value);
  }
}

export function addOption(
  select: HTMLSelectElement,
  value: Id,
  text: string = String(value),
): HTMLOptionElement {
  const known = [...select.options].find((option) => sameId(option.value, value));
  const option = known ?? new Option(text, String(value));
  if (!known) select.add(option);
  return option;
}
