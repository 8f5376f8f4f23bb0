/*
 * Runs the network adapters against a sample company server and checks both directions: the
 * requests that leave through window.fetch and the values that callers get back. The largest part
 * is a table in which a row holds a delayed call, the command with the answer the server is to
 * give, the expected wire text and the expected result. Before each test the host page is pointed
 * at the company's address and the network environment is chosen. The other tests cover refusals,
 * offline mode, an incomplete client, and stored rows that are turned into form values.
 */
import dayjs from 'dayjs';
import { beforeEach, expect, test, vi } from 'vitest';
import { sampleCompany, type TestCompany } from '../../../testing/company';
import { hostPage } from '../../host-page';
import { loadAdapter, setEnvironment } from '../adapter';
import type { AdapterClientDef, Adapters } from '../types';

/**
 * Assigned in beforeEach and read only while a test runs. The tables of calls must not touch it
 * when they are built, because the conversations are set up at import, before any company exists.
 */
let company: TestCompany;

beforeEach(async () => {
  company = await sampleCompany();
  // The company has to exist before this line, since its address is what the adapters' requests
  // are sent to.
  hostPage.myNS = { config: { server: company.address } };
  // An empty state also takes back the offlineMode that one test sets; without this the tests
  // after it would run offline.
  hostPage.quillavenState = {};
  // loadAdapter is given only the name of an adapter, so the environment has to be chosen before
  // any test loads one.
  setEnvironment('network');
});

/**
 * A call that has not been made yet. The tables hold these so that the server's reply can be set
 * before the request goes out.
 */
type Call = () => Promise<unknown>;

/**
 * Puts off both the loading of the adapter and the operation until the returned function runs.
 * Type ties the operation's parameter to the named adapter, so a row cannot call a method of
 * another one. The operation may give undefined because some methods are optional, as in
 * contacts.listAny?.('an'); the async wrapper turns that into a promise too.
 */
const on =
  <Type extends keyof Adapters>(
    type: Type,
    operation: (adapter: Adapters[Type]) => Promise<unknown> | undefined,
  ): Call =>
  async () =>
    operation((await loadAdapter(type)) as Adapters[Type]);

/** Address and body of the last request, without what every one has. */
async function sent(call: Call): Promise<[wire: string, result: unknown]> {
  // The spy is given no substitute, so the request still goes through and only its arguments are
  // recorded.
  const spy = vi.spyOn(window, 'fetch');
  const result = await call();
  // Gives one line of text for each request. A call that sent a second request would therefore
  // fail against an expectation of one line.
  const requests = spy.mock.calls.map(([address, init]) => {
    // A request without a body, such as the rest read of a client, gives no fields; the trim below
    // then removes the space left after the address. String() yields the fields only for a text or
    // URLSearchParams body, so a FormData body could not be checked this way.
    const body = new URLSearchParams(String(init?.body ?? ''));
    // The expected texts do not name the nonce, so it is taken out of this parsed copy; the
    // request itself is not changed.
    body.delete('__nonce');
    // Joins the decoded pairs, which keeps their order and their repeats: ids[]=4&ids[]=2 stays
    // two fields. Nothing is encoded again, so the expected texts show 'Test 1' with its space and
    // +61 with its plus sign.
    const fields = [...body].map((field) => field.join('=')).join('&');
    // The company's address shrinks to a slash, so the expectations start with paths such as
    // /crm/client/ and do not depend on where the server runs.
    return `${String(address).replace(company.address, '/')} ${fields}`.trim();
  });
  // The texts are built before this line because restoring also clears the recorded calls. The
  // next use starts with a new spy and sees only its own requests.
  spy.mockRestore();
  return [requests.join('\n'), result];
}

/**
 * Has both an extra and a value, and both travel: extra=+61 and value=400.
 */
const mobile = { type: 'Mobile', extra: '+61', value: '400', datatype: 'Text' };
/**
 * With an empty value the extra is emptied too: the detail is still sent, but +61 does not appear
 * on the wire.
 */
const mail = { type: 'Email', extra: '+61', value: '', datatype: 'Text' };
/**
 * A value of false leaves the whole detail out, yet its place still counts. In the contact update
 * this one stands at index 0 and mobile after it travels as detail[1], with no detail[0] sent.
 */
