/*
 * Times opening a form of 500 questions and typing 100 keys into one of its boxes. The form is
 * opened once beforehand to get its markup, which the floor puts in as a string. The page is
 * emptied before each run, outside the measured time.
 */
import { wait } from '../src/core/wait';
import { openForm } from '../src/form/open-form';
import { content, openLongForm } from './long-form';
import { row, time } from './row';

/** Nothing of the last round is left on the page, nor waiting to be cleared away. */
async function emptyPage(): Promise<void> {
  openForm.clear();
  content.replaceChildren();
  await wait(100);
}

await openLongForm();
const markup = content.innerHTML;

row({
  name: 'A form of 500 questions opened',
  unit: 'ms',
  measure: async () => {
    await emptyPage();
    return time(openLongForm);
  },
  floor: {
    name: 'the same markup put in at once',
    measure: async () => {
      await emptyPage();
      return time(async () => {
        content.innerHTML = markup;
        // Forces the layout, as openLongForm does at its end, so that both times include it.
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
      // Key events made by a script don't change the box, so the letter is added by hand between
      // the key going down and the input event.
      input.value += 'a';
      input.dispatchEvent(new InputEvent('input', { data: 'a', bubbles: true }));
      input.dispatchEvent(new KeyboardEvent('keyup', { key: 'a', bubbles: true }));
      // Called directly after each key, so no time is spent waiting for a pause.
      store?.(input);
      // Without this, the browser could put off the layout and do it once for all 100 keys.
      input.getBoundingClientRect();
    }
  });
}

row({
  name: `${KEYS} keys typed into it, each answer stored`,
  unit: 'ms',
  measure: async () => {
    await emptyPage();
    await openLongForm();
    const input = content.querySelector('input[type="text"]') as HTMLInputElement;
    const taken = await type(input, openForm.events.formText.change.exec);
    // Makes sure that the stored answers were part of the measured time.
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
