import { api } from '../api';
import { quillaven } from '../namespace';
import { pages } from '../page-kit';
import '../shell/collapsible-sections';
import { flushPending } from '../form/effects';
import { openForm } from '../form/open-form';
import type { AnswerData, FormElement, Section } from '../form/types';
import { allHeard } from './all-heard';

let lastID = 0;

/** An element of a form's definition, with a number and a name of its own. */
export function element(
  objecttype: string,
  content: object = {},
  more: Partial<FormElement> = {},
): FormElement {
  lastID += 1;
  const name = `${objecttype}_${lastID}`;
  return { id: lastID, name, objecttype, content: { visible: 1, ...content }, ...more };
}

export const text = (question: string, content: object = {}): FormElement =>
  element('formText', { question, ...content });

export const section = (question: FormElement[], content: object = {}): Section => ({
  ...element('formSubheader', { value: 'Section', ...content }),
  question,
});

/** Answers to an element: a value at each of these indexes. */
export const answersTo = (
  { id, objecttype, name }: FormElement,
  values: Record<string, unknown>,
): AnswerData => ({
  [id]: Object.fromEntries(
    Object.entries(values).map(([repeatedCount, value]) => [
      repeatedCount,
      { id, repeatedCount, type: objecttype, objectname: name, visible: true, value },
    ]),
  ),
});

/** The value of a table, a repeatable block or a list of assets with these entries. */
export const entries = (...keys: string[]): object => ({
  entries: Object.fromEntries(keys.map((key) => [key, key])),
});

/** Answers change others, which may look something up and change more. */
const ROUNDS = 3;

/** Does at once what follows from the last change, and settles when nothing more does. */
export async function settled(): Promise<void> {
  for (let round = 0; round < ROUNDS; round++) {
    flushPending();
    await allHeard();
  }
}

/** Opens a form of these sections with these answers, and gives its page. Call `freshDevice` before. */
export async function showForm(
  sections: Section[],
  ...answers: AnswerData[]
): Promise<HTMLElement> {
  quillaven.api = { ...api } as typeof quillaven.api;
  await import('../form');
  const { takeDefinition } = await import('../form/definition/load');
  openForm.init(1);
  const header = [{ content: { value: 'Check' }, subheader: sections }];
  takeDefinition({ header }, Object.assign({}, ...answers));
  const page = pages.open(
    'form',
    '<div class="page" id="formPage_content"><div id="formContent"></div></div>',
  );
  openForm.render(page.element);
  return page.element;
}
