import { expect, test } from 'vitest';
import { readJson, writeJson } from './json-text';

test('writes ASCII that reads back as the same value', () => {
  const answers = { 2: 'café €', 1: '😀\x7f', text: 'line\nbreak' };
  const text = writeJson(answers);
  expect(text).toBe('{"1":"\\ud83d\\ude00\\u007f","2":"caf\\u00e9 \\u20ac","text":"line\\nbreak"}');
  expect(readJson(text)).toEqual(answers);
});

test.each([
  ['an empty list is a record', '{"img":[],"rows":[[]]}', { img: {}, rows: [{}] }],
  ['typed text stays as it is', '{"note":"a}{b [] \\"}{\\""}', { note: 'a}{b [] "}{"' }],
  ['two values written back to back', '{"a":{"b":"}{"}}{"a":2}', { a: { b: '}{' } }],
  ['a tail left behind', '[{"a":1}]"}]', [{ a: 1 }]],
])('%s', (_case, text, value) => {
  expect(readJson(text)).toEqual(value);
});

test.each(['', '{"a":', '{"a":"}', '}{'])('%j is no JSON file', (text) => {
  expect(() => readJson(text)).toThrow(SyntaxError);
});
