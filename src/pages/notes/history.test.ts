/*
 * Checks how the text of an entry is filled from its extra record and turned into rows of markup.
 * The table feeds single entries to historyText; the last test passes several to historyRows and
 * reads the drawn list back.
 */
import { expect, test } from 'vitest';
import { freshDevice } from '../../testing/device';
import { type HistoryEntry, historyRows, historyText } from './history';

const entry = (idtype: number | string, history: string, extra: unknown = ''): HistoryEntry => ({
  idtype,
  history,
  extra,
  name: 'Sam',
  date: 0,
});
/**
 * The title holds both a replacement pattern and a %s of its own. Neither may be acted upon when
 * the title is filled in, so "Mailed %s: %s" ends with the title's %s untouched.
 */
const values = { to: '<a@b.example>', client: 'Acme', title: 'Quote $& %s', contact: 'Ann' };

test.each([
  ['a note', entry(1, 'Added a note to %s - Ring <b>twice</b>'), 'Ring &lt;b&gt;twice&lt;/b&gt;'],
  [
    'a call',
    entry(5, 'Called %s %s on %s', { contact: 'Ann', phoneNumber: 9000 }),
    'Called Ann on 9000',
  ],
  [
    'an e-mail on its way',
    entry('11', 'Sent Email to %s (%s %s)', values),
    'Queued email &lt;a@b.example&gt; (<b>Quote $&amp; %s</b>) for sending',
  ],
  [
    'another e-mail',
    entry(11, 'Mailed %s: %s', values),
    'Mailed &lt;a@b.example&gt;: Quote $&amp; %s',
  ],
  [
    'a text with more places',
    entry(13, '%s %s %s %s', JSON.stringify(values)),
    '&lt;a@b.example&gt; Acme Quote $&amp; %s %s',
  ],
  ['an unknown value', entry(9, '%s of %s', { client: 'Acme' }), ' of Acme'],
  ['the client', entry(16, 'Made for %s, %s', '[]'), 'Made for Bo &amp; Co, %s'],
  ['anything else', entry(3, 'Opened by %s', values), 'Opened by %s'],
])('tells of %s', (_what, told, text) => {
  expect(historyText(told, 'Bo & Co')).toBe(text);
});

test('leaves out what it cannot read', () => {
  freshDevice();
  // The middle entry has JSON that is cut off, so recordOf gives undefined and its row becomes an
  // empty string. The empty name of the last one is shown as System.
  const rows = historyRows(
    [entry(3, 'First'), entry(3, 'Broken', '{"to":'), { ...entry(3, 'Last'), name: '' }],
    'Acme',
  );
  document.body.innerHTML = `<ul>${rows}</ul>`;
  const texts = [...document.querySelectorAll('li')].map(({ textContent }) =>
    textContent.replace(/\s+/g, ' ').trim(),
  );
  expect(texts).toEqual(['By: Sam Note: First', 'By: System Note: Last']);
});
