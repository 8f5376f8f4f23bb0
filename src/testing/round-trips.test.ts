/** What a worker writes to the sample company comes back from each command that shows it. */
import { beforeEach, expect, test } from 'vitest';
import { catalogue as request } from '../api/network/catalogue';
import type { PaymentFields } from '../api/network/catalogue/record-payment';
import { sampleCompany } from './company';
import { freshDevice } from './device';

/**
 * One loose type for the answers of many commands, whose fields the trips read by name. A value
 * taken out of it is unknown, hence the Number() around dates before they are compared or
 * subtracted.
 */
type Answer = Record<string, unknown>;
/** Writes, and answers with what the command did. */
type Write = () => Promise<unknown>;
/** Asks for what has been written, by the id that the answer brought. */
type Read = (id: number) => Promise<unknown>;

// Each trip starts from a new device and a new sample company, so what one trip writes can't
// disturb another. Both trips that make a first invoice count on this, as each expects the number
// INV-00035.
beforeEach(async () => {
  freshDevice();
  await sampleCompany();
});

/** Today at the company, which may have another date than the phone. */
function inSydney(style: Intl.DateTimeFormatOptions = { dateStyle: 'medium' }): string {
  // A given style replaces the default instead of adding to it, because Intl refuses dateStyle
  // together with single parts such as day. So inSydney() gives a date like 5 Jul 2031, and { day:
  // '2-digit' } only its 05.
  return new Date().toLocaleString('en-GB', { timeZone: 'Australia/Sydney', ...style });
}

/** In a Sydney winter. */
const at = (text: string): number => Date.parse(`${text}+10:00`) / 1000;
const { crm, scheduler, assets, settings } = request;

/**
 * Values are texts, as a form sends them, and come back in other shapes: dueDate and dueTime
 * return as 2031-07-05 09:30:00 in the job's details, but as Unix seconds in the synchronised
 * jobs. The zone N/A returns as an empty text. The jobID stays 0 even when a trip changes job
 * 2105, so there the command's first argument tells which job is meant.
 */
const jobForm = {
  jobID: '0',
  leadID: '1301',
  crmid: '702',
  contactid: '803',
  assignedTo: '31',
  duration: 5400,
  title: 'Fit a pump',
  description: 'Ring first',
  jobNumber: '',
  orderNumber: 'PO 7',
  location: '88 Park Road, Eastwood, NSW, 2122 Australia',
  pickupSiteName: 'Rosewood Gardens',
  deliveryLocation: 'Depot',
  deliveryDate: '4th Jul 2031',
  deliveryTime: '07:15 am',
  priority: 'High',
  value: '250',
  jobType: '41',
  invoiceID: '0',
  zone: 'N/A',
  zoneID: '0',
  dueDate: '5th Jul 2031',
  dueTime: '09:30 am',
  formData: { 513: { 2: { 0: 'x' } } },
  jobForm: { 513: '513', 512: '512' },
  safetyForm: { 512: '512' },
};
/**
 * With endType 0 the series ends after endNum jobs, which comes back as endAmount 5. The trip with
 * endType 1 gives an endDate instead, and the series then lasts until 23:59:59 of that day.
 */
const recurrence = {
  intervalType: '1',
  intervalAmount: '2',
  earlyCreateAmount: '3',
  skip: { Sun: 'Sun' },
  endType: '0',
  endNum: '5',
  endDate: '',
};
/**
 * Has a start of its own, 7 July at 08:00, which becomes the nextDate of the series. The trip for
 * a new recurring job spreads only the recurrence into the job form, so its series begins at the
 * job's due date, 5 July at 09:30.
 */
const seriesForm = { ...jobForm, ...recurrence, startDate: '7th Jul 2031', startTime: '08:00 am' };

/**
 * Serves three commands: with id 0 it makes a client, with id 702 it changes one, and for contact
 * 802 it gives the name and the details. A change here therefore shows in the expectations of
 * several trips.
 */
