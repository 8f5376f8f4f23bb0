/*
 * Builds the jobs of the sample company: some written out by hand, a month of ordinary visits, and
 * the series that recur. All of them pass through job, which looks up the client, contact, site,
 * invoice and job type, and copies their details into the entry. Times come from atHour and are
 * counted in seconds from today's date, so the jobs move along with the day on which the module
 * loads. The series and the skipped dates refer to each other by id and time, and have to be
 * changed together.
 */
import { atHour, type Entry } from '../entries.ts';
import { documents } from './accounts.ts';
import { clients, contacts, locations } from './clients.ts';
import { jobTypes } from './job-types.ts';

/**
 * The codes have gaps at 5 and 7, so a status can't be worked out from its place in this list.
 */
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

/**
 * Seconds, the unit of due dates and durations.
 */
const HOUR = 3600;

interface Plan {
  title: string;
  description: string;
  clientID: number;
  assignedTo: number;
  /**
   * In seconds, as atHour gives it. For a finished job the end is worked out from here: due date
   * plus duration.
   */
  dueDate: number;
  hours: number;
  forms?: number[];
  /**
   * Giving a list, even an empty one, sets safetyRule to 2; leaving it out gives 0.
   */
  safetyForms?: number[];
  /**
   * Left out, it means assigned. The fallback tests for a missing value and not for a falsy one,
   * because creating is 0 and job 2109 would otherwise turn into an assigned job.
   */
  status?: number;
  maintenanceID?: number;
  /**
   * Must match the name of a job type exactly. It sets only the name and the id: forms and hours
   * of the type are not taken over.
   */
  jobType?: string;
  priority?: number;
  invoiceID?: number;
}

/**
 * A missing list gives "{}", so a job without forms still holds valid JSON. The forms 512 and 521
 * give {"512":512,"521":521}.
 */
const idMap = (ids: number[] = []): string =>
  JSON.stringify(Object.fromEntries(ids.map((id) => [id, id])));

const job = (id: number, plan: Plan): Entry => {
  const client = clients.find((row) => row.id === plan.clientID);
  // Takes the first contact of the client, so the order of the contacts decides who is named. The
  // site is picked in the same way.
  const contact = contacts.find((row) => row.clientID === plan.clientID);
  // Without an invoice id nothing matches, and the invoice fields fall back to 0 and an empty
  // text.
  const invoice = documents.find((row) => row.id === plan.invoiceID);
  const site = locations.find((row) => row.clientID === plan.clientID);
  // Jobs that name no type, such as the visits of the month, become service calls with type 41.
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
    siteName: '',
    location: client?.primaryAddress,
    deliveryLocation: '',
    deliveryPhone: '',
    deliveryDate: 0,
    deliveryNotes: '',
    deliveryContact: '',
    pickupSiteName: site?.siteName,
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
    dateFinished: plan.status === jobStatus.completed ? plan.dueDate + plan.hours * HOUR : 0,
    dateModified: atHour(7, -1),
    deleted: '0',
  };
};

/**
 * Together these jobs show each status at least once. Their ids start at 2101, the series at 2201
 * and the visits at 2301, which keeps the three groups apart.
 */
const namedJobs: Entry[] = [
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

/** Title, client, worker, hour of the day and hours that it takes. */
const visits: [string, number, number, number, number][] = [
  ['Service the air conditioners', 702, 31, 8, 3],
  ['Replace a cracked basin', 704, 31, 13, 2],
  ['Find a leak under the car park', 701, 31, 9, 4],
  ['Fit a rainwater pump', 703, 31, 7, 5],
  ['Change the lights on the stairs', 701, 32, 10, 2],
  ['Clear the roof gutters', 702, 31, 14, 2],
  ['Tighten the switchboard', 703, 32, 8, 2],
  ['New taps in the staff kitchen', 702, 31, 11, 1],
];

const isWorkday = (day: number): boolean => {
  // Adding ten hours before reading the UTC weekday gives the weekday at UTC+10, whatever zone the
  // machine is in: 20:00 on Sunday in UTC counts as Monday. Date wants milliseconds, hence the
  // 1000.
  const weekday = new Date((atHour(12, day) + 10 * HOUR) * 1000).getUTCDay();
  // Sunday is 0 and Saturday 6.
  return weekday !== 0 && weekday !== 6;
};

/** Two visits on each working day of the weeks around today. Those before today are done. */
const visitsOfMonth = Array.from({ length: 28 }, (_none, place) => place - 18)
  .filter((day) => day !== 0 && isWorkday(day))
  .flatMap((day, place) => {
    // Here place counts the days left after filtering, so weekends don't break the rotation. Eight
    // visits split by remainder give two a day: place 5 has remainder 1 and takes the visits at
    // index 1 and 5.
    const ofDay = visits.filter((_visit, number) => number % 4 === place % 4);
    // Days run from 18 before today to 9 after it, without today itself, whose jobs are written by
    // hand. Ids are given out afterwards in order, so the same id can mean another visit on
    // another day.
    return ofDay.map(([title, clientID, assignedTo, hour, hours]) => ({
      title,
      description: '',
      clientID,
      assignedTo,
      hours,
      dueDate: atHour(hour, day),
      status: day < 0 ? jobStatus.completed : jobStatus.assigned,
    }));
  })
  .map((plan, place) => job(2301 + place, plan));

export const jobs: Entry[] = [...namedJobs, ...visitsOfMonth];

/** Recurring jobs. The phone works out their occurrences itself. */
const recurring = (id: number, plan: Plan, series: object): Entry => ({
  ...job(id, plan),
  startDate: plan.dueDate,
  nextDate: plan.dueDate,
  intervalAmount: 1,
  endType: 0,
  endAmount: 0,
  massDispatchList: {},
  ...series,
});

/**
 * The settings of a series are applied last, so 2203 replaces the usual interval amount of 1 with
 * 3. Series 2201 starts today at 13, the very time that is skipped below, and job 2102 stands in
 * for that occurrence through its maintenanceID. If one of these times moves, the others must
 * follow, or the visit would appear twice.
 */
export const maintenance: Entry[] = [
  recurring(
    2201,
    {
      title: 'Test emergency lighting',
      description: 'Half-yearly test of both floors.',
      clientID: 702,
      assignedTo: 32,
      dueDate: atHour(13),
      hours: 3,
      forms: [513],
      jobType: 'Inspection',
    },
    { intervalType: '5', skip: { Sat: 'Sat', Sun: 'Sun' } },
  ),
  recurring(
    2202,
    {
      title: 'Empty the grease trap',
      description: 'Before the ovens are on.',
      clientID: 703,
      assignedTo: 31,
      dueDate: atHour(6, -16),
      hours: 1,
    },
    { intervalType: '1' },
  ),
  recurring(
    2203,
    {
      title: 'Look after the plant room',
      description: '',
      clientID: 702,
      assignedTo: 31,
      dueDate: atHour(16, -20),
      hours: 1,
    },
    { intervalType: '0', intervalAmount: 3, skip: { Sat: 'Sat', Sun: 'Sun' } },
  ),
  recurring(
    2204,
    {
      title: 'Test the backflow valves',
      description: 'On the first Tuesday of the month.',
      clientID: 701,
      assignedTo: 31,
      dueDate: atHour(10, -60),
      hours: 2,
      jobType: 'Inspection',
    },
    { intervalType: '3', repeatType: 1, repeatTypeDayOfWeek: 1 },
  ),
];

/** Occurrences that don't take place, or have become jobs of their own. */
export const skips: { maintenanceID: number; skipDate: number }[] = [
  { maintenanceID: 2201, skipDate: atHour(13) },
];
