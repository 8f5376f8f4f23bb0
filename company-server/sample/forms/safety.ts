/*
 * Turns plans for safety forms into entries when the module loads. The kit's helpers make elements
 * without numbers; form then counts each section followed by its elements and puts numbers where
 * to(...) left a name. In form 512 the section is 1, hazards 2, signed 3 and register 4, so the
 * rule on Asbestos ends up under the key "4". A name that to(...) gives but the form lacks stops
 * the loading with an error. Names in events are neither replaced nor checked, so renaming an
 * element means changing them by hand too.
 */
import {
  choice,
  date,
  form,
  label,
  notes,
  number,
  pages,
  photos,
  picture,
  place,
  recording,
  signature,
  slider,
  text,
  time,
  to,
} from './kit.ts';

/**
 * Jobs refer to 512 and 521 by number, and job types to 512, so these ids must not change alone.
 * Options count from 1: in form 524 Injury is option 3, which fits the '3' in the urgent rule,
 * while the visibility rules use its text. Moving or rewording an option therefore affects
 * different rules. Form 521 sets hasTextFlags, which rewrites flags at any depth of the
 * definition: bold: true and visible: 1 both become "1", even inside the rule on Lift. Settings
 * given last win, so the fuel slider runs to 100 in steps of 5 but still starts at 0.
 */
export const safetyForms = [
  form(512, {
    title: 'Site safety check',
    description: 'Before the first tool leaves the van',
    version: 3,
    safetyFirst: 1,
    sections: [
      {
        title: 'Hazards',
        elements: [
          choice(
            'hazards',
            'What is there?',
            'checkbox',
            [
              'Height',
              'Live parts',
              ['Asbestos', { [to('register')]: { visible: 1, required: 1 } }],
            ],
            { allowOther: '1' },
          ),
          signature('signed', 'Signed', { required: 1 }),
          text('register', 'Number in the asbestos register', { visible: 0 }),
        ],
      },
    ],
  }),
  form(521, {
    title: 'Working at heights',
    description: 'Above two metres',
    hasTextFlags: true,
    safetyFirst: 1,
    sections: [
      {
        title: 'Access',
        elements: [
          label('rule', 'Three points of contact, always.', { bold: true }),
          choice('access', 'How do you get up?', 'radio', [
            'Ladder',
            'Scaffold',
            ['Lift', { [to('licence')]: { visible: 1, required: 1 } }],
          ]),
          text('licence', 'Licence number', { visible: 0 }),
          number('height', 'Height in metres', { required: 1 }),
          text('harness', 'Number on the harness', { visible: 0, required: 1 }),
        ],
      },
      { title: 'Together', elements: [signature('second', 'Second person', { required: 1 })] },
    ],
    events: {
      access: [
        { method: 'set_visible', when: { access: ['Scaffold', 'Lift'] }, target: { harness: 1 } },
        { method: 'set_invisible', when: { access: ['Ladder'] }, target: { harness: 1 } },
      ],
    },
  }),
  form(522, {
    title: 'Confined space permit',
    description: 'Pits, tanks and roof spaces',
    safetyFirst: 1,
    sections: [
      {
        title: 'Air',
        elements: [
          number('oxygen', 'Oxygen in per cent', { required: 1 }),
          choice('safe', 'Fit to enter?', 'button', ['Yes', 'No'], { required: 1 }),
          time('from', 'From', { autoDefault: true }),
          time('until', 'Until'),
        ],
      },
      {
        title: 'Standby',
        elements: [text('standby', 'Name'), signature('standbySigned', 'Signed')],
      },
    ],
  }),
  form(523, {
    title: 'Toolbox talk',
    description: 'Who was there and what was said',
    sections: [
      {
        title: 'Talk',
        elements: [
          date('held', 'Date', { autoDefault: true }),
          text('topic', 'Topic', { required: 1 }),
          notes('points', 'Points raised'),
        ],
      },
      {
        title: 'Attendance',
        elements: [
          pages('attendees', 'Attendees', [
            text('attendee', 'Name'),
            signature('attendeeSigned', 'Signed'),
          ]),
        ],
      },
    ],
  }),
  form(524, {
    title: 'Incident report',
    description: 'Injuries, damage and near misses',
    version: 4,
    sections: [
      {
        title: 'What happened',
        elements: [
          choice('kind', 'Kind', 'dropdown', ['Near miss', 'Damage', 'Injury'], { required: 1 }),
          place('where', 'Where'),
          notes('account', 'In your own words', { required: 1 }),
          recording('spoken', 'Or say it'),
          photos('scene', 'The scene', { defaultTags: 'incident,[kind]' }),
        ],
      },
      {
        title: 'Injury',
        elements: [
          text('injured', 'Who was hurt?', { visible: 0 }),
          slider('pain', 'Pain, 0 to 10', { visible: 0 }),
        ],
      },
    ],
    events: {
      kind: [
        { method: 'set_visible', when: { kind: ['Injury'] }, target: { injured: 1, pain: 1 } },
        {
          method: 'set_invisible',
          when: { kind: ['Near miss', 'Damage'] },
          target: { injured: 1, pain: 1 },
        },
        {
          method: 'matches',
          matches: { type: 'any', data: [{ value: '3' }] },
          type: 'changeStatus',
          data: { status: 'urgent' },
        },
      ],
    },
  }),
  form(525, {
    title: 'Van check',
    description: 'Every Monday morning',
    sections: [
      {
        title: 'Outside',
        elements: [
          picture('van', 'Mark the damage below', 'van.png'),
          choice('damage', 'Damage', 'checkbox', ['Front', 'Left', 'Right', 'Back', 'Roof']),
          photos('damagePhotos', 'Photos of the damage'),
        ],
      },
      {
        title: 'Inside',
        elements: [
          text('vehicle', 'Van', { userVariable: 'user_vehicle' }),
          number('odometer', 'Odometer', { required: 1 }),
          slider('fuel', 'Fuel in per cent', { slideMax: 100, slideStep: 5 }),
          choice('aboard', 'Aboard', 'checkbox', ['First aid kit', 'Fire extinguisher', 'Cones']),
        ],
      },
    ],
  }),
];
