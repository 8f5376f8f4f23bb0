/*
 * Tests how values of a job get into the answers of its forms. `jobWith` builds one form from
 * short tuples, a test runs `writeAnswers` over it one or more times, and `valuesOf` reads the
 * values back in the order of the questions. Since `writeAnswers` changes the answers in place,
 * later calls in a test build on earlier ones.
 */
import { expect, test } from 'vitest';
import { readTime } from '../../../core/read-time';
import type { AnswerData, FormElement, Settings } from '../../../form/types';
import { freshDevice } from '../../../testing/device';
import { aliases } from './aliases';
import { type JobForms, writeAnswers } from './write-answers';

freshDevice();

type Question = [type: string, name: string, value?: unknown, content?: Settings];

/** A job with form 7, whose questions count from 1. */
function jobWith(questions: Question[]): JobForms {
  const answers: AnswerData = {};
  const elements: Record<string, FormElement> = {};
  questions.forEach(([type, objectname, value, content = {}], index) => {
    // Links in the tests point to questions by this number, so moving a tuple means changing the
    // links too.
    const id = index + 1;
    answers[id] = { 0: { id, repeatedCount: 0, type, objectname, value } };
    elements[id] = { id, name: objectname, objecttype: type, content };
  });
  // The title stands among the answers as a plain string, as in a saved form, so the tests also
  // cover that it is passed over.
  return {
    answers: { 7: { title: 'Site check' as never, ...answers } },
    questions: { 7: elements },
    client: { clientID: '3', contactID: '5', clientName: 'Acme', contactName: 'Ann' },
    contactDetails: [],
  };
}

const valuesOf = ({ answers }: JobForms): unknown[] =>
  Object.entries(answers[7] ?? {}).flatMap(([id, at]) => (id === 'title' ? [] : [at[0]?.value]));

// "Client Phone" is compared as "clientphone", which both the workPhone and the mobile list hold;
// mobile comes later and wins. The date question is named in both lists as well, but its type has
// no writer, so it stays.
test('a question that several lists name keeps the value of the last', () => {
  const forms = jobWith([
    ['formText', 'Client Phone'],
    ['formText', 'workphone'],
    ['formBarcode', 'JOB number', { text: 'A', date: 5 }],
    ['formDate', 'phone', 'stays'],
  ]);
  // Each list writes its own key as the value, so the result tells which list wrote last.
  for (const [name, names] of Object.entries(aliases)) writeAnswers(forms, names, name);
  expect(valuesOf(forms)).toEqual([
    { text: 'mobile' },
    { text: 'workPhone' },
    { text: 'jobNumber' },
    'stays',
  ]);
});

/**
 * The entry `other` also reads "New", yet it must not count as a match: that text has to end up as
 * the worker's own.
 */
const choices = { value: { a: { item: 'Repair' }, b: { item: 'Survey' }, other: { item: 'New' } } };

// Own texts are numbered from 1 and take the first free number: with 1 and 3 in use, "New" becomes
// 2 and is ticked as `_2`. A text that is there already keeps its number, as 4 does. An array
// before counts as no answer.
test.each([
  ['a choice of that text', { a: 'Repair', other: {} }, 'Survey', { a: 'Repair', b: 'Survey' }],
  ['no such choice', [], 'New', { _1: 'New', other: { 1: 'New' } }],
  [
    'a text of its own before',
    { other: { 1: 'Old', 3: 'Odd' } },
    'New',
    { _2: 'New', other: { 1: 'Old', 2: 'New', 3: 'Odd' } },
  ],
  ['the same text before', { other: { 4: 'New' } }, 'New', { _4: 'New', other: { 4: 'New' } }],
  ['nothing to answer', { a: 'Repair', other: {} }, '', { a: 'Repair' }],
])('several choices: %s', (_case, before, value, after) => {
  const forms = jobWith([['formMultiple', 'jobType', before, choices]]);
  writeAnswers(forms, aliases.jobType, value);
  // Rows that don't name `other` expect it to be empty.
  expect(valuesOf(forms)).toEqual([{ other: {}, ...after }]);
});

// The client links to questions 3 and 4, the place to 5 and 6. Question 6 is a date, and links
// only fill plain texts, so it stays although the place has an Email.
test('a client and a place bring the details that are linked to them', () => {
  const forms = jobWith([
    ['formCRM', 'client', {}, { links: { Email: 3, Since: '4' } }],
    ['formCRMLocation', 'address', { id: 0 }, { links: { Gate: 5, Email: 6 } }],
    ['formText', 'a'],
    ['formText', 'b'],
    ['formText', 'c'],
    ['formDate', 'd', 'stays'],
  ]);
  // Dates among the details are kept as seconds in a string; this one comes out as "05 Mar 2024".
  const since = String(readTime('2024-03-05'));
  forms.contactDetails = [
    { id: 1, type: 'Email', datatype: 'Email', value: 'a@acme.example', extra: '' },
    { id: 2, type: 'Since', datatype: 'Date', value: since, extra: '' },
  ];
  // Without a place of the client the typed text isn't used either, and the answer keeps its `id`
  // of 0.
  writeAnswers(forms, aliases.location, 'typed');
  expect(valuesOf(forms)[1]).toEqual({ id: 0 });

  const address = { address1: '1 High St', address2: '', city: 'Perth', postcode: '6000' };
  forms.location = {
    ...address,
    id: 21,
    siteName: 'Mill',
    type: 1,
    state: 'WA',
    country: '',
    cachedata: '[{"type":"Gate","value":"1234"},{"type":"Email","value":"x"}]',
  };
  // "typed" shows up nowhere in the result: both kinds of question take their answer from the
  // job's client and place.
  writeAnswers(forms, aliases.location, 'typed');
  writeAnswers(forms, aliases.contactName, 'typed');
  expect(valuesOf(forms)).toEqual([
    forms.client,
    { ...address, state: 'WA', country: '', primaryAddress: '1 High St Perth 6000 WA', id: 21 },
    { text: 'a@acme.example' },
    { text: '05 Mar 2024' },
    { text: '1234' },
    'stays',
  ]);
});

// Neither value is a number of seconds, so there is nothing to format.
test.each([
  ['', ''],
  ['5th Mar 2024', '5th Mar 2024'],
])('a date of the client that holds %j is written as it is', (value, text) => {
  const forms = jobWith([
    ['formCRM', 'client', {}, { links: { Since: 2 } }],
    ['formText', 'a'],
  ]);
  forms.contactDetails = [{ id: 1, type: 'Since', datatype: 'Date', value, extra: '' }];
  writeAnswers(forms, aliases.contactName, 'typed');
  expect(valuesOf(forms)[1]).toEqual({ text });
});