const none = { type: 'Work Phone', value: false, datatype: 'Text' };
/**
 * Stands second in the primary contact's custom list, so it travels as detail[1], with its
 * datatype Phone and its extra +44 kept.
 */
const callback = { type: 'Callback', extra: '+44', value: '20', datatype: 'Phone' };

/**
 * Gathers values that change on their way out. The attentionTo of 'false' and the lastName of
 * false travel as empty text, and status [false, '', 'Lead'] sends Lead alone, while contactType
 * keeps its false as text. newContactNotes is empty and does not travel at all. The create case
 * also expects this same object back, with the new ids added, so the result keeps the values as
 * they were given.
 */
const client: AdapterClientDef = {
  billingName: 'Rosewood',
  primaryAddress: { street1: '1 Elm', postcode: '3000' },
  shippingAddress: { attentionTo: 'false', custom: [mobile] },
  sameAsBilling: true,
  primaryContact: { firstName: 'Ann', lastName: false, custom: [mail, callback] },
  contactType: ['Customer', false],
  status: [false, '', 'Lead'],
  statusDefault: 'Active',
  newContactNotes: '',
};
/**
 * The order counts, because the whole request is compared as one string. Address parts that the
 * client lacks, such as street2, are sent as empty fields, postcode travels as zip, and
 * sameAsBilling becomes shipping[same]=on. Each detail is sent with id 0 and has its type under
 * choice.
 */
const clientFields =
  'company_name=Rosewood&billing[street1]=1 Elm&billing[street2]=&billing[city]=&billing[state]=' +
  '&billing[zip]=3000&billing[country]=&contact[0][title]=&contact[0][firstName]=Ann' +
  '&contact[0][lastName]=&contact[0][detail][0][id]=0&contact[0][detail][0][choice]=Email' +
  '&contact[0][detail][0][extra]=&contact[0][detail][0][value]=&contact[0][detail][0][datatype]=Text' +
  '&contact[0][detail][1][id]=0&contact[0][detail][1][choice]=Callback' +
  '&contact[0][detail][1][extra]=+44&contact[0][detail][1][value]=20' +
  '&contact[0][detail][1][datatype]=Phone&contactType[]=Customer&contactType[]=false&status[]=Lead' +
  '&statusDefault=Active&shipping[attentionto]=&shipping[street1]=&shipping[street2]=' +
  '&shipping[city]=&shipping[state]=&shipping[zip]=&shipping[country]=&shipping[same]=on' +
  '&shipping[custom][detail][0][id]=0&shipping[custom][detail][0][choice]=Mobile' +
  '&shipping[custom][detail][0][extra]=+61&shipping[custom][detail][0][value]=400' +
  '&shipping[custom][detail][0][datatype]=Text';

/**
 * The start that the list commands have in common, with post before type, where other commands put
 * type first. The default page asks for fifty rows from row 0. Pages count from 0 and the start is
 * page times size: page 2 with 25 rows gives data[start]=50&data[length]=25.
 */
const list = (post: string, type = 'dbtable', page = '&data[start]=0&data[length]=50'): string =>
  `/ post=${post}&type=${type}&_ajax=true${page}`;

/**
 * One moment serves as day and as time, and each field sends its own part: 2027-03-05 and 16:20.
 * It is written without a zone and so is both read and formatted as local time, which keeps the
 * texts independent of the machine's zone.
 */
const schedule = { dueDate: dayjs('2027-03-05T16:20'), dueTime: dayjs('2027-03-05T16:20') };