const clientForm = {
  id: '0',
  company_name: 'Elm Street Dental',
  firstName: 'Ann',
  lastName: 'Lee',
  title: 'Dr',
  source: 'Referral',
  contactType: 'Customer',
  status: 'Active',
  notes: 'Ring the bell',
  detail: {
    0: { id: '0', choice: 'Mobile', datatype: 'Mobile', extra: '+61', value: '0491 570 006' },
    1: { id: '0', choice: 'Email', datatype: 'Email', extra: '', value: 'ann@elm.example' },
  },
  billing: { address1: '1 Elm Street', city: 'Ryde', state: 'NSW', postcode: '2112' },
  shipping: { attentionto: 'Jo', address1: '2 Elm Street', city: 'Ryde' },
};
/**
 * The contact details of clientForm as the company tells them: the prefix +61 goes in front and
 * the leading 0 of 0491 570 006 falls away. The trip for a new lead sends its mobile without a
 * prefix, and there the number stays as typed.
 */
const annsPhone = {
  primaryContactPhone: '+61 491 570 006',
  primaryContactEmail: 'ann@elm.example',
};

/**
 * The single line makes the amounts that the trips expect: 2 pumps at 50 are a subtotal of 100,
 * OUTPUT adds 10 of tax, and the total is 110. Its dates have no time and come back as midnight in
 * Sydney.
 */
const invoiceForm = {
  id: '0',
  leadID: '1301',
  clientid: '702',
  invoiceType: 'invoice',
  status: '1',
  date: '1st Jul 2031',
  dueDate: '15th Jul 2031',
  referenceNumber: 'R 7',
  taxType: '2',
  currency: 'AUD',
  addressTo: 'Ryde',
  pdfNotes: 'North gate',
  quoteTerms: '<p>Cash</p>',
  line: {
    0: { id: '0', item: '0', description: 'Pump', quantity: '2', unitAmount: '50', tax: 'OUTPUT' },
  },
};
/**
 * The trip expects 302.00 to be owed after this 50, so invoice 31 of the sample company has to
 * have 352 open beforehand. Another amount here changes amountOwed, amountpaid and the job's
 * invoiceAmountPaid together.
 */
const cash = {
  paymentPaySource: 'CASH',
  paymentAmount: '50',
  paymentDate: '2nd Jul 2031',
  paymentReference: 'Till',
} as PaymentFields;

/** The rows of one of the company's tables, as devices get them. */
const rows = async (table: string): Promise<Answer[]> => {
  // Table names carry the company's id, 4120, in front. The content arrives as a list of lists of
  // rows, which flat() joins into one.
  const { content } = await request.sync.tableContent.promise(`4120_${table}`, 0, 0, 999);
  return (content as Answer[][]).flat();
};
/**
 * Compares with ===, so the id has to be a number, as the test at the end makes it. Without such a
 * row the result is undefined, which fails the expectation.
 */
const row = async (table: string, id: number): Promise<Answer | undefined> =>
  (await rows(table)).find((each) => each.id === id);
/**
 * Finds a location by its exact site name or first address line, and takes the first that fits.
 * The trip for billing details needs the site name: it changes the address of Rosewood House and
 * then checks that location 902 is still the one found.
 */
const location = async (siteOrAddress: string): Promise<Answer | undefined> =>
  (await rows('crm_client_location')).find((each) =>
    [each.siteName, each.address1].includes(siteOrAddress),
  );
/**
 * The data is an object with job ids as keys, which is why syncedJob can look a job up by its id
 * directly.
 */
const jobsOfDevice = async (): Promise<Answer> =>
  (await request.sync.jobs.promise(0)).data as Answer;
/**
 * The last argument is a time in Unix seconds: 2e9 falls in May 2033, later than the dates that
 * the trips use. Object.values lists whole-number keys in ascending order, so with series ids as
 * keys at(-1) is the one with the highest id, the newest.
 */
const series = async (): Promise<Answer[]> =>
  Object.values((await scheduler.getMaintenanceJobs.promise([31, 32], 0, 2e9)).jobs);

