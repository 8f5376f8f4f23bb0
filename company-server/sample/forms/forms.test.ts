/*
 * Checks two rules of form definitions: names are unique within a form, and `to` in a text ends up
 * as an element's number.
 */
import { expect, test } from 'vitest';
import { forms } from './index.ts';
import { type Definition, form, label, text, to } from './kit.ts';

/**
 * Sections count as elements too, and so do the children of a question, one level deep.
 */
const elementsOf = (definition: unknown): { name: string }[] =>
  (definition as Definition).header
    .flatMap(({ subheader }) => subheader)
    .flatMap((section) => [section, ...section.question])
    .flatMap((element) => [element, ...(element.children ?? [])]);

test('in a form a name stands for one element', () => {
  for (const { title, definition } of forms) {
    const names = elementsOf(definition).map(({ name }) => name);
    expect(new Set(names).size, String(title)).toBe(names.length);
  }
});

test('a name in the middle of a text stands for the number of its element', () => {
  const told = label('told', `<i class="mention" data-id="${to('client')}"></i>, ask @client`);
  const { definition } = form(1, {
    title: 'Visit',
    description: '',
    sections: [{ title: 'Visit', elements: [told, text('client', 'Client')] }],
  });
  const value = '<i class="mention" data-id="3"></i>, ask @client';
  expect(elementsOf(definition)).toContainEqual(
    expect.objectContaining({ content: expect.objectContaining({ value }) }),
  );
});
