import { expect, test } from 'vitest';
import { forms } from './index.ts';
import type { Definition } from './kit.ts';

const elementsOf = (definition: unknown): { name: string; objecttype: string }[] =>
  (definition as Definition).header
    .flatMap(({ subheader }) => subheader)
    .flatMap((section) => [section, ...section.question])
    .flatMap((element) => [element, ...(element.children ?? [])]);

test('the forms use every kind of element, and a name stands for one element', () => {
  const all = forms.flatMap(({ definition }) => elementsOf(definition));
  expect(new Set(all.map(({ objecttype }) => objecttype)).size).toBe(23);
  for (const { title, definition } of forms) {
    const names = elementsOf(definition).map(({ name }) => name);
    expect(new Set(names).size, String(title)).toBe(names.length);
  }
});