/** What is called, the command with the server's answer, what travels, and what comes out. */
const conversations: [Call, [type: string, post: string, answer: object], string, unknown][] = [
  [
    on('client', (clients) => clients.create(client)),
    ['client', 'editV2', { success: 9, shippingAddressID: 4 }],
    `/crm/client/ type=client&post=editV2&_ajax=true&${clientFields}`,
    { ...client, id: 9, shippingAddressID: 4 },
  ],
  [
    on('client', (clients) => clients.read('7/8')),
    ['api', 'rest/v2/crm/client/7%2F8?includeDeletedContacts=1', { payload: { id: 7 } }],
    '/api/rest/v2/crm/client/7%2F8?includeDeletedContacts=1',
    { id: 7 },
  ],
  [
    on('contact', (contacts) => contacts.list(5, { search: 'ann' })),
    ['universal', 'crm_contact_list', { payload: [{ id: 1 }] }],
    `${list('crm_contact_list', 'universal')}&search=ann&clientID=5&global=true`,
    [{ id: 1 }],
  ],
  [
    on('contact', (contacts) => contacts.listAny?.('an')),
    ['crm', 'contactSearch', { results: [{ companyname: 'A', companyName: 'B' }, { id: 'c1' }] }],
    `${list('contactSearch', 'crm')}&params[q]=an&global=true`,
    [
      { companyname: 'A', companyName: 'A' },
      { id: 'c1', companyName: '' },
    ],
  ],
  [
    on('contact', (contacts) =>
      contacts.update({ id: 3, firstName: 'Ann', title: 'false', custom: [none, mobile] }, 7),
    ),
    ['client/contact', 'edit', {}],
    '/crm/client/ type=client/contact&post=edit&clientID=7&contact[0][id]=0&contact[0][firstName]=Ann' +
      '&contact[0][title]=&contact[0][detail][1][id]=0&contact[0][detail][1][choice]=Mobile' +
      '&contact[0][detail][1][extra]=+61&contact[0][detail][1][value]=400' +
      '&contact[0][detail][1][datatype]=Text&id=3&_ajax=true',
    { id: 3, firstName: 'Ann', title: 'false', custom: [none, mobile] },
  ],
  [
    on('contact', (contacts) => contacts.makePrimary({ id: 3 }, 7)),
    ['client/contact', 'makePrimary', {}],
    '/crm/client/ type=client/contact&post=makePrimary&clientID=7&id=3&_ajax=true',
    { id: 3 },
  ],
  [
    on('contact', (contacts) => contacts.delete([12, 3, 12], 7)),
    ['dbtable', 'crm_client_person_action', { success: 1 }],
    '/ type=dbtable&global=true&post=crm_client_person_action&extra[value]=' +
      '&extra[other][client_tbl_id]=7&action=delete person&_ajax=true&ids[3]=3&ids[12]=12',
    expect.objectContaining({ success: 1 }),
  ],
  [
    on('location', (locations) => locations.list(7)),
    ['api', 'rest/v2/crm/client/7/location/?includeMeta=1', { payload: [{ id: 2, city: 'Yass' }] }],
    '/api/rest/v2/crm/client/7/location/?includeMeta=1',
    [{ id: 2, city: 'Yass', hasAddress: true, address: 'Yass', searchIndex: '   yass   ' }],
  ],
  [
    on('location', (locations) => locations.create({ siteName: 'Depot', custom: [mail] }, 7)),
    ['client/location', 'edit', { id: 31 }],
    '/crm/client/ type=client/location&post=edit&clientID=7&siteName=Depot&billing[address1]=' +
      '&billing[address2]=&billing[city]=&billing[state]=&billing[postcode]=&billing[country]=' +
      '&billing[contactid]=0&contact[0][detail][0][id]=0&contact[0][detail][0][choice]=Email' +
      '&contact[0][detail][0][extra]=&contact[0][detail][0][value]=' +
      '&contact[0][detail][0][datatype]=Text&_ajax=true',
    { id: 31, siteName: 'Depot', custom: [mail], zones: [], resources: [], notes: [] },
  ],
  [
    on('zone', (zones) => zones.create({ id: 0, value: 'Test 1' }, 1)),
    ['crm/location', 'editZone', { id: 5 }],
    '/ type=crm/location&post=editZone&global=true&locationID=1&zoneID=0&zoneName=Test 1&_ajax=true',
    { id: 5, value: 'Test 1' },
  ],
  [
    on('zone', (zones) => zones.delete([9, 7])),
    ['dbtable', 'crm_client_location_zones_action', {}],
    '/ type=dbtable&global=true&post=crm_client_location_zones_action&action=make inactive' +
      '&_ajax=true&ids[1_9]=1_9&ids[1_7]=1_7',
    expect.anything(),
  ],
  [
    on('clientNote', (notes) => notes.list({ clientID: 8 }, 2, 25)),
    ['dbtable', 'crm_client_notes', { data: [] }],
    `${list('crm_client_notes', 'dbtable', '&data[start]=50&data[length]=25')}&clientID=8&global=true`,
    expect.objectContaining({ data: [] }),
  ],
  [
    on('clientNote', (notes) => notes.create({ note: 'Gate' }, 8, { clientID: 9, lead: 1 })),
    ['universal', 'crm_client_note_store', { payload: { id: 2, name: 'Sam', note: 'Gate!' } }],
    '/ type=universal&post=crm_client_note_store&global=true&note=Gate&clientID=9&_ajax=true&lead=1',
    { id: 2, name: 'Sam', note: 'Gate!' },
  ],
  [
    on('leads', (leads) => leads.read(6)),
    ['dbtable', 'crm_report_leads', { data: [] }],
    `${list('crm_report_leads')}&extra[leadID]=6&global=true`,
    null,
  ],
  [
    on('pipeline', (pipelines) => pipelines.list(1)),
    ['dbtable', 'crm_lead_pipeline', { data: [{ id: 1 }] }],
    '/ post=crm_lead_pipeline&type=dbtable&_ajax=true&global=true',
    [{ id: 1 }],
  ],
  [
    on('clientPortalAccess', (portal) => portal.revoke({ clientID: 1, contactIDs: [7, 8] })),
    ['clientportal/invite', 'revoke', { success: 1 }],
    '/ type=clientportal/invite&post=revoke&global=true&clientID=1&contactIDs[]=7&contactIDs[]=8',
    expect.objectContaining({ success: 1 }),
  ],
  [
    on('clientPortalAccess', (portal) =>
      portal.saveClient({ clientID: 1, data: { jobSettings: { enabled: true } } }),
    ),
    ['clientportal/invite', 'saveClientSettings', {}],
    '/ type=clientportal/invite&post=saveClientSettings&global=true&clientID=1' +
      '&data[jobSettings][enabled]=true',
    expect.anything(),
  ],
  [
    on('clientPortalAccess', (portal) => portal.loadClient({ clientID: 1 })),
    [
      'clientportal/invite',
      'loadClientSettings',
      { data: { jobSettings: { enabled: 'true', days: ['false', '1'] }, note: null } },
    ],
    '/ type=clientportal/invite&post=loadClientSettings&global=true&clientID=1',
    { jobSettings: { enabled: true, days: [false, '1'] }, note: null },
  ],
  [
    on('marlo', (marlo) => marlo.update(7, 'B2', 'B1')),
    ['company', 'marlo-integration', {}],
    '/ type=company&post=marlo-integration&action=update&companyID=7&externID=B2&originalExternID=B1',
    expect.anything(),
  ],
  [
    on('tasks', (tasks) => tasks.list('')),
    ['dbtable', 'crm_report_tasklist', { data: [{ id: '4' }] }],
    `${list('crm_report_tasklist')}&global=true`,
    [{ id: '4' }],
  ],
  [
    on('tasks', (tasks) =>
      tasks.create({
        title: 'Call back',
        taskType: 'Other',
        taskTypeNew: 'Survey',
        assignedto: 3,
        dueDate: dayjs.unix(1800000000),
        relatedTo: {},
        workflow: [{ step: 'a' }],
      }),
    ),
    ['task', 'edit', { success: 12, error: '' }],
    '/crm/task type=task&post=edit&_ajax=true&closeTask=&taskType=_other&taskTypeNew=Survey' +
      '&taskTypeSaved=&title=Call back&workflowID=0&workflowName=&assignedTo=3&workflow[0][step]=a' +
      '&dueDate=1800000000&description=&attachment=',
    expect.objectContaining({ id: 12, taskType: 'Other' }),
  ],
  [
    on('tasks', (tasks) => tasks.uncomplete([4, 2])),
    ['dbtable', 'crm_report_tasklist_action', {}],
    '/ type=dbtable&global=true&post=crm_report_tasklist_action&action=uncomplete&_ajax=true' +
      '&ids[]=4&ids[]=2',
    expect.anything(),
  ],
  [
    on('tasks', (tasks) => tasks.changeStatus(4, true)),
    ['task', 'status', {}],
    `${list('status', 'task')}&id=4&status=true`,
    undefined,
  ],
  [
    on('reminder', (reminders) =>
      reminders.create({
        id: 6,
        mode: 'task',
        type: 5,
        id1: 40,
        subject: 'no',
        message: 'no',
        title: 'Check pump',
        description: 'Again',
        taskType: 'Call',
        assignedto: 3,
        reminder: {
          ...schedule,
          recurring: true,
          recurringAmount: 2,
          recurringUnit: 'week',
          recurringType: '1',
          recurringNumberDate: dayjs('2028-01-02'),
        },
      }),
    ),
    ['reminder', 'save', { success: 1 }],
    '/tool/reminder/edit/ type=reminder&post=save&title=Check pump&description=Again' +
      '&dueDate=2027-03-05&dueTime=16:20&mode[]=task&rType=5&id1=40&id=6&taskTitle=Check pump' +
      '&taskType=Call&assignedTo=3&recurring=true&recurringAmount=2&recurringUnit=week' +
      '&recurringType=1&recurringNumberDate=2028-01-02',
    expect.objectContaining({ success: 1 }),
  ],
  [
    on('reminder', (reminders) =>
      reminders.create({
        mode: 'letter',
        type: 3,
        content: 'Dear',
        mailto: 8,
        showLetterHead: false,
        reminder: schedule,
        filename: 'a.pdf',
        saveTemplate: true,
        templateName: 'Yearly',
      }),
    ),
    ['reminder', 'save', {}],
    '/tool/reminder/edit/ type=reminder&post=save&dueDate=2027-03-05&dueTime=16:20&mode[]=letter' +
      '&rType=3&letterHead=false&letterContent=Dear&send[Contact]=8&letterFile=a.pdf' +
      '&saveTemplate=true&templateName=Yearly',
    expect.anything(),
  ],
  [
    on('reminder', (reminders) =>
      reminders.create({ mode: 'constructor' as 'sms', type: 3, to: '400', reminder: schedule }),
    ),
    ['reminder', 'save', {}],
    '/tool/reminder/edit/ type=reminder&post=save&dueDate=2027-03-05&dueTime=16:20' +
      '&mode[]=constructor&rType=3',
    expect.anything(),
  ],
  [
    on('resource', (resources) =>
      resources.list({
        page: 2,
        pageSize: 25,
        clientID: 4,
        crm: true,
        showArchived: true,
        expiryStatus: '',
        filters: { quickFilterValues: ['plan'] },
      }),
    ),
    ['dbtable', 'resourcelist', { data: [{ id: 1 }], recordsFiltered: '51' }],
    `${list('resourcelist', 'dbtable', '&data[start]=50&data[length]=25')}` +
      '&extra[filters]={"quickFilterValues":["plan"]}&extra[order]={}&data[search][value]=plan' +
      '&addon[crmid]=any&extra[crm_search]=archive&global=true',
    { rows: [{ id: 1 }], rowCount: 51 },
  ],
  [
    on('resource', (resources) =>
      resources.list({ crm: 'any', resourceType: 2, expiryStatus: 'due', pageSize: 10 }),
    ),
    ['dbtable', 'resourcelist', { data: [], recordsFiltered: 0 }],
    `${list('resourcelist', 'dbtable', '&data[start]=0&data[length]=10')}&extra[filters]={}` +
      '&extra[order]={}&addon[resourceType]=2&addon[crmid]=any&extra[expiry]=due&global=true',
    { rows: [], rowCount: 0 },
  ],
  [
    on('resource', (resources) => resources.listPhotos?.({ query: { extra: { clientID: 4 } } })),
    ['dbtable', 'crm_client_photos', { data: [] }],
    `${list('crm_client_photos', 'dbtable', '&data[start]=0&data[length]=20')}&extra[clientID]=4&global=true`,
    [],
  ],
  [
    on('resource', (resources) => resources.update({ id: 3, expiry: dayjs('2027-06-01') })),
    ['', 'edit', { success: 1 }],
    '/resource post=edit&id=3&expiry=2027-06-01',
    expect.objectContaining({ success: 1 }),
  ],
  [
    on('resource', (resources) => resources.delete([3, 7])),
    ['dbtable', 'crm_location_resource_list_action', {}],
    '/ type=dbtable&global=true&post=crm_location_resource_list_action&action=archive&_ajax=true' +
      '&ids[3]=3&ids[7]=7',
    expect.anything(),
  ],
  [
    on('job', (jobs) => jobs.list('pump', { 'data[start]': 50, status: 'open' })),
    ['dbtable', 'joblist', { data: [{ id: 4 }] }],
    `${list('joblist', 'dbtable', '&data[start]=50&data[length]=50')}&data[search][value]=pump&status=open&global=true`,
    [{ id: 4 }],
  ],
  [
    on('accounts', (accounts) => accounts.list()),
    ['dbtable', 'crm_accountlist', { data: [], recordsTotal: 0 }],
    `${list('crm_accountlist')}&data[search][value]=&global=true`,
    expect.objectContaining({ data: [], recordsTotal: 0 }),
  ],
  [
    on('invoice', (invoices) => invoices.getPaynowLink(5)),
    ['crm/invoice', 'getPayNowLink', { error: 'Closed' }],
    '/crm/invoice type=crm/invoice&post=getPayNowLink&invoiceId=5',
    expect.objectContaining({ error: 'Closed' }),
  ],
  [
    on('invoices', (invoices) => invoices.read(5, 'quote')),
    ['dbtable', 'crm_report_invoices', { data: [{ id: 5 }, { id: 6 }] }],
    `${list('crm_report_invoices')}&extra[invoiceID]=5&global=true`,
    { id: 5 },
  ],
  [
    on('crmTemplate', (templates) => templates.create({ name: 'Hi' }, 'sms', { lead: 1 })),
    ['universal', 'crm_template_list', { payload: { id: 8 } }],
    '/ type=universal&post=crm_template_list&global=true&template[name]=Hi&_ajax=true&lead=1' +
      '&templateType=sms',
    { id: 8, name: 'Hi' },
  ],
];

