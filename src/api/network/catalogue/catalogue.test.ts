/*
 * Runs the request catalogue against a sample company and checks that commands are answered, that
 * the text they send is right and that what they save can be read back. A table pairs a command's
 * dotted path with a function that sends it and, for some, the expected request body. The same
 * table is held against the catalogue itself, so a command without an entry fails a test. Calls go
 * through one helper that turns callbacks and promises alike into a single promise. The device and
 * the company are set up again before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { myNS } from '../../../namespace';
import { dialogs } from '../../../platform/dialogs';
import { sampleCompany, type TestCompany } from '../../../testing/company';
import { freshDevice } from '../../../testing/device';
import { api } from '../..';
import { columnNames } from '../../db/layout/tables';
import { catalogue as request } from '.';
import type { PaymentFields } from './record-payment';

/**
 * The hook below assigns it again before each test; the table's test reads from it the requests
 * that arrived.
 */
let company: TestCompany;

// The stubs cover the device's side only: local lookups, local updates and alerts. Commands still
// go out to the sample company, and the replies the tests look at come from there.
beforeEach(async () => {
  freshDevice();
  // Forms and jobs both report one record, id 7 with the value 1700. The list goes out with
  // sync.forms, which is why its expected body ends in ids={"7":1700}; change the number here and
  // that line must change too.
  for (const { ids } of [api.db.form, api.db.job]) {
    vi.spyOn(ids, 'query').mockImplementation((done) => done?.({ 7: 1700 }));
  }
  // This stub and the two after it resolve with nothing, so a command that updates a local job or
  // client, or shows an alert, can go on without a stored row or a tap on a button.
  vi.spyOn(api.db.job, 'updateEx').mockResolvedValue();
  vi.spyOn(api.db.crm.client.update, 'promise').mockResolvedValue();
  vi.spyOn(dialogs, 'alert').mockResolvedValue();
  // Awaited, so that no test starts sending before the company is set up.
  company = await sampleCompany();
});

/**
 * The loose argument lets the resolve and reject of a promise be passed as they are, whatever a
 * command hands to its callbacks.
 */
type Heard = (what?: unknown) => void;

/** Sends one command: with both callbacks after its own arguments, or for a promise. */
type Send = (...then: [done: Heard, failed: Heard]) => unknown;

/**
 * A payment without card details. The amount is text, as the fields of the payment form are; the
 * last test sends it to invoice 31 and reads the number 10 back.
 */
const cash: PaymentFields = {
  paymentAmount: '10',
  paymentDate: '5th Mar 2031',
  paymentPaidTo: '3',
  paymentPaySource: 'CASH',
  paymentReference: '',
  pay_cc_email: '',
  pay_cc_name: '',
  pay_cc_num: '',
  pay_cc_expiry: '',
  pay_cc_csc: '',
  desc: 'Payment for INV-00031',
};

