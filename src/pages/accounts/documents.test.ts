/*
 * Checks how words and codes lead to a kind of document, and when such a document may be opened.
 * Dialogs are replaced by a spy, so a refusal shows both in the returned value and in the text of
 * the last alert.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { myNS, quillavenState } from '../../namespace';
import { dialogs } from '../../platform/dialogs';
import { freshDevice } from '../../testing/device';
import { documentWord, mayOpenDocument } from './documents';

const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();

// Clearing the spy forgets its calls but keeps its resolved answer, so the counts below start at 0
// for each case.
beforeEach(() => {
  freshDevice();
  quillavenState.offlineMode = false;
  alert.mockClear();
});

// Codes match as numbers or as text. Every plain object inherits "constructor", so a lookup that
// didn't ask for own keys would find something there.
test.each([
  [0, 'invoice'],
  ['1', 'pay'],
  [2, 'quote'],
  ['quote', 'quote'],
  ['expense', 'pay'],
  ['purchase', 'pay'],
  ['payment', 'pay'],
  ['', undefined],
  [null, undefined],
  ['constructor', undefined],
  ['invoice-template', undefined],
])('%s names %s', (named, word) => expect(documentWord(named)).toBe(word));

const right = 'You do not have the required permission to';
test.each([
  [
    'invoice',
    'create',
    0x100,
    'Unable to create Invoices in offline mode.',
    `${right} create Invoices.`,
  ],
  ['quote', 'view', 0x200, 'Unables to view quotes in offline mode.', `${right} view Quotes.`],
  [
    'payment',
    'create',
    0x400,
    'Unable to create Expenses in offline mode.',
    `${right} create Expenses.`,
  ],
] as const)('%s: who may %s it, and when', (word, to, bit, offLine, refusal) => {
  quillavenState.offlineMode = '1';
  expect(mayOpenDocument(word, to)).toBe(false);
  expect(alert).toHaveBeenLastCalledWith(offLine, 'Offline Mode');
  expect(mayOpenDocument('invoice-template', to)).toBe(true);

  quillavenState.offlineMode = false;
  // 0x700 is the three rights together. Taking away 0x100 leaves 0x600, so the refusal must come
  // from the one missing bit and not from having no rights.
  myNS.session.crmFlags = 0x700 - bit;
  expect(mayOpenDocument(word, to)).toBe(false);
  expect(alert).toHaveBeenLastCalledWith(refusal, 'Error');
  myNS.session.crmFlags = bit;
  expect(mayOpenDocument(word, to)).toBe(true);
  // One alert for being offline and one for the missing right; the template and the permitted
  // document add none.
  expect(alert).toHaveBeenCalledTimes(2);
});
