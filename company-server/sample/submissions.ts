import { atHour, type Entry, find } from '../entries.ts';
import { forms } from './forms/index.ts';
import { answersTo, type Definition } from './forms/kit.ts';

const answers = (formID: number, values: Record<string, unknown>): object =>
  answersTo(find(forms, formID)?.definition as Definition, values);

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
    storeData: answers(513, {
      jobTitle: { text: 'New bathroom tap' },
      work: { text: 'Fitted and tested.' },
      photos: {
        img: {
          1: { file: 'tap-before.jpg', notes: 'Before', tags: {}, date: '' },
          2: { file: 'tap-after.jpg', notes: 'After', tags: {}, date: '' },
        },
        url: '',
      },
    }),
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