/** All commands, and what stands on the wire where more than a name meets its value. */
const commands: Record<string, Send | [Send, wire: string]> = {
  getSubmittedForms: [
    (...then) => request.getSubmittedForms(0, 'tap', 3, { status: [1, 2] }, true, ...then),
    'type=form&post=list&pid=3&page=0&searchValue=tap&firstGet=true&filter[status][]=1&filter[status][]=2',
  ],
  // The spread puts the success callback first and the failure callback second. They usually close
  // the argument list, but some commands take more after them: getSubmittedForm above gets 7,
  // 'Cloning' and 0 behind its callbacks, of which 7 and 0 reach the wire as resources and clone,
  // and 'Cloning' doesn't.
  getSubmittedProfiles: (...then) => request.getSubmittedProfiles(...then),
  // An entry that leaves out the callbacks relies on the promise the command returns. That promise
  // has to bring a reply that isn't empty, or the helper goes on waiting.
  getUnsubmittedForms: () => request.getUnsubmittedForms(),
  getSubmittedFormMetaData: () => request.getSubmittedFormMetaData(40021),
  getSubmittedFormForJobMetaData: () => request.getSubmittedFormForJobMetaData(2104, 513),
  getFormHashWithLockPromise: () => request.getFormHashWithLockPromise(40021),
  requestEditingTokenPromise: () => request.requestEditingTokenPromise(40021),
  pingEditingTokenSubmittedForm: (...then) =>
    request.pingEditingTokenSubmittedForm(40021, 'mine', ...then),
  getSubmittedFormPromise: [
    () => request.getSubmittedFormPromise(40021),
    'type=form&post=load&id=40021&resources=0',
  ],
  getSubmittedForm: [
    (...then) => request.getSubmittedForm(40021, ...then, 7, 'Cloning', 0),
    'type=form&post=load&id=40021&resources=7&clone=0',
  ],
  editSubmittedStatus: (...then) => request.editSubmittedStatus(40021, 2, ...then),
  getReportTitlesSubmittedForm: (...then) => request.getReportTitlesSubmittedForm(40021, ...then),
  sendSubmittedReportEmail: (...then) =>
    request.sendSubmittedReportEmail(
      40021,
      'a@b.example',
      '{}',
      'Report',
      'Hello',
      true,
      'Report',
      ...then,
    ),
  saveSubmittedForm: [
    (...then) => request.saveSubmittedForm(40021, { 2: { 0: 'x' } }, 'Tap', ...then),
    'type=form&post=edit&id=40021&formTitle=Tap&payload={"2":{"0":"x"}}',
  ],
  processSubmittedForm: (...then) => request.processSubmittedForm(40021, ...then),
  askForRule: [
    (...then) => request.askForRule('warranty', 'https://a.example', { serial: 'A1' }, ...then),
    'type=form&post=askForRule&apiID=warranty&url=https://a.example&params[serial]=A1',
  ],
  deleteResumeForm: (...then) => request.deleteResumeForm(40022, ...then),

  requestFormUpload: [
    (...then) => request.requestFormUpload({ syncSFID: 40022, noUpload: true }, ...then, false),
    'type=request&post=uploadV2&data[syncSFID]=40022&data[noUpload]=true',
  ],
  requestFormUploadMD5: () => request.requestFormUploadMD5({ formID: 513 }, 'd41d8cd9', false),
  requestFormFileUpload: (...then) => request.requestFormFileUpload(40022, ...then),
  handshakeFormUpload: (...then) => request.handshakeFormUpload(40022, ...then),
  // Sent without a request or a handshake before it, since entries don't build on each other. It
  // shows that the command is answered, not that a whole upload works from start to end.
  finishFormUpload: () => request.finishFormUpload(40022),
  requestFormSubmissionUploadURL: () => request.requestFormSubmissionUploadURL(40022, 'a.jpg'),
  requestLogUpload: [
    () => request.requestLogUpload({ note: 'Slow' }),
    'type=request&post=logSubmission&id[note]=Slow',
  ],
  requestUpload: (...then) => request.requestUpload(...then),

  fetchJob: (...then) => request.fetchJob(2101, ...then),
  // Asks for the same job as the entry above, this time through the returned promise instead of
  // callbacks.
  fetchJobAsync: () => request.fetchJobAsync(2101),
  fetchCompletedJobs: [
    () => request.fetchCompletedJobs(-1, '', { assignedTo: [31] }),
    'type=job&post=listCompleted&page=0&searchValue=&searchOptions[assignedTo][]=31',
  ],
  fetchAdditionalAssignees: () => request.fetchAdditionalAssignees(2101),
  checkJobWebFormsPromise: () => request.checkJobWebFormsPromise(2101),
  emailWebFormsPromise: [
    () => request.emailWebFormsPromise(2101, [512, 513], 'a@b.example', 'Forms', 'Please'),
    'type=job&post=emailWebForms&jobID=2101&webForms[]=512&webForms[]=513&email[to]=a@b.example&email[subject]=Forms&email[content]=Please',
  ],
  acceptJob: (...then) => request.acceptJob(2103, ...then),
  rejectJob: (...then) => request.rejectJob(2101, { reason: 'Ill' }, ...then),
  rescheduleJob: (...then) =>
    request.rescheduleJob(2101, { date: '2031-05-02', time: '09:00', reason: 'Rain' }, ...then),
  // Other entries also work on job 2101, even after this one has deleted it. That holds because
  // each entry is a test of its own and the hook sets up the company again in between.
  deleteJob: (...then) => request.deleteJob(2101, {}, ...then),
  closeJob: (...then) => request.closeJob(2101, ...then),
  editJob: (...then) => request.editJob(0, { title: 'New' }, ...then),
  editRecurringJob: (...then) => request.editRecurringJob(2201, { title: 'Lights' }, ...then),
  editJobAttachInvoice: (...then) => request.editJobAttachInvoice(2101, 31, ...then),

  'scheduler.getJobs': [
    (...then) => request.scheduler.getJobs({ 31: 31 }, 100, 200, ...then),
    'type=scheduler&post=getJobs&fromDate=100&toDate=200&userIDs[31]=31',
  ],
  'scheduler.getMaintenanceJobs': (...then) =>
    request.scheduler.getMaintenanceJobs([32], 100, 200, ...then),
  'scheduler.getCompanyInfo': (...then) => request.scheduler.getCompanyInfo(...then),
  'scheduler.getJobDetails': [
    (...then) => request.scheduler.getJobDetails('job', 2101, ...then, false),
    'type=scheduler&post=getJob&id=2101&jobType=job',
  ],
  'scheduler.updateJob': (...then) =>
    request.scheduler.updateJob(2101, 'job', { dueDate: 100, duration: 60 }, ...then),
  'scheduler.updateDispatchedRecurring': [
    (...then) => request.scheduler.updateDispatchedRecurring(2201, 100, -3600, false, ...then),
    'type=scheduler&post=jobMoveFollowing&maintid=2201&dueDate=100&isResizeEvent=0&moveAmount=-3600',
  ],
  'scheduler.createJobFromMaintenance': (...then) =>
    request.scheduler.createJobFromMaintenance(2201, 100, 200, 3600, ...then),

  fetchLeadList: (...then) => request.fetchLeadList({ clientID: 702, pipelineID: 1 }, ...then),
  loadLead: (...then) => request.loadLead(1301, ...then),
  editLeadStatus: (...then) => request.editLeadStatus(1301, 12, ...then),
  editLead: (...then) => request.editLead(0, { title: 'Pumps' }, ...then),

  addNoteV2: [
    (...then) => request.addNoteV2({ jobID: 2101 }, 'Call first', 0, { duration: 40 }, ...then),
    'type=note&post=addV2&options[jobID]=2101&leadID=0&other[duration]=40&note=Call first',
  ],
  // The first argument is a bare id here, whereas addNoteV2 above takes an object that names what
  // the note belongs to, sent as options[jobID]=2101.
  addNote: (...then) => request.addNote(701, 'Call first', 0, {}, ...then),
  fetchNotes: (...then) => request.fetchNotes(0, { clientID: 701 }, '', ...then),
  fetchNotesPromise: () => request.fetchNotesPromise(0, { locationID: 902, nolimit: true }, ''),

  'crm.getEmailTemplatesPromise': () => request.crm.getEmailTemplatesPromise(),
  'crm.client.new': (...then) => request.crm.client.new({ company_name: 'Quay Cafe' }, ...then),
  'crm.contact.edit': (...then) =>
    request.crm.contact.edit(701, 0, { firstName: 'Ada', lastName: 'Wong' }, ...then),
  'crm.location.edit': (...then) =>
    request.crm.location.edit(701, 0, { billing: { city: 'Ryde' } }, ...then),
  'crm.newZonePromise': () => request.crm.newZonePromise(902, 'Roof'),
  'crm.resources': (...then) => request.crm.resources('', { crmID: 702 }, ...then),
  'crm.sendEmail': [
    (...then) => request.crm.sendEmail(801, 0, 'a@b.example', 'Hi', 'Text', undefined, ...then),
    'type=crm/email&post=send&send[Content]=Text&send[EmailFooter]=&send[Contact]=801&send[Subject]=Hi&send[EmailTo]=a@b.example&send[leadID]=0&send[BCC]=true',
  ],
  'crm.sendSMS': [
    (...then) => request.crm.sendSMS(801, 1, 2, 3, '+61491570156', 'On our way', ...then),
    'type=crm/sms&post=send&contactID=801&content=On our way&leadID=1&invoiceID=2&jobID=3&to=+61491570156',
  ],
  'crm.smsText.invoice': () => request.crm.smsText.invoice(31),
  fetchContactDetailsAsync: () => request.fetchContactDetailsAsync(801),

  'crm.invoice.load': [
    (...then) => request.crm.invoice.load(31, 0, 'invoice', ...then, false),
    'type=crm/invoice&post=load&leadID=0&invoiceType=invoice&id=31',
  ],
  'crm.invoice.edit': (...then) => request.crm.invoice.edit(0, { type: 'quote' }, ...then),
  'crm.invoice.quoteToInvoice': (...then) =>
    request.crm.invoice.quoteToInvoice(33, { jobID: 2101 }, ...then),
  'crm.invoice.changeDueDate': (...then) =>
    request.crm.invoice.changeDueDate(31, '2031-05-02', ...then),
  'crm.invoice.open': (...then) => request.crm.invoice.open(33, ...then),
  'crm.invoice.cancel': (...then) => request.crm.invoice.cancel(33, ...then),
  'crm.invoice.job': (...then) => request.crm.invoice.job(31, ...then),
  'crm.invoice.fetchAttachments': (...then) => request.crm.invoice.fetchAttachments(31, ...then),
  'crm.invoice.email': (...then) =>
    request.crm.invoice.email(31, 'a@b.example', 'Invoice', 'Text', false, ...then),
  'crm.invoice.addPayment2': (...then) => request.crm.invoice.addPayment2(31, cash, ...then),
  'crm.invoice.payNowLink': [
    (...then) => request.crm.invoice.payNowLink(31, ...then),
    'type=invoice&post=getPayNowLink&invoiceId=31',
  ],
  'crm.invoice.addPayment': (...then) =>
    request.crm.invoice.addPayment(31, '2031-05-02', '200', 'EFT', 10, ...then),
  'crm.emailText.invoice': (...then) => request.crm.emailText.invoice(31, 'invoice', ...then),
  'crm.reversePayment': (...then) => request.crm.reversePayment(61, ...then),
  'crm.secureLink': (...then) => request.crm.secureLink(31, 'invoice', ...then),
  // The third argument is the text to search for. Left empty it doesn't narrow the list; the last
  // test passes 'INV-0003' there and gets invoices 31 and 32.
  fetchInvoices: (...then) => request.fetchInvoices(0, 0, '', 'all', ...then),
  fetchQuotes: (...then) => request.fetchQuotes(0, 702, '', 'all', ...then),
  fetchExpenses: (...then) => request.fetchExpenses(0, 0, 'pump', 'all', ...then),
  fetchPayments: (...then) => request.fetchPayments(0, 32, '', ...then),
  checkStripe: (...then) => request.checkStripe(...then),
  requestStripeKey: (...then) => request.requestStripeKey(...then),
  // The payment details travel as JSON in base64. The function paymentText percent-encodes the
  // JSON before that step; this sample skips it, which makes no difference to a reader that undoes
  // both, as the text holds no percent sign.
  sendPaymentBase64: (...then) =>
    request.sendPaymentBase64(btoa('{"stripeToken":"tok_1","amount":"5"}'), ...then),

  'settings.getAuthentication': (done) => request.settings.getAuthentication(done),
  'settings.getInvoice': (done) => request.settings.getInvoice(done, false),
  'settings.saveInvoice': [
    (done) => request.settings.saveInvoice({ invoicePrefix: 'CP-' }, done),
    'type=settings&post=saveInvoice&data={"invoicePrefix":"CP-"}',
  ],
  'settings.getQuote': (done) => request.settings.getQuote(done),
  'settings.saveQuote': (done) => request.settings.saveQuote({ quoteTitle: 'Offer' }, done),
  'settings.getExpense': (done) => request.settings.getExpense(done),
  'settings.saveExpense': (done) => request.settings.saveExpense({ purchaseTerms: '' }, done),
  authProfile: (...then) => request.authProfile('xero', ...then),
  authGetURL: [
    (...then) => request.authGetURL('Xero', 'salt', ...then),
    'type=integrate&post=getURL&api=Xero&salt=salt&params[crm]=true',
  ],

  'assets.getSchemas': () => request.assets.getSchemas(),
  'assets.checkSchemaPermission': () => request.assets.checkSchemaPermission(21, 'create'),
  'assets.fetchByPage': [
    () => request.assets.fetchByPage(0, 21, 'HW', { clientID: 701 }),
    'type=assets&post=fetchByPage&schemaID=21&page=0&query=HW&amount=50&extra[clientID]=701',
  ],
  'assets.fetch': () => request.assets.fetch(22, 702, 902, 'Plant room'),
  'assets.getData': () => request.assets.getData(0, 3001),
  'assets.saveAsset': () => request.assets.saveAsset(21, 0, { name: 'Boiler' }),
  'assets.getPhotos': () => request.assets.getPhotos(3001),
  'assets.getResources': () => request.assets.getResources(3001),
  'assets.getNotes': () => request.assets.getNotes(3002),
  'assets.addNote': () => request.assets.addNote(3002, 'Bearing replaced'),

  'sync.check': [
    (...then) => request.sync.check({ forms: 100, jobs: 0 }, ...then),
    'type=sync&post=checkV2&forms=100&jobs=0',
  ],
  'sync.forms': [
    (...then) => request.sync.forms(100, ...then),
    'type=sync&post=formV8&time=100&ids={"7":1700}',
  ],
  'sync.jobs': (...then) => request.sync.jobs(0, ...then),
  'sync.resources': (...then) => request.sync.resources(0, ...then),
  'sync.resourceCategory': (...then) => request.sync.resourceCategory(0, ...then),
  'sync.jobType': (...then) => request.sync.jobType(0, ...then),
  'sync.leadStatus': [
    (...then) => request.sync.leadStatus(0, ...then),
    'type=sync&post=leadStatus&time=0&company=&username=&password=&_mobile=true&_ajax=true',
  ],
  'sync.tables': (...then) => request.sync.tables(0, ...then),
  'sync.table': (...then) => request.sync.table('Materials', ...then),
  'sync.tableCount': (...then) => request.sync.tableCount('4120_Materials', 0, ...then),
  'sync.tableContent': [
    (...then) => request.sync.tableContent('4120_Materials', 5, 400, 200, ...then),
    'type=sync&post=tableContentV2&time=5&id=4120_Materials&start=400&end=200',
  ],
  'sync.getFormIcons': (...then) => request.sync.getFormIcons(513, ...then),
  'sync.sendPushID': [
    (...then) => {
      // The command takes no push ID as an argument but reads it from the session. It is set
      // inside the entry, which runs after the hook has reset the device, and so 'push-1' is there
      // when the request is built.
      myNS.session.pushID = 'push-1';
      return request.sync.sendPushID(...then);
    },
    'type=sync&post=pushID&device=browser&pushID=push-1',
  ],
  'sync.sendTimeData': (...then) =>
    request.sync.sendTimeData({ history: [], geoHistory: [] }, ...then),

  userList: (...then) => request.userList('sam', ...then),
  createUserAuthorisation: (...then) => request.createUserAuthorisation(...then),
  'resource.edit': [
    (...then) => request.resource.edit({ id: 4002, name: 'Plan', desc: 'Ground' }, ...then),
    'type=resource&post=edit&id=4002&name=Plan&desc=Ground',
  ],
  'resource.delete': (...then) => request.resource.delete(4002, ...then),
  emailResource: (...then) =>
    request.emailResource(4001, 'a@b.example', 'Manual', 'Text', false, ...then),
  fetchComplianceLayout: (...then) => request.fetchComplianceLayout(81, ...then),
  fetchCompliance: (...then) => request.fetchCompliance(0, 81, '', 'open', ...then),
  browseLookupList: [
    () => request.browseLookupList('Materials', { limit: [50] }),
    'type=db&post=searchV2&global=true&options[limit][]=50&table=Materials&company=&username=&password=&_mobile=true&_ajax=true',
  ],
  fetchLookupRow: [
    () => request.fetchLookupRow('Materials', 'code', { name: 12 }, 'PV-1'),
    'type=request&post=fetchV2&table=Materials&key=code&header[name]=12&search=PV-1&searchID=code',
  ],
};