// Goes through the whole table in one test, so the first row that fails ends it and the rows
// behind it are not run.
test('records travel in the fields and the order that the server expects', async () => {
  for (const [call, [type, post, answer], wire, result] of conversations) {
    // The answer is stored under the row's type and post before the call is made; for the rest
    // reads the post is the path with its query. Where a record is created, the expected result
    // shows which part of the answer gives the id: a client takes 9 from success, a location 31
    // from id, and a note is replaced by the payload.
    await company.reply(type, post, { body: answer });
    // Compares wire text and result together. toEqual overlooks properties that are undefined and
    // accepts matchers inside the result: expect.anything() lets through whatever is not null or
    // undefined, so changeStatus, which gives undefined, has to say so outright.
    expect(await sent(call)).toEqual([wire, result]);
  }
});

// For these methods a refusal becomes a rejection that carries the server's error text. The test
// after this one holds methods that resolve in spite of a refusal.
test('what the server refuses fails in its words', async () => {
  // A row can end in several calls, since creating and updating a contact share the edit command.
  // Apart from the client, which has to be whole, the saved records are empty: that is enough to
  // get a request sent and refused.
  const refused: [type: string, post: string, ...calls: Call[]][] = [
    ['client', 'editV2', on('client', (clients) => clients.update(client))],
    [
      'client/contact',
      'edit',
      on('contact', (contacts) => contacts.create({}, 7)),
      on('contact', (contacts) => contacts.update({}, 7)),
    ],
    ['client/contact', 'makePrimary', on('contact', (contacts) => contacts.makePrimary({}, 7))],
    ['client/location', 'edit', on('location', (locations) => locations.update({}, 7))],
    ['crm/location', 'editZone', on('zone', (zones) => zones.create({}, 7))],
    ['universal', 'crm_client_note_store', on('clientNote', (notes) => notes.create({}, 7))],
    ['universal', 'crm_template_list', on('crmTemplate', (templates) => templates.list())],
    ['task', 'edit', on('tasks', (tasks) => tasks.update({}))],
    ['task', 'status', on('tasks', (tasks) => tasks.changeStatus(4, true))],
    ['company', 'marlo-integration', on('marlo', (marlo) => marlo.list(7))],
    ['dbtable', 'crm_report_tasklist', on('tasks', (tasks) => tasks.list())],
  ];
  for (const [type, post, ...calls] of refused) {
    for (const call of calls) {
      // Set anew for each call, so the second call of a row does not depend on the first one
      // having left the reply in place.
      await company.reply(type, post, { error: 'Not yours' });
      // The post is passed as the message of expect, so a failure names its command. toThrow with
      // a string asks only that the error's message contains it.
      await expect(call(), post).rejects.toThrow('Not yours');
    }
  }
});