const job: Read = async (id) => (await scheduler.getJobDetails.promise('job', id)).data;
/**
 * The same command as for a job, but with another kind, which makes the id that of a series. Jobs
 * such as 2102 and series such as 2201 must not be mixed up: a job only points to its series by
 * maintenanceID.
 */
const ofSeries: Read = async (id) =>
  (await scheduler.getJobDetails.promise('maintenance', id)).data;
const syncedJob: Read = async (id) => (await jobsOfDevice())[id];
const document: Read = (id) => crm.invoice.load.promise(id, 0, '');
/**
 * Looks in the list of all clients' invoices, since the second argument is 0 where another trip
 * gives client 702. It shows that the invoice is in the list as well as loadable by its id, which
 * document checks.
 */
const listed: Read = async (id) =>
  (await request.fetchInvoices.promise(0, 0, '', 0)).data.find((each) => each.id === id);
const lead: Read = (id) => request.loadLead.promise(id);

/**
 * The key becomes the name of the test. The first function writes, and each pair after it holds a
 * read and what that must match. Objects may have more fields than expected, but a list must have
 * exactly as many items: [{ id: 33 }] allows one quote, and [] allows none. A write whose own
 * answer lacks the right id returns an object with one.
 */
const trips: Record<string, [Write, ...[Read, expected: unknown][]]> = {
  'a new job': [
    () => request.editJob.promise(0, jobForm),
    [
      job,
      {
        title: 'Fit a pump',
        billingName: 'Rosewood Aged Care',
        contactName: 'Lena Petrov',
        dueDate: '2031-07-05 09:30:00',
        deliveryDate: '2031-07-04 07:15:00',
        zone: '',
        forms: { 513: '513' },
        safetyForms: { 512: '512' },
        submittedForms: [],
        formData: { 513: { 2: { 0: 'x' } } },
      },
    ],
    [syncedJob, { dueDate: at('2031-07-05T09:30'), priority: 8, crmlocationid: 903 }],
    [() => lead(1301), { relatedto: { job: expect.anything() } }],
  ],
  'a job with the invoice of its type': [
    () => request.editJob.promise(0, { ...jobForm, invoiceID: 'automatic' }),
    [job, { invoiceNumber: 'INV-00035', invoiceType: '0' }],
    [
      async () => (await request.fetchInvoices.promise(0, 702, '', 0)).data.at(-1),
      { invoicenumber: 'INV-00035', total: 132, companyname: 'Rosewood Aged Care' },
    ],
  ],
  'a change of a job that has begun': [
    () => request.editJob.promise(2105, { ...jobForm, title: 'Two units' }),
    [job, { title: 'Two units', status: 3, jobNumber: 'J-2105' }],
  ],
  'a new recurring job': [
    () => request.editJob.promise(0, { ...jobForm, ...recurrence, recurringJob: 'on' }),
    [
      async () => (await series()).at(-1),
      { title: 'Fit a pump', nextDate: at('2031-07-05T09:30'), intervalType: '1', endAmount: 5 },
    ],
    [
      async (id) => {
        // The id is that of the job made along with the series, so the series has to be found
        // through the job's maintenanceID. One skip is expected, at the job's own date, 5 July at
        // 09:30: the series leaves out the date that already has a job.
        const { skips } = await scheduler.getMaintenanceJobs.promise([31], 0, 2e9);
        const { maintenanceID } = (await job(id)) as Answer;
        return skips.filter((skip) => skip.maintenanceID === maintenanceID);
      },
      [{ skipDate: at('2031-07-05T09:30') }],
    ],
  ],
  'a series that ends with a day': [
    () =>
      request.editRecurringJob.promise(2202, {
        ...seriesForm,
        endType: '1',
        endDate: '20th Jul 2031',
      }),
    [
      ofSeries,
      {
        startDate: at('2031-07-07T08:00'),
        endDate: at('2031-07-20T23:59:59'),
        skip: { Sun: 'Sun' },
      },
    ],
    // The phone shows nothing of one whose last moment has passed.
    [
      async (id) => Number(((await ofSeries(id)) as Answer).endAmount) > at('2032-01-01T00:00'),
      true,
    ],
  ],
  'a series that ends after some jobs': [
    () => request.editRecurringJob.promise(2202, seriesForm),
    [ofSeries, { endType: '0', endAmount: 5, intervalAmount: 2, nextDate: at('2031-07-07T08:00') }],
  ],
  'all of a series, by its third date': [
    async () => {
      // Gives the series a known start, 7 July at 08:00, from which its third date is 4 August at
      // 08:00. Moving that to 5 August at 10:00 is a day and two hours later, and the first date
      // must follow by as much, to 8 July at 10:00.
      await request.editRecurringJob.promise(2202, seriesForm);
      await scheduler.updateJob.promise(2202, 'maintenance', {
        startDate: at('2031-08-05T10:00'),
        duration: 60,
      });
      return { id: 2202 };
    },
    [ofSeries, { nextDate: at('2031-07-08T10:00'), duration: '60' }],
  ],
  'one date of a series': [
    () => scheduler.createJobFromMaintenance.promise(2202, 7, at('2031-07-05T09:30'), 60),
    [
      async () => (await scheduler.getJobs.promise([31], at('2031-07-05T00:00'), 2e9)).jobs,
      [{ title: 'Empty the grease trap', maintenanceID: 2202, duration: 60 }],
    ],
  ],
  'a job of a series with all that follow': [
    async () => {
      // The date has to be read before the update, which moves it. The reads then compare
      // differences instead of fixed dates, so the trip holds whatever date the sample job has.
      const { dueDateOriginal } = (await job(2102)) as Answer;
      const start = Number(dueDateOriginal);
      // Moves this job and the later ones by 7200 seconds. Both reads expect just that: the job's
      // own date and the nextDate of series 2201 are each two hours later than before.
      await scheduler.updateDispatchedRecurring.promise(2201, start, 7200, false);
      // This is a time and not an id: it travels in the id field because that is the one value the
      // reads are given.
      return { id: start };
    },
    [async (start) => Number(((await job(2102)) as Answer).dueDateOriginal) - start, 7200],
    [async (start) => Number(((await ofSeries(2201)) as Answer).nextDate) - start, 7200],
  ],
  'a job that has been done': [
    () => request.closeJob.promise(2101).then(() => ({ id: 2101 })),
    [job, { status: 4, dateFinished: expect.stringMatching(/^20/) }],
    [
      async () => (await request.fetchCompletedJobs(0, 'Leaking hot water', {})).data,
      [{ id: 2101, dateFinishedFormat: inSydney() }],
    ],
  ],
  'a completed job that is archived': [
    () => request.deleteJob.promise(2104, {}),
    [async () => (await request.fetchCompletedJobs(0, 'New bathroom tap', {})).data, []],
  ],
  'a job that is moved in the diary': [
    () =>
      scheduler.updateJob
        .promise(2101, 'job', { dueDate: at('2031-07-05T09:30'), duration: 7200 })
        .then(() => ({ id: 2101 })),
    [job, { dueDate: '2031-07-05 09:30:00', duration: '7200' }],
  ],
  'a job that has been taken and begun': [
    async () => {
      // One command does both steps: the first call takes the job for worker 31 and the second
      // begins it, which gives status 3. The calls wait for each other, as the second depends on
      // what the first has done.
      for (let times = 0; times < 2; times += 1) await request.acceptJob.promise(2103);
      return { id: 2103 };
    },
    [job, { assignedTo: 31, status: 3 }],
  ],
  'web forms sent to the client': [
    () => request.emailWebFormsPromise(2101, [513], 'a@b.example', '', ''),
    [
      async () => {
        // This read writes first: it puts web form 513 on the job, and the check then lists that
        // form with the day of the e-mail. The e-mail itself has gone out before, in the write of
        // the trip.
        await request.editJob.promise(2101, { ...jobForm, webForm: { 513: '513' } });
        return (await request.checkJobWebFormsPromise(2101)).payload;
      },
      [{ formID: '513', lastEmailDateFormat: inSydney() }],
    ],
  ],
  'a new client': [
    () => crm.client.new.promise(clientForm),
    [(id) => row('crm_client', id), { ...annsPhone, latestNote: 'Ring the bell' }],
    [() => location('1 Elm Street'), { type: 1 }],
    [() => location('2 Elm Street'), { type: 2, attentionTo: 'Jo' }],
    [
      async (clientID) => (await request.fetchNotes.promise(0, { clientID }, '')).data,
      [{ note: 'Ring the bell', createdbyname: 'Sam Okafor' }],
    ],
  ],
  'billing details': [
    () => crm.client.new.promise({ ...clientForm, id: '702', shipping: { same: '1' } }),
    [() => location('Rosewood House'), { id: 902, address1: '1 Elm Street' }],
    [() => row('crm_client', 702), { companyName: 'Elm Street Dental', ...annsPhone }],
    [() => syncedJob(2107), { billingName: 'Elm Street Dental' }],
    [async () => (await rows('crm_client_location')).length, 6],
    [
      async () => (await request.fetchQuotes.promise(0, 702, '', 0)).data,
      [{ id: 33, ...annsPhone }],
    ],
  ],
  "the primary contact's mobile": [
    () => crm.contact.edit.promise(702, 802, clientForm),
    [() => row('crm_client', 702), { primaryContactName: 'Ann Lee', ...annsPhone }],
    [() => lead(1301), { contactName: 'Ann Lee', contactMobile: '+61 491 570 006' }],
  ],
  'a new location': [
    () => crm.location.edit.promise(702, 0, { siteName: 'Depot', billing: clientForm.billing }),
    [() => location('Depot'), { type: 3, address1: '1 Elm Street', clientID: '702' }],
  ],
  'a new invoice': [
    () => crm.invoice.edit.promise(0, invoiceForm),
    [
      document,
      {
        invoicenumber: 'INV-00035',
        reference: 'R 7',
        subtotal: 100,
        tax: 10,
        total: 110,
        invoicedate: at('2031-07-01T00:00'),
        expectedpaydate: at('2031-07-15T00:00'),
        primaryContactName: 'Owen Whitlock',
        pdfnotes: 'North gate',
        paid: '0',
      },
    ],
    [listed, { total: 110, companyname: 'Rosewood Aged Care' }],
    [() => lead(1301), { relatedto: { inv: expect.anything() }, invoiceNumber: 'INV-00035' }],
  ],
  'a payment': [
    () => crm.invoice.addPayment2.promise(31, cash),
    [
      async () => (await request.fetchPayments.promise(0, 31, '')).data,
      [{ date: '2 Jul 2031', payamount: 50, reference: 'Till', amountOwed: '302.00' }],
    ],
    [() => document(31), { amountpaid: 50 }],
    [() => syncedJob(2101), { invoiceAmountPaid: 50 }],
  ],
  'the way invoices are numbered': [
    () =>
      settings.saveInvoice
        .promise({ invoicePrefix: 'R', nextInvoiceNumber: '70', quoteNum: '2', quoteUnit: 'Weeks' })
        .then(() => crm.invoice.edit.promise(0, invoiceForm)),
    [document, { invoicenumber: 'R00070' }],
    [
      () => settings.getInvoice.promise(),
      { nextInvoiceNumber: 71, defaultSalesDueDate: '+2 Weeks' },
    ],
    [() => request.sync.check.promise({}), { crm: { defaultSalesDueDate: '+2 Weeks' } }],
  ],
  'an e-mail with an invoice': [
    () => crm.invoice.email.promise(31, 'a@b.example', 'Your invoice', '', false),
    [() => document(31), { history: [{ idtype: 11, name: 'Sam Okafor' }] }],
  ],
  'a new lead with its client': [
    () =>
      request.editLead.promise(0, {
        clientType: 'new',
        billingName: 'Elm Street Dental',
        firstName: 'Ann',
        lastName: 'Lee',
        mobile: '0491 570 006',
        title: 'Two chairs',
        pipelineID: '1',
        status: '11',
        expectedValue: '900',
        expectedCloseDate: '5th Jul 2031',
        billing: clientForm.billing,
      }),
    [
      lead,
      {
        clientName: 'Elm Street Dental',
        contactName: 'Ann Lee',
        expectedValue: '900',
        contactMobile: '0491 570 006',
        primaryAddress: '1 Elm Street, Ryde, NSW, 2112',
      },
    ],
    [
      async () => (await request.fetchLeadList.promise({ clientID: 0, pipelineID: 1 })).data.at(-1),
      { title: 'Two chairs', clientname: 'Elm Street Dental', expectedvalue: '900' },
    ],
  ],
  'a note about a job': [
    () => request.addNoteV2.promise({ jobID: 2101 }, 'Gate is open', 0, {}),
    ...[{ jobID: 2101 }, { clientID: 701 }].map((owner): [Read, unknown] => [
      async () => (await request.fetchNotes.promise(0, owner, '')).data[0],
      { note: 'Gate is open', type: 2, extra1: 'J-2101' },
    ]),
    [() => syncedJob(2101), { description: 'Gate is open' }],
  ],
  'an asset': [
    () =>
      assets.saveAsset(21, 0, {
        name: 'Boiler',
        number: '',
        clientID: '702',
        clientLocationID: '902',
        clientZoneID: '951',
        'details[serial]': 'RX-1',
      }),
    [
      (id) => assets.getData(21, id),
      {
        clientName: 'Rosewood Aged Care',
        zoneValue: 'Kitchen',
        schemaId: 21,
        asset: { serial: 'RX-1' },
        historyData: [{ diff: { __doneByUser: 'sam' } }],
      },
    ],
    [async () => (await assets.fetch(21, 702, 902, 'Kitchen')).results, [{ name: 'Boiler' }]],
  ],
  'a note about an asset': [
    () => assets.addNote(3001, 'Descaled'),
    [
      async () => (await assets.getNotes(3001)).payload,
      [{ note: 'Descaled', dateFormat: expect.stringContaining(inSydney({ day: '2-digit' })) }],
    ],
  ],
  'the name of a document': [
    () => request.resource.edit.promise({ id: 4002, name: 'Ground floor', desc: 'New' }),
    [
      async () => (await request.sync.resources.promise(Math.floor(Date.now() / 1000) - 60)).data,
      { 4002: { name: 'Ground floor', description: 'New' } },
    ],
    [
      async () => (await crm.resources.promise('', { crmID: 702 })).data,
      [{ name: 'Ground floor' }],
    ],
  ],
  'the answers of a submitted form': [
    () => request.saveSubmittedForm.promise(40021, { 2: { 0: 'x' } }, 'Tap, changed'),
    [() => request.getSubmittedFormPromise(40021), { storeData: { 2: { 0: 'x' } } }],
    [
      async () => (await request.getSubmittedForms.promise(0, 'Tap, changed', 0, {}, true)).data,
      [{ id: 40021, title: 'Tap, changed' }],
    ],
  ],
};

test.each(Object.entries(trips))('%s', async (_what, [write, ...shown]) => {
  const reply = (await write()) as Answer;
  // Commands name the new id differently, so the first field that is neither null nor undefined
  // counts. The order matters for an answer with several of them: success is used only if there is
  // no id, invoiceID or clientID. Number() turns a text such as '12' into 12 for the reads that
  // compare strictly. With none of the fields it gives NaN, which harms only reads that use their
  // argument.
  const id = Number(
    reply.id ?? reply.invoiceID ?? reply.clientID ?? reply.success ?? reply.assetID,
  );
  // The reads run one after another in the order of the trip, and the first that fails ends the
  // test. Some expectations are plain values, such as true or 7200, which have to be equal; the
  // cast only satisfies the type of toMatchObject.
  for (const [read, expected] of shown) expect(await read(id)).toMatchObject(expected as object);
});
