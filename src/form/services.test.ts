/*
 * Loads the shell and then the form engine, and checks that quillaven.api offers searchable as a
 * function and queryBuilder as an object.
 */
import { expect, test } from 'vitest';
import { quillaven } from '../namespace';
import { freshDevice } from '../testing/device';

test('callers from outside reach what the form engine adds to the services', async () => {
  freshDevice();
  await import('../shell/every-page');
  await import('.');
  const { searchable, queryBuilder } = quillaven.api;
  expect([typeof searchable, typeof queryBuilder]).toEqual(['function', 'object']);
});
