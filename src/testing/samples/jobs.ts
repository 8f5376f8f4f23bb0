/** Jobs as the screens hold them, with every field. */
import { emptyRow } from '../../api/db/rows/server-records';
import type { FormEntry } from '../../pages/job/forms/entries';
import type { OpenJob } from '../../pages/job/visit';
import type { JobRow } from '../../pages/job-list/rows';

/**
 * Tests that need a whole JobRow have to add downloadedText themselves.
 */
type SampleJob = Omit<JobRow, 'downloadedText'>;

/** New, for the worker who is signed in, and without a client. */
const assignedJob: SampleJob = {
  ...emptyRow('job'),
  id: 1,
  jobID: 2101,
  parentID: 2101,
  jobNumber: 'J-2101',
  title: 'Yearly inspection of the smoke alarms',
  description: 'All floors',
  jobType: 'null',
  priority: 5,
  assignedTo: 31,
  canEdit: true,
  canDelete: false,
  swipe: false,
  taxi: false,
  syncd: 1,
  dueDate: 1603323000,
  dueDateFormat: '22nd Oct 2020 10:30am',
  dueDateFormat2: '10:30am',
  deliveryDateFormat: '',
  companyName: null,
  name: null,
  primaryContactName: null,
  primaryContactEmail: null,
  primaryContactPhone: null,
  cacheData: null,
  forms: '[]',
  safetyForms: '[]',
  webForms: '[]',
  safetyRule: '0',
  downloaded: 1,
  value: '0.0',
  displayValueInApp: 1,
  invoiceID: -1,
  billingTerms: null,
  latestNote: null,
};

/**
 * Used in three shapes that must agree: its value is the queued job's primaryContactEmail, the
 * whole entry is JSON text in that job's cacheData, and the open job holds it as a plain object
 * under the key 11.
 */
const email = { id: 11, type: 'Email', extra: '', value: 'grace@harbour.example', datatype: '' };

/** For whoever accepts it, at a client's. */
const queuedJob: SampleJob = {
  ...assignedJob,
  id: 2,
  jobID: 2102,
  parentID: 2102,
  jobNumber: 'J-2102',
  title: 'Leaking tap in 12B',
  description: '',
  priority: 1,
  assignedTo: -1,
  swipe: true,
  taxi: true,
  crmid: 7,
  contactid: 11,
  crmlocationid: 42,
  companyName: 'Harbour Towers',
  name: 'Grace Lin',
  primaryContactName: 'Grace Lin',
  primaryContactEmail: email.value,
  primaryContactPhone: '02 5550 1190',
  cacheData: JSON.stringify({ [email.id]: email }),
  location: '12 Wharf Road, Newport NSW 2106',
  forms: '{}',
  safetyForms: '{}',
  webForms: '{}',
  invoiceID: 0,
  billingTerms: '0 Days',
};

/**
 * The second job is spread from the first, and openJob from the second, so a change to assignedJob
 * reaches all three unless they override the field. The due date is one such: 1603323000 is 10:30
 * am on 22 October 2020 at +11:00, and the formatted texts beside it have to change with it.
 */
export const jobs: Record<string, SampleJob> = { _1: assignedJob, _2: queuedJob };

/** The queued job as the job screen has it, with its invoice. Nobody has told the amounts. */
export const openJob = {
  ...queuedJob,
  cacheData: { [email.id]: email },
  forms: {},
  safetyForms: {},
  webForms: {},
  dueDate: '22nd Oct 2020 10:30am',
  deliveryDate: '23rd Oct 2020 9:00am',
  priority: 'Low',
  invoiceID: 768,
  invoiceNumber: 'INV-00768',
  invoiceAmount: 'false',
  invoiceAmountPaid: 'false',
} satisfies { [Field in keyof OpenJob]: unknown };

/**
 * The state comes as one tuple, so that number, text and class stay together. The extra fields are
 * spread last and win over the defaults, as kiosk: 1 does for form 514.
 */
const entry = (
  id: number,
  title: string,
  saveID: number,
  [status, statusText, statusClass]: [number, string, string],
  more: Partial<FormEntry> = {},
): FormEntry => ({
  id,
  title,
  description: '',
  version: '1',
  downloaded: 1,
  isWeb: 0,
  kiosk: 0,
  safetyFirst: 0,
  saveID,
  status,
  statusText,
  statusClass,
  prefix: '',
  ...more,
});

/**
 * Without the written type this would be an array of strings and numbers of any length, which
 * entry doesn't accept. Both forms that use it have 0 as their saveID.
 */
const notStarted: [number, string, string] = [0, 'Not Started', 'status-notstarted'];

export const safetyForms: Record<string, FormEntry> = {
  510: entry(510, 'Safety walk', 0, notStarted, { safetyFirst: 1 }),
};

/** One in each state, by form id. */
export const jobForms: Record<string, FormEntry> = {
  511: entry(511, 'Job report', 24, [3, 'Submitted', 'status-submitted']),
  512: entry(512, 'Gas fitting test', 23, [2, 'Completed', 'status-complete']),
  513: entry(513, 'Parts used', 22, [1, 'In-Progress', 'status-progress']),
  514: entry(514, 'How did we do?', 0, notStarted, { kiosk: 1 }),
};