/**
 * A command is a function that may carry a second form of itself under promise. The value is left
 * unknown, so that the test further down has to look at what is really there.
 */
type Member = Partial<Record<'promise', unknown>>;

/**
 * Flattens the catalogue into pairs of dotted path and function by walking down through nested
 * objects: crm, then invoice, then load gives 'crm.invoice.load'. It stops at a function, so the
 * promise form that a command carries isn't listed as a member of its own. A member that is null
 * or undefined adds nothing.
 */
const membersOf = (branch: object, path = ''): [path: string, Member][] =>
  Object.entries(branch).flatMap(([name, member]) =>
    typeof member === 'function'
      ? [[path + name, member]]
      : membersOf(member ?? {}, `${path}${name}.`),
  );

/**
 * Keyed by the same dotted paths as the table of commands, which is what lets the two be compared
 * by name.
 */
const members = Object.fromEntries(membersOf(request));

/**
 * Settles with whatever comes first, a callback or the returned promise; later calls have no
 * effect, as a promise settles once. A command that throws while it is being sent rejects too,
 * because the throw happens inside the promise's executor.
 */
const outcome = (send: Send): Promise<unknown> =>
  new Promise((resolve, reject) => {
    // Entries for the settings take only the first callback, so a failure of theirs can arrive
    // here only by a throw or through the returned promise.
    const sent = send(resolve, reject);
    // An empty reply doesn't settle the outcome: a command given callbacks may return a promise
    // that resolves with nothing before the callback brings the answer. A rejection counts at
    // once. If neither a callback nor a filled reply comes, the test runs into its time limit.
    if (sent instanceof Promise) sent.then((reply) => reply && resolve(reply), reject);
  });

