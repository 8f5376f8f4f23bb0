import { expect, test } from 'vitest';
import { storeFileKind, withoutSynced } from './store-folder';

test.each([
  ['data.json', 'answers'],
  ['data.json.synced', 'marker'],
  ['dump.json', 'autosave'],
  ['dump2.json', 'autosave'],
  ['data.1700000000123.json', 'backup'],
  ['error.data.1700000000123.json', 'other'],
  ['41.0.canvas.1700000000.json', 'sketch'],
  ['41.0.page.9f86d0.1700000000.png', 'medium'],
  ['1700000000.12.1.0.jpg', 'medium'],
  ['annotate.1700000000.12.1.0.jpg', 'medium'],
  ['annotate.1700000000.12.1.0.jpg.synced', 'marker'],
  ['.image-list', 'list'],
  ['.nomedia', 'other'],
  ['plan.zip', 'other'],
])('%s: %s', (name, kind) => {
  expect(storeFileKind(name)).toBe(kind);
});

test('the server lacks what has no marker, and always the latest answers', () => {
  const names = ['a.jpg', 'a.jpg.synced', 'b.jpg', 'data.json', 'data.json.synced', 'gone.synced'];
  expect(withoutSynced(names)).toEqual(['b.jpg', 'data.json']);
});
