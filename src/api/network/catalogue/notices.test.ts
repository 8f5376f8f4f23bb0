/*
 * Pins down how `failureText` turns whatever a command can fail with into a single text for
 * people. Each row holds a name for the case, the failure and the exact words expected.
 */
import { expect, test } from 'vitest';
import { failureText } from './notices';

/**
 * Spelled out here and not imported, so a new wording in `../errors` fails these rows.
 */
const SERVER_PROBLEM = 'The server has a problem. Please try again.';

// The type tells look-alikes apart: 'Forbidden' with type POST is a refusal and stays as it is,
// while 'Internal Server Error' without a type gives way to the general sentence.
test.each([
  ['nothing', undefined, 'No network connection could be established.'],
  ['an error of the app', new Error('Row without id'), 'Row without id'],
  [
    'a fault in the app',
    new TypeError('a is undefined'),
    'Something went wrong. Please try again.',
  ],
  ["the server's words", { msg: '<b>Not</b> yours.', type: 'POST' }, '<b>Not</b> yours.'],
  ['an HTTP status', { msg: 500, type: 'TRANSPORT' }, SERVER_PROBLEM],
  ['the name of one', { msg: 'Internal Server Error' }, SERVER_PROBLEM],
  [
    'a record',
    { msg: { code: 401, info: 'Connect it again.' }, type: 'POST' },
    'Connect it again.',
  ],
  ['a text', 'No room left.', 'No room left.'],
  ['a text in other letters', { msg: 'Закрыто.' }, 'Закрыто.'],
  ['a record of the app', { error: 'Upload aborted.', errObject: {} }, 'Upload aborted.'],
  ['a web page', { msg: ' <!doctype html><p>Busy' }, SERVER_PROBLEM],
  ['a page without a head', { msg: '<br /><b>Fatal error</b>' }, SERVER_PROBLEM],
  ['half an answer', { msg: '{"sid":"b36' }, SERVER_PROBLEM],
  ['half a list', { msg: '[{"sid":"b36' }, SERVER_PROBLEM],
  ['a status with its number', { msg: '502 Bad Gateway' }, SERVER_PROBLEM],
  ['a refusal that looks like one', { msg: 'Forbidden', type: 'POST' }, 'Forbidden'],
  ['a text in brackets', { msg: '[Annex] is locked.' }, '[Annex] is locked.'],
])('%s is told in words', (_, failure, text) => {
  expect(failureText(failure)).toBe(text);
});
