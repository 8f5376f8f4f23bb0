/*
 * Builds made-up forms from the sample company's kit and opens them, or forms which that company
 * already has, as previews. Every form takes the same path through `open`: the form code is loaded
 * on demand, takes the definition and then the rules, gets entries for its repeating parts and is
 * drawn on a bare page. `ask` shows a popup from a template instead. The map at the end ties a
 * menu address to one of the two calls, so neither runs until a preview is chosen.
 */
import type { Entry } from '../../company-server/entries';
import { forms } from '../../company-server/sample/forms';
import {
  attachments,
  barcode,
  calculation,
  date,
  email,
  form,
  label,
  money,
  notes,
  number,
  photos,
  picture,
  place,
  position,
  recording,
  pages as repeatable,
  rows,
  signature,
  sketch,
  slider,
  text,
  time,
  to,
} from '../../company-server/sample/forms/kit';
import type { Definition, Section } from '../form/types';
import { openPopup, pages } from '../page-kit';
import '../shell/collapsible-sections';
import { getTemplate } from '../shell/templates';
import { choices } from './choices';
import { pageBar } from './page-markup';
import { useSampleMaps } from './sample-maps';

/**
 * Elements refer to each other by the name given as their first argument: the label shows
 * `customer` through `to`, and the total names `quantity` and `price`, two columns of the parts
 * table. Renaming one of them means changing both places. Repetition appears in three shapes here:
 * rows, pages within a section, and a whole section.
 */
const service = form(901, {
  title: 'Hot water service',
  description: 'Once a year',
  sections: [
    {
      title: 'Visit',
      elements: [
        text('customer', 'Customer'),
        date('day', 'Date', { autoDefault: true }),
        time('arrival', 'Arrived at', { autoDefault: true }),
        email('report', 'Send the report to'),
        label(
          'safety',
          `<b style="color: #8b0000">Before the unit is opened</b><ul><li>Water off</li><li>Power off</li></ul>Show <span class="mention" data-id="${to('customer')}"></span> where both are.`,
        ),
        notes('work', 'Work done', { required: 1 }),
        text('serial', 'Serial number', { locked: 1 }),
      ],
    },
    {
      title: 'Parts and visits',
      elements: [
        rows('parts', 'Parts', [
          text('part', 'Part'),
          number('quantity', 'Quantity'),
          money('price', 'Price'),
          date('fitted', 'Fitted'),
          notes('remark', 'Remark'),
        ]),
        repeatable('returns', 'Return visits', [
          date('returnDay', 'Day'),
          notes('reason', 'What was left to do'),
        ]),
        calculation('total', 'Total', '[quantity] * [price]', { preText: '$' }),
      ],
    },
    {
      title: 'Units',
      repeat: 'Add a unit',
      elements: [text('make', 'Make'), number('litres', 'Litres')],
    },
    { title: '', elements: [notes('rest', 'Anything else?')] },
  ],
});

/**
 * `String.raw` keeps the backslashes of the format for `mobile`, which is JavaScript held as text;
 * in a plain template `\D` would shrink to `D`. The format turns 0412345678 into 0412 345 678,
 * while fewer than eight digits do not match the groups and stay in one piece.
 */
const textFields = form(903, {
  title: 'Text fields',
  description: 'Every kind of them',
  sections: [
    {
      title: 'In rows of their own',
      elements: [
        text('plain', 'Plain'),
        text('code', 'At most ten capitals', { casing: 'upper', maxLength: 10 }),
        text('mobile', 'Mobile, put into groups', {
          stringFormat: String.raw`value.replace(/\D/g, '').replace(/(\d{4})(\d{3})(\d+)/, '$1 $2 $3')`,
        }),
        text('manual', 'Manual', { parseText: '1' }),
        place('site', 'Where it stands'),
        date('day', 'Date', { autoDefault: true }),
        time('arrival', 'Arrived at', { autoDefault: true }),
        money('price', 'Price'),
        notes('remark', 'Remark', { maxLength: 200 }),
        text('copied', 'Shows the plain one', { copyFrom: to('plain') }),
        text('locked', 'Locked', { locked: 1 }),
      ],
    },
    {
      title: 'In a table',
      elements: [
        rows('table', 'Stops', [
          text('stop', 'Stop'),
          place('stopPlace', 'Place'),
          time('stopTime', 'Time'),
          notes('stopRemark', 'Remark'),
        ]),
      ],
    },
  ],
});

/**
 * The default tags name `[room]`, which is the text element right below the photos, so the two
 * names have to agree. The table repeats the kinds of element from the first section, except for
 * attachments.
 */
