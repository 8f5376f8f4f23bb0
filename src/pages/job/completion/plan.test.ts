/*
 * Runs planCompletion over a table of jobs and saved forms. Each row compares the form ids still
 * to be handed in, in their order, and whether the job is then whole.
 */
import { expect, test } from 'vitest';
import { planCompletion } from './plan';

/**
 * One id is a number and the other a string, so the rows also cover matching across both types.
 */
const both = { forms: { 5: 5 }, safetyForms: { 6: '6' } };
const none = { forms: {}, safetyForms: {} };
/** Saved forms by what they are of, with their status; their ids run backwards. */
const begun = (...forms: [formID: number, status: number][]) =>
  forms.map(([formID, status], place) => ({ id: 9 - place, formID, status }));

test.each<[string, typeof both | typeof none, number, ReturnType<typeof begun>, unknown]>([
  ['no forms', none, 0, [], [[], true]],
  ['nothing begun', both, 1, [], undefined],
  [
    'all ready, one of them no form of the job',
    both,
    0,
    begun([5, 1], [6, 1], [7, 1]),
    [[7, 6, 5], true],
  ],
  ['all submitted', both, 0, begun([5, 2], [6, 2]), [[], true]],
  ['one in progress', both, 0, begun([5, 1], [6, 1], [5, 0]), undefined],
  ['one in progress, where single forms may go', both, 1, begun([5, 1], [6, 0]), [[5], false]],
  ['no job form', both, 0, begun([6, 1]), undefined],
  ['no job form, where single forms may go', both, 1, begun([6, 1]), [[6], false]],
  ['no safety form', both, 0, begun([5, 1]), [[5], false]],
])('%s', (_what, job, singleSubmission, saved, expected) => {
  const plan = planCompletion({ ...job, singleSubmission }, saved);
  // An undefined plan passes through to match undefined. Ids 9, 8, 7 for forms 5, 6, 7 sort to 7,
  // 6, 5.
  expect(plan && [plan.ready.map(({ formID }) => formID), plan.isWhole]).toEqual(expected);
});
