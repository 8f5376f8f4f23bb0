/*
 * Builds forms for job reports, installations, quotes, feedback and leave, with three pieces kept
 * apart from them: the material rows, the kit field and the client fields. The rows and the client
 * fields each serve two forms, which works because form numbers copies and leaves the pieces as
 * they are. References made by to(...) are resolved after the whole form is numbered, so an
 * element may point to one further down, as client does to site. The kit field fills material and
 * quantity, so a form that holds it must also hold the material rows, or form throws.
 */
import {
  asset,
  assetTable,
  attachments,
  calculation,
  choice,
  client,
  date,
  email,
  finds,
  form,
  money,
  notes,
  number,
  payment,
  phone,
  photos,
  printed,
  rows,
  signature,
  site,
  slider,
  text,
  to,
} from './kit.ts';

/** Picking a material brings its price along. */
const materialRows = rows('materials', 'Materials', [
  text(
    'material',
    'Material',
    finds('Materials', 'name', { Price: 'price', 'In stock': 'stock' }, { price: 'price' }),
  ),
  number('quantity', 'Quantity'),
  money('price', 'Price'),
  calculation('amount', 'Amount', '[quantity] * [price]', { preText: '$' }),
]);

/** Fills the table with all that belongs to a kit. Each material then finds its price. */
const kit = text(
  'kit',
  'Kit',
  finds(
    'Kits',
    'kit',
    {},
    { material: 'item', quantity: 'quantity' },
    { lookupSettingsGroupBy: { 1: { dbcol: 'kit' } }, lookupSettingsMultiRow: true },
  ),
);

/** Client, place and zone, each narrowing the next. */
const whereabouts = [
  client('client', 'Client', {
    required: 1,
    locationElementID: to('site'),
    links: { Mobile: to('mobile'), Email: to('email') },
  }),
  site('site', 'Site', { hookedWithCRMElement: to('client'), connectedZoneElement: to('zone') }),
  choice('zone', 'Zone', 'dropdown', [], { dataSource: '-1' }),
  phone('mobile', 'Mobile'),
  email('email', 'E-mail'),
];

/**
 * In form 517 due is element 14 and receipt 15, so the deposit refers to "14" for its amount and
 * "15" for its e-mail. Names in square brackets inside formulas stay text, and a misspelt one
 * raises no error here. The default for work in form 513 is stored under its number, 3; defaults
 * reach only elements directly in a section, as children are not searched. Leave counts both ends:
 * days that lie 259200 seconds apart give 259200 / 86400 + 1 = 4. Zone has no options of its own
 * and sets dataSource to '-1' instead.
 */
export const serviceForms = [
  form(513, {
    title: 'Job report',
    description: 'What was done, with photos',
    version: 7,
    sections: [
      {
        title: 'Work',
        elements: [
          text('jobTitle', 'Job'),
          notes('work', 'Work done', { required: 1 }),
          photos('photos', 'Photos'),
        ],
      },
      {
        title: 'Materials',
        elements: [
          materialRows,
          calculation('total', 'Total', '[amount]', { preText: '$', postText: 'before GST' }),
        ],
      },
      { title: 'Customer', elements: [signature('customer', 'Signature of the customer')] },
    ],
    defaults: { work: { text: 'Site left clean and tidy.' } },
  }),
  form(515, {
    title: 'Hot water installation',
    description: 'New units and replacements',
    version: 2,
    sections: [
      { title: 'Where', elements: whereabouts },
      {
        title: 'Unit',
        elements: [
          asset('unit', 'Unit', {
            schemaID: 21,
            connectedCRMElement: to('client'),
            connectedLocationElement: to('site'),
            connectedZoneElement: to('zone'),
            objectRelationships: { serial: to('serial') },
          }),
          text('serial', 'Serial number', { casing: 'upper', maxLength: 20 }),
          text('warranty', 'Under warranty until', { locked: 1 }),
          notes(
            'fault',
            'What was wrong with the old one',
            finds('Fault Codes', 'meaning', { Code: 'code', Remedy: 'remedy' }, {}),
          ),
          number('temperature', 'Temperature at the tap in °C', { required: 1 }),
          attachments('certificate', 'Certificate'),
        ],
      },
    ],
    events: {
      serial: [
        {
          method: 'api',
          apiID: 'warranty',
          url: 'https://warranty.example/units',
          params: { serial: 'serial' },
          fields: { until: 'warranty' },
        },
      ],
    },
  }),
  form(516, {
    title: 'Asset round',
    description: 'Everything of one kind at a site',
    sections: [
      { title: 'Where', elements: whereabouts },
      {
        title: 'Pumps',
        elements: [
          assetTable(
            'pumps',
            'Pumps',
            [text('pumpName', 'Name'), text('pumpCondition', 'Condition')],
            {
              schemaID: 22,
              connectedCRMElement: to('client'),
              connectedLocationElement: to('site'),
              connectedZoneElement: to('zone'),
              objectRelationships: { name: to('pumpName'), condition: to('pumpCondition') },
            },
          ),
        ],
      },
    ],
  }),
  form(517, {
    title: 'Quote on site',
    description: 'Signed and paid on the spot',
    version: 5,
    sections: [
      {
        title: 'Work',
        elements: [
          text('suburb', 'Suburb', finds('Postcodes', 'suburb', {}, { postcode: 'postcode' })),
          text('postcode', 'Postcode'),
          notes('scope', 'What we will do', { required: 1 }),
          kit,
          materialRows,
        ],
      },
      {
        title: 'Price',
        elements: [
          calculation('subtotal', 'Subtotal', '[amount]', { preText: '$' }),
          money('discount', 'Discount'),
          calculation('due', 'Due', '[subtotal] - [discount]', { preText: '$' }),
          email('receipt', 'Receipt to'),
          payment('deposit', 'Deposit', { amountFrom: to('due'), emailFrom: to('receipt') }),
          printed('newPage', 'formPageSplit'),
          signature('accepted', 'Accepted'),
        ],
      },
    ],
  }),
  form(518, {
    title: 'Customer feedback',
    description: 'Two questions and a smile',
    kiosk: 1,
    isWeb: 1,
    sections: [
      {
        title: 'How did we do?',
        elements: [
          slider('stars', 'Out of ten', { slideMin: 1 }),
          choice('again', 'Would you call us again?', 'button', ['Yes', 'Maybe', 'No']),
          notes('remark', 'Anything else?'),
        ],
      },
    ],
  }),
  form(519, {
    title: 'Leave request',
    description: 'Holidays and other days off',
    sections: [
      {
        title: 'Days',
        elements: [
          date('firstDay', 'First day', { required: 1 }),
          date('lastDay', 'Last day', { required: 1 }),
          calculation('days', 'Days', '([lastDay] - [firstDay]) / 86400 + 1', { decimalSpaces: 0 }),
          choice('reason', 'Reason', 'dropdown', ['Holiday', 'Family', 'Training']),
        ],
      },
    ],
    events: { _: { status: { 'approved,refused': { invisible: ['reason'] } } } },
  }),
];