const media = form(904, {
  title: 'Photos, files, sound and sketches',
  description: 'What is added to an answer',
  sections: [
    {
      title: 'In rows of their own',
      elements: [
        photos('before', 'Photos before the work', { defaultTags: 'before, [room]' }),
        text('room', 'Room'),
        attachments('manual', 'Manuals'),
        recording('note', 'Spoken note'),
        sketch('plan', 'Plan'),
      ],
    },
    {
      title: 'In a table',
      elements: [
        rows('defects', 'Defects', [
          text('defect', 'Defect'),
          photos('defectPhotos', 'Photos'),
          recording('defectNote', 'Spoken note'),
          sketch('defectPlan', 'Plan'),
        ]),
      ],
    },
  ],
});

// The sample company keeps a picture for the form of this number.
const signsAndCodes = form(525, {
  title: 'Signatures, codes and positions',
  description: 'What a finger, the camera and the satellites answer',
  sections: [
    {
      title: 'In rows of their own',
      elements: [
        signature('customer', 'Signature of the customer'),
        barcode('meter', 'Serial number of the meter'),
        position('tap', 'Where the main tap is'),
        place('site', 'Where it stands'),
        slider('pressure', 'Pressure in bar', { slideMax: 12, slideStep: 0.5 }),
        slider('filled', 'Tank, per cent', { slideMin: 5, slideMax: 100 }),
        picture('plan', 'How the parts are numbered', 'van.png'),
      ],
    },
    {
      title: 'In a table',
      elements: [
        rows('visitors', 'Visitors', [
          text('visitor', 'Name'),
          signature('visitorSignature', 'Signature'),
          barcode('badge', 'Badge'),
          position('seen', 'Seen at'),
          slider('trust', 'Trust'),
          picture('pass', 'Pass', 'van.png'),
        ]),
      ],
    },
  ],
});

/**
 * Names count from 0 and captions from 1: `question_0` is shown as Question 1 and `question_499`
 * as Question 500.
 */
const longForm = form(902, {
  title: 'Five hundred questions',
  description: 'As long as they get',
  sections: [
    {
      title: 'Questions',
      elements: Array.from({ length: 500 }, (_, index) =>
        text(`question_${index}`, `Question ${index + 1}`),
      ),
    },
  ],
});

/**
 * The title has to match one of the sample company's forms exactly. The cast hides the `undefined`
 * of a failed search, which would then surface as a rejection when `open` takes the entry apart.
 */
const sample = (title: string): Entry => forms.find((one) => one.title === title) as Entry;

/** Opens a form on a bare page, with two entries in whatever repeats. */
async function open({ id, definition, events }: Entry): Promise<void> {
  // The fourth import is there only for what running the module does, so its result is not taken
  // out. Nothing below may start before all four have arrived.
  const [{ openForm }, { takeDefinition, takeRules }, { addEntry }] = await Promise.all([
    import('../form/open-form'),
    import('../form/definition/load'),
    import('../form/behaviour/repeats/entries'),
    import('../form'),
  ]);
  // Comes before the form is drawn, so that an element asking for maps finds a service.
  useSampleMaps();
  // The id and the definition go in first, because the loop below reads the elements from
  // `formFlat`.
  openForm.init(id);
  takeDefinition(definition as Definition, {});
  takeRules(events);
  // `Object.values` makes a list of its own, so elements that join `formFlat` during the loop are
  // not visited.
  for (const element of Object.values(openForm.formFlat)) {
    // The numbers only set how often the call is made: an element with children gets two entries.
    if (element.children) for (const _entry of [1, 2]) addEntry(element, 0);
    if (!element.content.repeatable) continue;
    // The section itself comes first and then its questions. The cast relies on a repeatable
    // element having a `question` object, as `Object.values` throws without one.
    for (const repeated of [element, ...Object.values((element as Section).question)]) {
      openForm.prepareStore(repeated, 1);
    }
  }
  const { element } = pages.open(
    'form',
    `<div class="page">${pageBar('Form')}
      <div class="page-content" id="formPage_content"><div id="formContent"></div></div></div>`,
  );
  // Drawing comes last, so that the entries added above are already part of the form.
  openForm.render(element);
}

/**
 * The template is looked up inside `then`, after `../form` has run. `getTemplate` gives a function
 * that turns the record into the popup's markup.
 */
function ask(template: string, record?: object): void {
  void import('../form').then(() => openPopup(getTemplate(template)(record)));
}

/**
 * Keys are written as `menuOf` splits them: the part before the slash is the group and the rest
 * the title. A third part would be taken for a state of the second.
 */
export const formExamples = {
  'Forms/Company form': () => void open(service),
  'Forms/Text fields': () => void open(textFields),
  'Forms/Photos, files, sound and sketches': () => void open(media),
  'Forms/Adds up': () => void open(sample('Job report')),
  'Forms/With rules': () => void open(sample('Gas fitting test')),
  'Forms/Signatures, codes and positions': () => void open(signsAndCodes),
  'Forms/Choices': () => void open(choices),
  'Forms/500 questions': () => void open(longForm),
  'Forms/Send': () => ask('tForm_submit', { didNotCaptureGeocoords: true }),
  'Forms/Send off line': () => ask('tForm_submitOffline', { canWait: true }),
};
