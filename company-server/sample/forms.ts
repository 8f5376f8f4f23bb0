/*
 * Holds two sample forms and two submissions, one handed in and one in progress. Small helpers
 * nest the definitions: a header contains sections, and a section contains questions. A submission
 * finds its form by `formID` and `version`, and its `storeData` is keyed by the ids of the
 * questions, so renumbering a question means changing the stored answers as well.
 */
import { atHour, type Entry } from '../entries.ts';

/**
 * `content` is spread after the defaults, so `required: 1` replaces the 0.
 */
const question = (id: number, objecttype: string, name: string, content: object) => ({
  id,
  name,
  objecttype,
  content: { visible: 1, required: 0, locked: '0', ...content },
});

/**
 * The name comes from the id, so ids must differ between the sections of a form.
 */
const section = (id: number, value: string, questions: object[]) => ({
  id,
  name: `section_${id}`,
  objecttype: 'formSubheader',
  content: { value, visible: 1, repeatable: 0 },
  question: questions,
});

/**
 * All sections go under a single header, which bears the form's title.
 */
const definition = (title: string, ...subheader: object[]) => ({
  header: [{ name: 'header', content: { value: title }, subheader }],
});

/**
 * In each form the section takes id 1 and its questions count on from 2. Raising a `version` here
 * leaves the submissions below on the old one.
 */
export const forms: Entry[] = [
  {
    id: 512,
    title: 'Site safety check',
    description: 'Before the first tool leaves the van',
    version: 3,
    dateModified: atHour(9, -90),
    definition: definition(
      'Site safety check',
      section(1, 'Hazards', [
        question(2, 'formMultiple', 'hazards', {
          question: 'What is there?',
          choiceType: 'checkbox',
          value: { 1: { item: 'Height' }, 2: { item: 'Live parts' }, 3: { item: 'Asbestos' } },
          allowOther: '1',
        }),
        question(3, 'formSignature', 'signed', { question: 'Signed', required: 1 }),
      ]),
    ),
  },
  {
    id: 513,
    title: 'Job report',
    description: 'What was done, with photos',
    version: 7,
    dateModified: atHour(9, -20),
    definition: definition(
      'Job report',
      section(1, 'Work', [
        question(2, 'formText', 'jobTitle', { question: 'Job', choiceType: 'text' }),
        question(3, 'formText', 'work', { question: 'Work done', multiline: true, required: 1 }),
        question(4, 'formPhoto', 'photos', { question: 'Photos' }),
      ]),
    ),
  },
];

/**
 * The key 0 and `repeatedCount` 0 mark the same single answer. `id` and `objectname` must both fit
 * the question: 2 goes with `jobTitle` in form 513.
 */
const text = (id: number, objectname: string, value: string) => ({
  0: {
    id,
    repeatedCount: 0,
    type: 'formText',
    objectname,
    visible: true,
    required: false,
    value: { text: value },
  },
});

/** Forms that have been handed in, and those in progress of which the server keeps a copy. */
export const submissions: Entry[] = [
  {
    id: 40021,
    formID: 513,
    version: 7,
    jobID: 2104,
    userID: 31,
    title: 'New bathroom tap',
    description: '',
    status: 1,
    isSubmitted: true,
    latitude: '-33.9111',
    longitude: '151.1552',
    location: 'Marrickville NSW',
    timezone: 'Australia/Sydney',
    timestamp: atHour(11, -2),
    dateModified: atHour(11, -2),
    contentHash: '',
    storeData: {
      2: text(2, 'jobTitle', 'New bathroom tap'),
      3: text(3, 'work', 'Fitted and tested.'),
    },
  },
  {
    id: 40022,
    formID: 512,
    version: 3,
    jobID: 2101,
    userID: 31,
    title: 'Harbour Street',
    description: '',
    status: 0,
    isSubmitted: false,
    latitude: '',
    longitude: '',
    location: '',
    timezone: 'Australia/Sydney',
    timestamp: atHour(7),
    dateModified: atHour(7),
    contentHash: '',
    storeData: {},
  },
];
