/*
 * Draws templates by their id and checks how markup with very long words comes out. Importing a
 * template's module is enough to make it known to `getTemplate`, so tGreetings is imported without
 * a name.
 */
import { expect, test } from 'vitest';
import tGreeting from '../testing/templates/tGreeting.hbs';
import '../testing/templates/tGreetings.hbs';
import { breakEndlessWords } from './endless-words';
import { getTemplate } from './templates';
import { attrEncode } from './text';
import '../styles/base.css';

test('a template is found by its id, escapes what it is given and draws another one', () => {
  const people = [{ name: 'Sam' }, { name: '<Mia>' }];
  expect(getTemplate('tGreetings')({ people })).toBe(
    '<p>Hello Sam</p>\n<p>Hello &lt;Mia&gt;</p>\nelsewhere\n',
  );
  expect(getTemplate('tGreeting')).toBe(tGreeting);
  expect(getTemplate('tNowhere')({ name: 'Sam' })).toBe('');
});

test('an endless attribute stays whole, whatever stands in those before it', () => {
  // The `>` inside alt doesn't end the tag; taken for its end, it would leave the 3000 letters of
  // src standing as text.
  const picture = `<p><img alt="Valve > pump" src="data:image/png;base64,${'A'.repeat(3000)}"></p>`;
  expect(breakEndlessWords(picture)).toBe(picture);
});

test('of an endless word only what is in sight is laid out, and it is read as it was written', async () => {
  // Each pair is written as nine characters, `&amp;&lt;`, so a break inside an entity would change
  // the text that is read back.
  const word = '&<'.repeat(40_000);
  const written = attrEncode(word);
  const element = document.createElement('div');
  element.innerHTML = breakEndlessWords(
    `<p title="${written}">${written} is the code.</p><textarea>${written}</textarea>`,
  );
  const [text, area] = element.children as unknown as [HTMLElement, HTMLTextAreaElement];
  expect([text.title, text.textContent, area.value]).toEqual([word, `${word} is the code.`, word]);

  document.body.append(element);
  const pieces = [...text.children] as HTMLElement[];
  const heightOf = (piece?: HTMLElement): number => piece?.offsetHeight ?? 0;
  // The last height is measured once, at this call, while the first is polled until the layout
  // catches up. Without pieces both are 0 and the test fails.
  await expect.poll(() => heightOf(pieces[0])).toBeGreaterThan(10 * heightOf(pieces.at(-1)));
});
