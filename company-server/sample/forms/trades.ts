/*
 * Builds the forms of the trades from written plans, and one very long form from a loop over
 * rooms. The long one is exported apart from the list, and the index of the forms adds it at the
 * end. Everything is built while the module loads, so the shared options and the number of rooms
 * must be declared above the forms that use them. Icons go in twice where a form has a sketch: in
 * the sketch's settings, which become part of the definition, and on the form itself, where they
 * replace the empty default list.
 */
import { electricalIcons, plumbingIcons } from './icons.ts';
import {
  barcode,
  calculation,
  choice,
  date,
  form,
  label,
  notes,
  number,
  photos,
  position,
  printed,
  rows,
  signature,
  sketch,
  text,
  to,
} from './kit.ts';

/**
 * The order gives the options their numbers, Pass 1 and Fail 2, in each choice that uses the list.
 * The rules on tight in form 529 compare with the words themselves, so a new wording here has to
 * be repeated there.
 */
const passOrFail = ['Pass', 'Fail'];

/**
 * A repeat text makes a section repeatable and becomes its button; Board in form 514 has none and
 * gets 0 and an empty text. With a breaker of 20 and a load of 12.5 the reserve is 7.5. In form
 * 527 replaced has no options and points to failed, element 4, through linkedList. The rule in
 * form 528 hangs on code but also reads maker, which is asked first. In form 529 a change of after
 * sets drop: 20 before and 18.5 after give 1.5. Form 531 writes out by hand the kind of lookup
 * settings that finds builds.
 */
export const tradeForms = [
  form(514, {
    title: 'Switchboard inspection',
    description: 'One section for each circuit',
    version: 6,
    sections: [
      {
        title: 'Board',
        elements: [
          position('where', 'Position', { autocapture: 'true' }),
          barcode('board', 'Label on the board'),
          choice('state', 'State', 'button', passOrFail, { required: 1 }),
        ],
      },
      {
        title: 'Circuit',
        repeat: 'Add a circuit',
        elements: [
          text('feeds', 'Feeds'),
          number('breaker', 'Breaker in A'),
          number('load', 'Load in A'),
          calculation('reserve', 'Reserve', '[breaker] - [load]', {
            postText: 'A',
            decimalSpaces: 1,
          }),
        ],
      },
    ],
  }),
  form(526, {
    title: 'Test and tag',
    description: 'Portable tools',
    sections: [
      {
        title: 'Tools',
        elements: [
          rows('tools', 'Tools', [
            barcode('tag', 'Tag'),
            text('tool', 'Tool'),
            choice('result', 'Result', 'radio', passOrFail),
          ]),
          date('next', 'Next test', { autoDefault: true }),
        ],
      },
    ],
  }),
  form(527, {
    title: 'Emergency lighting test',
    description: 'Ninety minutes on battery',
    version: 2,
    sections: [
      {
        title: 'Plan',
        elements: [
          sketch('plan', 'Mark every light', {
            icons: electricalIcons,
            resourceEntry: 4002,
          }),
          printed('gap', 'formLineSpace'),
          choice('failed', 'Lights that failed', 'checkbox', ['Foyer', 'Stairs', 'Garage'], {
            allowOther: '1',
          }),
          choice('replaced', 'Replaced today', 'checkbox', [], { linkedList: to('failed') }),
        ],
      },
    ],
    icons: electricalIcons,
  }),
  form(528, {
    title: 'Fault finding',
    description: 'Hot water units, by their error code',
    sections: [
      {
        title: 'Error',
        elements: [
          choice('maker', 'Maker', 'dropdown', ['Solvane', 'Brightwell'], { required: 1 }),
          text('code', 'Code', { casing: 'upper', required: 1 }),
          text('meaning', 'Meaning', { locked: 1 }),
          notes('remedy', 'What to do', { locked: 1 }),
        ],
      },
    ],
    events: {
      code: [
        {
          method: 'local_db',
          table: 'Fault Codes',
          where: {
            code: { type: 'equals', value: ['code'] },
            maker: { type: 'equals', value: ['maker'] },
          },
          select: { meaning: ['meaning'], remedy: ['remedy'] },
          group: [],
          order: { code: 'asc' },
          actions: [],
        },
      ],
    },
  }),
  form(529, {
    title: 'Gas fitting test',
    description: 'Pressure before and after',
    sections: [
      {
        title: 'Pressure',
        elements: [
          label('unit', 'All values in kPa.'),
          number('before', 'Before', { required: 1 }),
          number('after', 'After five minutes', { required: 1 }),
          number('drop', 'Drop', { locked: 1 }),
          choice('tight', 'Tight?', 'radio', passOrFail),
          text('verdict', 'Verdict', { locked: 1 }),
        ],
      },
    ],
    events: {
      after: [
        { method: 'calculation', calculation: 'value = [before] - [after]', target: ['drop'] },
      ],
      tight: [
        { method: 'set_value', when: { tight: ['Pass'] }, target: { verdict: 'Gas stays on' } },
        { method: 'set_value', when: { tight: ['Fail'] }, target: { verdict: 'Gas is off' } },
      ],
    },
  }),
  form(530, {
    title: 'Drain survey',
    description: 'What the camera saw',
    sections: [
      {
        title: 'Run',
        elements: [
          sketch('run', 'Course of the drain', { icons: plumbingIcons }),
          photos('stills', 'Stills', { defaultTags: 'drain' }),
          number('length', 'Length in metres'),
        ],
      },
    ],
    icons: plumbingIcons,
  }),
  form(531, {
    title: 'Backflow test',
    description: 'Sent to the water company',
    sections: [
      {
        title: 'Device',
        elements: [
          barcode('part', 'Part', {
            dbLinkID: 'Materials',
            dbLinkSearch: 'code',
            dbLinkHeaders: { name: to('partName') },
          }),
          text('partName', 'Name'),
          text('suburb', 'Suburb', {
            lookupTable: 'Postcodes',
            lookupDisplay: {
              main: 'suburb',
              items: { 1: { name: 'Postcode', dbcol: 'postcode' } },
            },
            lookupSettings: { 1: { objectid: to('postcode'), entry: 'postcode' } },
          }),
          text('postcode', 'Postcode'),
          signature('tester', 'Tester', { required: 1 }),
        ],
      },
    ],
  }),
];

