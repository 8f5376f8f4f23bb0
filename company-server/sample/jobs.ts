import { atHour, type Entry } from '../entries.ts';
import { documents } from './accounts.ts';
import { clients, contacts, locations } from './clients.ts';
import { jobTypes } from './job-types.ts';

export const jobStatus = {
  creating: 0,
  created: 1,
  assigned: 2,
  inProgress: 3,
  completed: 4,
  rejected: 6,
  rescheduled: 8,
} as const;

/** Jobs that nobody has taken yet are open to every worker. */
export const QUEUED = -1;

const HOUR = 3600;

interface Plan {
  title: string;
  description: string;
  clientID: number;
  assignedTo: number;
  dueDate: number;
  hours: number;
  forms?: number[];
  safetyForms?: number[];
  status?: number;
  maintenanceID?: number;
  jobType?: string;
  priority?: number;
  invoiceID?: number;
}

const idMap = (ids: number[] = []): string =>
  JSON.stringify(Object.fromEntries(ids.map((id) => [id, id])));

const job = (id: number, plan: Plan): Entry => {
  const client = clients.find((row) => row.id === plan.clientID);
  const contact = contacts.find((row) => row.clientID === plan.clientID);
  const invoice = documents.find((row) => row.id === plan.invoiceID);
  const site = locations.find((row) => row.clientID === plan.clientID);
  const typeName = plan.jobType ?? 'Service call';
  return {
    id,
    parentID: id,
    title: plan.title,
    description: plan.description,
    jobNumber: `J-${id}`,
    orderNumber: '',
    jobType: typeName,
    jobtypeID: jobTypes.find(({ name }) => name === typeName)?.id ?? 0,
    status: plan.status ?? jobStatus.assigned,
    priority: plan.priority ?? 5,
    assignedTo: plan.assignedTo,
    additionalUsers: [],
    dueDate: plan.dueDate,
    duration: plan.hours * HOUR,
    maintenanceID: plan.maintenanceID ?? 0,
    crmid: plan.clientID,
    billingName: client?.companyName,
    contactid: contact?.id,
    contactName: contact?.name,
    crmlocationid: site?.id,
    siteName: site?.siteName,
    location: client?.primaryAddress,
    deliveryLocation: '',
    deliveryPhone: '',
    deliveryDate: 0,
    deliveryNotes: '',
    deliveryContact: '',
    pickupSiteName: '',
    zone: '',
    zoneID: 0,
    forms: idMap(plan.forms),
    safetyForms: idMap(plan.safetyForms),
    webForms: '{}',
    safetyRule: plan.safetyForms ? 2 : 0,
    doneSafety: 0,
    singleSubmission: 0,
    leadID: 0,
    invoiceID: invoice?.id ?? 0,
    invoiceNumber: invoice?.invoicenumber ?? '',
    invoiceAmount: invoice?.total ?? 0,
    invoiceAmountPaid: invoice?.amountpaid ?? 0,
    value: '0',
    displayValueInApp: 1,
    salesAgent: '',
    dateModified: atHour(7),
    deleted: '0',
  };
};

export const jobs: Entry[] = [
  job(2101, {
    title: 'Leaking hot water unit',
    description: 'Unit 7 reports water under the cylinder. Bring a 25 mm valve.',
    clientID: 701,
    assignedTo: 31,
    dueDate: atHour(8),
    hours: 2,
    forms: [513],
    safetyForms: [512],
    priority: 10,
    invoiceID: 31,
  }),
  job(2102, {
    title: 'Test emergency lighting',
    description: 'Half-yearly test of both floors.',
    clientID: 702,
    assignedTo: 32,
    dueDate: atHour(13),
    hours: 3,
    forms: [513],
    maintenanceID: 2201,
    jobType: 'Inspection',
  }),
  job(2103, {
    title: 'Blocked grease trap',
    description: 'Northgate can wait until the ovens are off.',
    clientID: 703,
    assignedTo: QUEUED,
    dueDate: atHour(12, 1),
    hours: 1,
    forms: [513],
    status: jobStatus.created,
  }),
  job(2104, {
    title: 'New bathroom tap',
    description: '',
    clientID: 704,
    assignedTo: 31,
    dueDate: atHour(10, -2),
    hours: 1,
    status: jobStatus.completed,
  }),
  job(2105, {
    title: 'Replace hot water unit',
    description: 'The new unit is in the van. Two people.',
    clientID: 704,
    assignedTo: 31,
    dueDate: atHour(13),
    hours: 4,
    forms: [515, 513],
    safetyForms: [512, 521],
    status: jobStatus.inProgress,
    jobType: 'Installation',
  }),
  job(2106, {
    title: 'Camera through the kitchen drain',
    description: 'Slow since the weekend.',
    clientID: 703,
    assignedTo: 31,
    dueDate: atHour(9, 3),
    hours: 2,
    forms: [530],
    status: jobStatus.rescheduled,
  }),
  job(2107, {
    title: 'Yearly plant room inspection',
    description: 'Thirty rooms. Take the tablet.',
    clientID: 702,
    assignedTo: 31,
    dueDate: atHour(8, 5),
    hours: 8,
    forms: [532],
    jobType: 'Inspection',
  }),
  job(2108, {
    title: 'Move two power points',
    description: 'The tenant was away.',
    clientID: 701,
    assignedTo: 0,
    dueDate: atHour(15, -1),
    hours: 1,
    forms: [513],
    status: jobStatus.rejected,
  }),
  job(2109, {
    title: 'Quote for a new switchboard',
    description: 'Still being written in the office.',
    clientID: 703,
    assignedTo: 32,
    dueDate: atHour(10, 7),
    hours: 1,
    forms: [514, 517],
    status: jobStatus.creating,
  }),
];

/** Recurring jobs. The phone works out their occurrences itself. */
export const maintenance: Entry[] = [
  {
    ...job(2201, {
      title: 'Test emergency lighting',
      description: 'Half-yearly test of both floors.',
      clientID: 702,
      assignedTo: 32,
      dueDate: atHour(13),
      hours: 3,
      forms: [513],
      jobType: 'Inspection',
    }),
    startDate: atHour(13),
    nextDate: atHour(13),
    intervalType: '5',
    intervalAmount: 1,
    endType: 0,
    endAmount: 0,
    skip: { Sat: 'Sat', Sun: 'Sun' },
    massDispatchList: {},
  },
];

/** Occurrences that don't take place. */
export const skips: { maintenanceID: number; skipDate: number }[] = [];
