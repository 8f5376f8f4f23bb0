import { expect, test } from 'vitest';
import { forms } from './index.ts';
import type { Definition } from './kit.ts';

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
