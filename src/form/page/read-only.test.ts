/*
 * Fills a form with nearly all field types, draws it read-only and then tries to change it by
 * script: values, events, button clicks, saving and submitting. The answers in memory must stay
 * the same and no store folder may appear. A smaller test checks that the chosen option can still
 * be told from the others.
 */
import { afterAll, expect, test, vi } from 'vitest';
import { close } from '../../api/db/connection';
import { getListOfFiles } from '../../api/file-tree/data-files';
import { dialogs } from '../../platform/dialogs';
import { freshDevice } from '../../testing/device';
import { answersTo, element, entries, section, showForm, text } from '../../testing/open-form';
import { flushPending } from '../effects';
import { fieldTypes } from '../fields/list';
import { openForm } from '../open-form';
import type { AnswerData, FormElement } from '../types';

freshDevice();
afterAll(close);

const choices = { value: { 5: { item: 'Gas' }, 6: { item: 'Water' } }, allowOther: '1' };
/**
 * Deleting and adding are allowed by the settings, so if those buttons are missing, it is because
 * the form is read-only.
 */
const repeating = ['formRow', 'formRepeatable'].map((type) =>
  element(type, { disableDelete: 'false', disableNewRow: 'false' }, { children: [text('Part')] }),
);
/**
 * The table, the block and the choice are left out here because they are added below with children
 * or options, the choice once for each way of showing it.
 */
const single = fieldTypes
  .map(({ type }) => type)
  .filter((type) => !/^(formRow|formRepeatable|formSubheader|formAsset|formMultiple)$/.test(type));
const elements: FormElement[] = [
  ...single.map((type) => element(type, { question: type, slideMin: 1, slideMax: 9 })),
  ...['checkbox', 'radio', 'dropdown', 'button'].map((choiceType) =>
    element('formMultiple', { ...choices, choiceType }),
  ),
  ...['date', 'time', 'textarea', 'location'].map((choiceType) => text('Text', { choiceType })),
  ...repeating,
];

async function show(): Promise<HTMLElement> {
  // Entries 1 and 2 of each table match the indexes under which its child's answers are kept.
  const answers: AnswerData[] = repeating.flatMap((table) => [
    answersTo(table, { 0: entries('1', '2') }),
    answersTo((table.children as FormElement[])[0] as FormElement, {
      1: { text: 'Pipe' },
      2: { text: 'Tap' },
    }),
  ]);
  const page = await showForm([section(elements, { repeatable: 1 })], ...answers);
  // The first drawing was of a form that can be filled in, so it has to be drawn again once
  // `readOnly` is set.
  openForm.readOnly = true;
  openForm.render(page);
  return page;
}

test.each(['checkbox', 'radio', 'button'])('shows which %s was chosen', async (choiceType) => {
  const choice = element('formMultiple', { ...choices, choiceType });
  const page = await showForm([section([choice])], answersTo(choice, { 0: { 5: 'Gas' } }));
  openForm.readOnly = true;
  openForm.render(page);
  // Gives the colour that marks an option. For buttons the input itself is transparent, so the
  // colour is read from the label around it.
  const groundOf = (text: string): string => {
    const labels = [...page.querySelectorAll('label')];
    const option = labels.find(({ textContent }) => textContent.trim() === text);
    const box = option?.querySelector('input');
    if (!option || !box?.checkVisibility()) throw new Error(`${text} is out of sight`);
    const isButton = choiceType === 'button';
    expect(getComputedStyle(box).opacity).toBe(isButton ? '0' : '1');
    return getComputedStyle(isButton ? option : box).backgroundColor;
  };
  expect(groundOf('Gas')).not.toBe(groundOf('Water'));
});

test('whatever people do in a form that can only be read, its answers stay', async () => {
  const confirm = vi.spyOn(dialogs, 'confirm').mockResolvedValue(1);
  vi.spyOn(dialogs, 'alert').mockResolvedValue();
  const page = await show();
  const fields = [...page.querySelectorAll<HTMLInputElement>('input, textarea, select')];
  // Guards the next check, which would also pass if no fields had been drawn.
  expect(fields.length).toBeGreaterThan(15);
  expect(fields.filter(({ disabled, readOnly }) => !disabled && !readOnly)).toEqual([]);

  const before = JSON.stringify(openForm.storeData);
  for (const field of fields) {
    // A script may set a value even when a field is disabled, so the handlers have to refuse it
    // too. File inputs are skipped because browsers throw when their value is set to a text.
    if (field.type !== 'file') field.value = '7';
    field.checked = !field.checked;
    for (const type of ['input', 'change', 'keyup', 'focusout', 'click']) {
      field.dispatchEvent(new Event(type, { bubbles: true }));
    }
  }
  // Taken before the clicks, which may open or close parts of the page.
  const shown = [...page.querySelectorAll('button')].filter(
    (button) => !button.hidden && button.checkVisibility(),
  );
  // Hidden buttons are clicked as well, since being out of sight doesn't stop a handler.
  for (const button of page.querySelectorAll('button')) button.click();
  // Delayed work has to run before the comparison, or a late change would go unnoticed.
  flushPending();
  openForm.save();
  openForm.dump.force();
  await openForm.submit();
  expect(JSON.stringify(openForm.storeData)).toBe(before);
  expect(confirm).not.toHaveBeenCalled();
  // Listing the folder fails when nothing has been written, so a rejection is what is wanted here.
  await expect(getListOfFiles(String(openForm.storeID))).rejects.toBeDefined();
  // The labels left only open, show or move between things; none adds, deletes or sends.
  expect(new Set(shown.map(({ textContent }) => textContent?.trim()))).toEqual(
    new Set(['Section', 'Item 1', 'View', 'Listen', 'Map', 'Open', 'Close', 'Back', 'Next']),
  );
});
