/*
 * Checks signsInOnMount from a base that meets every condition: the first row leaves it as it is
 * and must give true, the others spoil it and must give false.
 */
import { expect, it } from 'vitest';
import { defaultSettings, type Settings } from '../../records/shared-records';
import { signsInOnMount } from './sign-in-decision';

const returning: Partial<Settings> = {
  autoSignOn: 1,
  hasPassword: true,
  lastCompanyID: '4120',
  username: 'sam',
  company: 'copperline',
};
const freshPage = { hasSignedOn: false, federated: false };

// The columns are name, expected result, changed settings and changed page state. lastCompanyID
// has two rows because 0 and '0' both mean that there is no company.
it.each<[string, boolean, Partial<Settings>, Partial<typeof freshPage>]>([
  ['a returning worker', true, {}, {}],
  ['a fresh device', false, defaultSettings(), {}],
  ['after a log-out', false, {}, { hasSignedOn: true }],
  ['a federated link', false, {}, { federated: true }],
  ['switched off', false, { autoSignOn: 0 }, {}],
  ['no kept password', false, { hasPassword: false }, {}],
  ['no company yet, as a number', false, { lastCompanyID: 0 }, {}],
  ['no company yet, as text', false, { lastCompanyID: '0' }, {}],
  ['no user name', false, { username: '' }, {}],
  ['no company name', false, { company: '' }, {}],
])('%s: %s', (_, expected, changes, page) => {
  // Later spreads win, so a row's changes override the returning worker.
  const settings = { ...defaultSettings(), ...returning, ...changes };
  expect(signsInOnMount(settings, { ...freshPage, ...page })).toBe(expected);
});
