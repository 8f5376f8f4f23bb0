/*
 * Prepares a form of 500 questions on a fresh device and opens it on request. The definition is
 * made and stored once, when the module is loaded, together with a page that holds the form. Each
 * call of openLongForm then reads and draws it anew into the same content element, which callers
 * may empty in between.
 */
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

const FORM = 900;
const kinds = [text, notes, number, date, clockTime, email];

freshDevice();
Object.assign(quillaven, { api });
Object.assign(myNS.session, { companyID: 5, userID: 31 });
// Imported here and not at the top, since imports there would run before the device, the API and
// the session are set.
await import('../src/form');

const { definition } = form(FORM, {
  title: 'Yearly inspection',
  description: '',
  sections: Array.from({ length: 10 }, (_none, section) => ({
    title: `Floor ${section + 1}`,
    elements: [
      label(`hint_${section}`, 'Look at <b>every</b> valve.'),
      ...Array.from({ length: 50 }, (_question, place) => {
        // The six kinds take turns in each section, so text and notes come nine times and the
        // others eight. The first question is a text box.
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

export const content = page.querySelector('#formContent') as HTMLElement;

/** Opens a form of 500 questions. */
export async function openLongForm(): Promise<void> {
  openForm.init(FORM);
  await openForm.loadPromise({});
  openForm.render(page);
  content.getBoundingClientRect(); // until it can be painted
}
