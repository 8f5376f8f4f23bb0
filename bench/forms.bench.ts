import {
  time as clockTime,
  date,
  email,
  form,
  label,
  notes,
  number,
  text,
} from '../company-server/sample/forms/kit';
import { api } from '../src/api';
import { openForm } from '../src/form/open-form';
import { myNS, quillaven } from '../src/namespace';
import { pages } from '../src/page-kit';
import { freshDevice } from '../src/testing/device';
import { row, time } from './row';

const FORM = 900;
const kinds = [text, notes, number, date, clockTime, email];

freshDevice();
Object.assign(quillaven, { api });
Object.assign(myNS.session, { companyID: 5, userID: 31 });
await import('../src/form');

const { definition } = form(FORM, {
  title: 'Yearly inspection',
  description: '',
  sections: Array.from({ length: 10 }, (_none, section) => ({
    title: `Floor ${section + 1}`,
    elements: [
      label(`hint_${section}`, 'Look at <b>every</b> valve.'),
      ...Array.from({ length: 50 }, (_question, place) => {
        const kind = kinds[place % kinds.length] ?? text;
        return kind(`question_${section}_${place}`, `Question ${section * 50 + place + 1}`);
      }),
    ],
  })),
});
await api.file.writeJSON('forms/', `${FORM}.json`, definition);
await api.file.writeJSON('forms/', `${FORM}.event.json`, { rules: {} });

const { element: page } = pages.open(
  'form',
  '<div class="page"><div class="page-content" id="formPage_content"><div id="formContent"></div></div></div>',
);
const content = page.querySelector('#formContent') as HTMLElement;

async function openIt(): Promise<void> {
  openForm.init(FORM);
  await openForm.loadPromise({});
  openForm.render(page);
  content.getBoundingClientRect(); // until it can be painted
}

/** Nothing of the last round is left on the page, nor waiting to be cleared away. */
async function emptyPage(): Promise<void> {
  openForm.clear();
  content.replaceChildren();
  await new Promise((resolve) => setTimeout(resolve, 100));
}

await openIt();
const markup = content.innerHTML;

row({
  name: 'A form of 500 questions opened',
  unit: 'ms',
  measure: async () => {
    await emptyPage();
    return time(openIt);
  },
  floor: {
    name: 'the same markup put in at once',
    measure: async () => {
      await emptyPage();
      return time(async () => {
        content.innerHTML = markup;
        content.getBoundingClientRect();
      });
    },
  },
});

const KEYS = 100;

/** Types into a box as a keyboard does; with `store` each key is also followed by a pause. */
function type(
  input: HTMLInputElement,
  store?: (input: HTMLInputElement) => unknown,
): Promise<number> {
  input.value = '';
  return time(async () => {
    for (let key = 0; key < KEYS; key++) {
      for (const event of ['keydown', 'keypress']) {
        input.dispatchEvent(new KeyboardEvent(event, { key: 'a', bubbles: true }));
      }
      input.value += 'a';
      input.dispatchEvent(new InputEvent('input', { data: 'a', bubbles: true }));
      input.dispatchEvent(new KeyboardEvent('keyup', { key: 'a', bubbles: true }));
      store?.(input);
      input.getBoundingClientRect();
    }
  });
}

row({
  name: `${KEYS} keys typed into it, each answer stored`,
  unit: 'ms',
  measure: async () => {
    await emptyPage();
    await openIt();
    const input = content.querySelector('input[type="text"]') as HTMLInputElement;
    const taken = await type(input, openForm.events.formText.change.exec);
    if (openForm.getValue(3, 0) === false) throw new Error('Nothing was stored.');
    return taken;
  },
  floor: {
    name: 'into a bare input',
    measure: async () => {
      await emptyPage();
      const input = document.createElement('input');
      content.append(input);
      return type(input);
    },
  },
});