// The lists of notes and history and the marlo removal resolve with the error inside the reply, so
// their callers have to look for it. The two reads hide the reason and give their own sign for
// nothing: false for a client, undefined for a contact.
test('a refusal shows in an answer that is handed over whole, and leaves nothing to read', async () => {
  // Matches in part, since the reply may carry more fields than the error.
  const refusal = expect.objectContaining({ error: 'Not yours' });
  // In the rows of type api the second item is a path with its query, not the name of a command.
  const path = 'rest/v2/crm/';
  const refused: [type: string, post: string, Call, answer: unknown][] = [
    ['dbtable', 'crm_client_notes', on('clientNote', (notes) => notes.list({}, 0, 20)), refusal],
    [
      'dbtable',
      'crm_client_history_datagrid',
      on('history', (history) => history.list({}, 0, 20)),
      refusal,
    ],
    ['company', 'marlo-integration', on('marlo', (marlo) => marlo.remove(7, 'B1')), refusal],
    [
      'api',
      `${path}client/7?includeDeletedContacts=1`,
      on('client', (clients) => clients.read(7)),
      false,
    ],
    ['api', `${path}contact/7`, on('contact', (contacts) => contacts.read(7)), undefined],
  ];
  for (const [type, post, call, answer] of refused) {
    await company.reply(type, post, { error: 'Not yours' });
    // Awaited without a catch: a method that began to reject on refusal would fail here, which is
    // the contrast with the test before.
    expect(await call(), post).toEqual(answer);
  }
});