// Each entry becomes a test named after its path. Without an expected body, being answered is
// enough. With one, the first request the company received is decoded, so that brackets and spaces
// can be read, and cut off at mobile_version, so that the fields from there on don't matter. What
// comes before the cut must match exactly, including the order of the fields.
test.each(Object.entries(commands))(
  '%s reaches the company and is answered',
  async (_, command) => {
    // Brings both shapes of an entry to one: a lone function becomes a list of one and leaves wire
    // undefined, while a pair loses its outer list and gives both. The cast is needed because
    // flattening forgets which position holds what.
    const [send, wire] = [command].flat() as [Send, string?];
    await outcome(send);
    if (!wire) return;
    const [sent] = await company.requests();
    expect(decodeURIComponent(sent?.body ?? '').split('&mobile_version=')[0]).toBe(wire);
  },
);

// Lists the catalogue's paths that have no entry. Only auth.xero may be among them, so adding a
// command without an entry fails here, and so does giving auth.xero one without changing this
// line.
test('no command is forgotten above', () => {
  expect(Object.keys(members).filter((path) => !(path in commands))).toEqual(['auth.xero']);
});

// Looks for a promise form on each function in the catalogue, without calling it. The exception is
// again auth.xero, and the exact comparison also fails if that one gains a promise form.
test('every command can be awaited', () => {
  const others = Object.entries(members).filter(([, { promise }]) => typeof promise !== 'function');
  expect(others.map(([path]) => path)).toEqual(['auth.xero']);
});

