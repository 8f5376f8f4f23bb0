import { expect, test } from 'vitest';
import tGreeting from '../testing/templates/tGreeting.hbs';
import '../testing/templates/tGreetings.hbs';
import { getTemplate } from './templates';

test('a template is found by its id, escapes what it is given and draws another one', () => {
  const people = [{ name: 'Sam' }, { name: '<Mia>' }];
  expect(getTemplate('tGreetings')({ people })).toBe(
    '<p>Hello Sam</p>\n<p>Hello &lt;Mia&gt;</p>\nelsewhere\n',
  );
  expect(getTemplate('tGreeting')).toBe(tGreeting);
  expect(getTemplate('tNowhere')({ name: 'Sam' })).toBe('');
});