// A change has to reject offline, or its caller would take the record for saved. A question may
// resolve, because its empty value already says that there is nothing to show.
test('a change that reaches nobody fails; a question has no answer', async () => {
  // No reply is set in this test, since the calls are not meant to reach the server. The state has
  // to be set before the calls run, not before they are listed, as `on` delays them.
  hostPage.quillavenState = { offlineMode: true };
  const changes = [
    on('client', (clients) => clients.create(client)),
    on('contact', (contacts) => contacts.create({}, 7)),
    on('contact', (contacts) => contacts.makePrimary({}, 7)),
    on('tasks', (tasks) => tasks.update({})),
    on('tasks', (tasks) => tasks.changeStatus(4, true)),
  ];
  // Each rejection is awaited before the next call starts, and its message only has to contain the
  // word offline.
  for (const call of changes) await expect(call()).rejects.toThrow('offline');
  // The empty value differs by method, and callers rely on their own: false for client, reminder,
  // invoice and the overdue count, undefined for contact, location and templates. marlo.list gives
  // [] because it replaces a false reply by {} and the missing data by an empty list.
  const questions: [Call, unknown][] = [
    [on('client', (clients) => clients.read(7)), false],
    [on('contact', (contacts) => contacts.read(7)), undefined],
    [on('location', (locations) => locations.read(1, 7)), undefined],
    [on('marlo', (marlo) => marlo.list(7)), []],
    [on('reminder', (reminders) => reminders.read(7)), false],
    [on('invoice', (invoices) => invoices.read(7)), false],
    [on('tasks', (tasks) => tasks.getOverdueCount()), false],
    [on('crmTemplate', (templates) => templates.list()), undefined],
  ];
  // toEqual tells false, undefined and [] apart, so no method can swap its empty value for another
  // without failing here.
  for (const [call, answer] of questions) expect(await call()).toEqual(answer);
});