// Holds the layout of the local tables against the rows that arrive, so a column added to a table
// but not to the company's answer shows up here by name.
test('the company sends every column but those that the device fills itself', async () => {
  const { jobs, forms, resources, jobType } = request.sync;
  // Time 0 is sent for all four, and they can run side by side as none needs another's reply.
  // Forms arrive under a member of their own, the others under data.
  const [job, form, document, type] = await Promise.all([
    jobs.promise(0).then(({ data }) => data),
    forms.promise(0).then((reply) => reply.forms),
    resources.promise(0).then(({ data }) => data),
    jobType.promise(0).then(({ data }) => data),
  ]);
  // Looks at the first row of a table only and returns the columns it lacks; a column that is
  // present but null counts as sent. A table without rows makes the lookup throw, so an empty
  // answer can't pass for a complete one.
  const lacks = (sent: object, columns: string[]): string[] =>
    columns.filter((name) => !(name in Object.values(sent)[0]));
  // The lists name the columns left to the device, such as downloaded. All four results are
  // compared as one object, so a failure shows what is missing from each table together rather
  // than stopping at the first.
  expect({
    job: lacks(job, columnNames('job', ['jobID', 'companyID', 'syncd', 'downloaded'])),
    form: lacks(form, columnNames('form', ['downloaded'])),
    resources: lacks(document, columnNames('resources', ['companyID', 'downloaded'])),
    job_type: lacks(type, columnNames('job_type', ['companyID'])),
  }).toEqual({ job: [], form: [], resources: [], job_type: [] });
});