/**
 * Each room adds a section and ten questions, so 30 rooms use the numbers 1 to 330. The
 * description of the form and that of job 2107 state the thirty in words and don't follow this
 * value.
 */
const ROOMS = 30;

/** Long on purpose: some companies put a whole building into one form. */
export const plantRoomInspection = form(532, {
  title: 'Yearly plant room inspection',
  description: 'Thirty rooms, ten questions each',
  version: 12,
  sections: Array.from({ length: ROOMS }, (_, index) => {
    // The index starts at 0 but rooms are counted from 1, so the last one is room 30.
    const room = index + 1;
    // The room number in each name keeps names unique within the form. Numbers are looked up by
    // name, and of two equal names the later would win. The formula needs the same ending to stay
    // within its room: room 2 subtracts return_2 from flow_2. Its section is number 12, after the
    // eleven numbers of room 1.
    return {
      title: `Plant room ${room}`,
      elements: [
        choice(`clean_${room}`, 'Clean and dry?', 'button', passOrFail, { required: 1 }),
        choice(`signs_${room}`, 'Signs in place?', 'button', passOrFail),
        number(`pressure_${room}`, 'Pressure in kPa'),
        number(`flow_${room}`, 'Flow in °C'),
        number(`return_${room}`, 'Return in °C'),
        calculation(`spread_${room}`, 'Spread', `[flow_${room}] - [return_${room}]`),
        choice(`valves_${room}`, 'Valves moved', 'checkbox', ['Main', 'Bypass', 'Drain']),
        text(`meter_${room}`, 'Meter reading'),
        photos(`photos_${room}`, 'Photos'),
        notes(`remarks_${room}`, 'Remarks'),
      ],
    };
  }),
});