test('a client is saved whole or not at all', async () => {
  // The shipping address is absent from rest, not merely empty; the other fields are the ones that
  // the create case sends.
  const { shippingAddress, ...rest } = client;
  await expect(on('client', (clients) => clients.update(rest))()).rejects.toThrow('whole client');
  // Shows that the check comes before the request: the company has received nothing, so no part of
  // the client was saved.
  expect(await company.requests()).toEqual([]);
});

// The stored records hold flags, dates and lists as text. Both read methods have to turn them into
// the values that the forms work with.
test('a stored task and a stored reminder are made ready for their forms', async () => {
  // Several fields each try one conversion. status '1' becomes true, dueDate '0' means no date and
  // becomes undefined, an empty relatedTo becomes {}, and workflow is parsed from its JSON text.
  // The type Survey comes out as Other with its name in taskTypeNew, the same pair that the create
  // case sends as _other and Survey.
  const row = {
    id: '4',
    status: '1',
    dateCreated: '1700000000',
    dueDate: '0',
    taskType: 'Survey',
    relatedTo: '',
    resourceids: '["7"]',
    workflow: '[{"step":"a"}]',
  };
  // This reply and the one for the documents both have to be in place before tasks.read, which
  // combines the two.
  await company.reply('dbtable', 'crm_report_tasklist', { body: { data: [row] } });
  // resourceids names 7 alone. Of these three, the text '7' is kept, the number 7 does not appear
  // a second time, and '8' is left out because the task does not list it.
  const documents = [{ id: '7' }, { id: 7 }, { id: '8' }];
  await company.reply('dbtable', 'crm_task_resource_list', { body: { data: documents } });
  const tasks = await loadAdapter('tasks');
  // toMatchObject checks only the fields named here, but an array has to agree in length as well,
  // so taskResources must hold exactly one document.
  expect(await tasks.read(4)).toMatchObject({
    id: '4',
    status: true,
    dueDate: undefined,
    taskType: 'Other',
    taskTypeNew: 'Survey',
    relatedTo: {},
    taskResources: [{ id: '7' }],
    workflow: [{ step: 'a' }],
  });
  // The same command now finds no row. A task that is gone makes read reject, whereas the leads
  // read in the table resolves with null for an empty list.
  await company.reply('dbtable', 'crm_report_tasklist', { body: { data: [] } });
  await expect(tasks.read(5)).rejects.toThrow('no longer exists');

  // The type '3' makes id1 and id2 come out as clientID and contactID, and recurringType '2' makes
  // recurringNumber count as an amount. Title and subject change places: the title Service becomes
  // the form's subject, while the subject Letter becomes letterSubject.
  const stored = {
    type: '3',
    id1: '40',
    id2: '41',
    title: 'Service',
    content: 'Due',
    subject: 'Letter',
    contacts: { email: 'ann@rosewood.example' },
    vars: { letterHead: 'true' },
    extra: 5,
    dueDate: '1800000000',
    recurring: '1',
    recurringType: '2',
    recurringNumber: '6',
  };
  // The record lies under data in the reply; read takes it out before converting it.
  await company.reply('reminder', 'read', { body: { data: stored } });
  const reminder = await (await loadAdapter('reminder')).read(6);
  // extra comes through as the number 5 because the stored record is spread into the result.
  // contacts has no mobile, so toMobile is an empty string and not undefined.
  expect(reminder).toMatchObject({
    clientID: '40',
    contactID: '41',
    subject: 'Service',
    message: 'Due',
    extra: 5,
    letterSubject: 'Letter',
    letterShowLetterHead: true,
    toEmail: 'ann@rosewood.example',
    recurring: true,
    recurringNumberAmount: '6',
    toMobile: '',
  });
  // read can give false, and then this expression is false and the comparison fails plainly. The
  // time comes from the stored dueDate, so the same 1800000000 seconds must come back; an empty
  // dueTime would give 0 and fail too.
  expect(reminder && dayjs(reminder.dueTime || 0).unix()).toBe(1800000000);
});