// Saves first and reads back afterwards, and awaits each step, as a read sent too early could
// still find the old state.
test('the company keeps what it is sent', async () => {
  await outcome((...then) => request.acceptJob(2103, ...then));
  // Job 2103 must now belong to user 31, which shows that accepting it changed the stored job and
  // wasn't merely answered.
  expect(await request.fetchJobAsync(2103)).toMatchObject({ job: { assignedTo: 31 } });

  await outcome((...then) => request.addNoteV2({ clientID: 701 }, 'Call first', 0, {}, ...then));
  // The search text is in lower case and still has to find 'Call first'. The expected list has one
  // element, and lists are compared by length as well, so a second match would fail the test.
  const { data } = await request.fetchNotesPromise(0, { clientID: 701 }, 'call');
  expect(data).toMatchObject([{ note: 'Call first', createdbyname: 'Sam Okafor' }]);

  // A payment is added to invoice 31 and then payment 61 is reversed, so that one read of the list
  // below can show the effect of both.
  await outcome((...then) => request.crm.invoice.addPayment2(31, cash, ...then));
  await outcome((...then) => request.crm.reversePayment(61, ...then));
  const paid = await outcome((...then) => request.fetchInvoices(0, 0, 'INV-0003', 'all', ...then));
  // Invoice 31 keeps the 10 just paid, so the reversal took nothing from it, and 32 stands at 0.
  // Only the named members are compared, but the order and the number of the invoices have to
  // match.
  expect(paid).toMatchObject({
    data: [
      { id: 31, amountpaid: 10 },
      { id: 32, amountpaid: 0 },
    ],
  });
});
