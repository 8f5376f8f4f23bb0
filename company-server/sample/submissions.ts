import { atHour, type Entry, find } from '../entries.ts';
import { company } from './company.ts';
import { forms } from './forms/index.ts';
import { answersTo, type Definition } from './forms/kit.ts';
import { safetyForms } from './forms/safety.ts';
import { serviceForms } from './forms/service.ts';

interface Plan {
  formID: number;
  userID?: number;
  /** Once it has been handed in. */
  status?: number;
  jobID?: number;
  title: string;
  began: number;
  isSubmitted?: boolean;
  /** Where it was begun. */
  place?: { latitude: string; longitude: string; location: string };
  /** By the names of the form's elements. */
  answers: Record<string, unknown>;
}

/** The moment as the form's heading shows it: "02nd Jan 2027" and "07:00 am". */
function writtenOut(began: number): { dateCreated: string; timeCreated: string } {
  const part = (options: Intl.DateTimeFormatOptions): string =>
    new Intl.DateTimeFormat('en-GB', { timeZone: company.timeZone, ...options }).format(
      began * 1000,
    );
  const day = part({ day: '2-digit' });
  const ordinal = /^1/.test(day) ? 'th' : (['th', 'st', 'nd', 'rd'][Number(day.at(-1))] ?? 'th');
  return {
    dateCreated: `${day}${ordinal} ${part({ month: 'short' })} ${part({ year: 'numeric' })}`,
    timeCreated: part({ hour: '2-digit', minute: '2-digit', hour12: true }),
  };
}

const submission = (
  id: number,
  { formID, began, answers, place, isSubmitted = false, ...plan }: Plan,
): Entry => {
  const form = find(forms, formID);
  return {
    id,
    formID,
    version: form?.version,
    jobID: 0,
    userID: 31,
    description: '',
    status: isSubmitted ? 1 : 0,
    isSubmitted,
    ...(place ?? { latitude: '', longitude: '', location: '' }),
    timezone: 'Australia/Sydney',
    // The device on which a form was begun names its folder by the millisecond.
    timestamp: String(began * 1000),
    ...writtenOut(began),
    dateModified: began,
    storeData: answersTo(form?.definition as Definition, answers),
    ...plan,
  };
};

/** By what workers choose among the forms that have been handed in. */
export const formProfiles: Entry[] = [
  { id: 61, title: 'Safety', formIDs: safetyForms.map(({ id }) => id) },
  { id: 62, title: 'Service', formIDs: serviceForms.map(({ id }) => id) },
];

const WEEKS = 13;
const ACCEPTED = 1;
const DENIED = 2;

/** Each van, week after week. The office hasn't looked at the last two yet. */
const vanChecks = Array.from({ length: 2 * WEEKS }, (_, index) => {
  const week = Math.floor(index / 2);
  const [userID, vehicle] = index % 2 ? [32, 'Van 5'] : [31, 'Van 3'];
  const isChecked = week > 0;
  return submission(39_900 - index, {
    formID: 525,
    userID,
    title: `${vehicle}, week ${WEEKS - week}`,
    began: atHour(7, -1 - 7 * week) + index * 60,
    isSubmitted: true,
    status: isChecked ? (week === 4 ? DENIED : ACCEPTED) : 0,
    answers: {
      vehicle: { text: vehicle },
      odometer: { text: String(84_210 - 380 * week) },
    },
  });
});

/** Drawn years ago, with the tool of that time. Each layer is a file of its own. */
const oldSketch = {
  data: {
    layers: ['background', 'grid', 'content', 'text', 'legends'].map((name) => ({
      key: `drain-${name}`,
      name,
    })),
    legend: { '160,312': { Stopcock: 1 }, '288,600': { Drain: 1 } },
  },
};

/** Forms that have been handed in, and those in progress of which the server keeps a copy. */
export const submissions: Entry[] = [
  ...vanChecks,
  submission(40021, {
    formID: 513,
    jobID: 2104,
    title: 'New bathroom tap',
    began: atHour(11, -2),
    isSubmitted: true,
    place: { latitude: '-33.9111', longitude: '151.1552', location: 'Marrickville NSW' },
    answers: {
      jobTitle: { text: 'New bathroom tap' },
      work: { text: 'Fitted and tested.' },
      photos: {
        img: {
          1: { file: 'tap-before.jpg', notes: 'Before', tags: {}, date: '' },
          2: { file: 'tap-after.jpg', notes: 'After', tags: {}, date: '' },
        },
        url: '',
      },
    },
  }),
  submission(40022, {
    formID: 512,
    jobID: 2101,
    title: 'Harbour Street',
    began: atHour(17, -1),
    answers: { hazards: { 1: 'Height', other: {} } },
  }),
  submission(40023, {
    formID: 523,
    title: 'Ladders',
    began: atHour(16, -1),
    place: { latitude: '-33.8830', longitude: '151.2167', location: 'Surry Hills NSW' },
    answers: {
      topic: { text: 'Ladders after rain' },
      points: { text: 'Dry the rungs first. Two people above three metres.' },
    },
  }),
  {
    ...submission(40024, {
      formID: 524,
      title: 'Broken skylight',
      began: atHour(15, -1),
      answers: { account: { text: 'A branch came down on the roof of the store.' } },
    }),
    // A colleague works on it all day.
    lock: { token: '', userName: 'Mia Lindqvist', until: atHour(23, 1) },
  },
  submission(40026, {
    formID: 524,
    title: 'Burst pipe in the store',
    status: 0,
    began: atHour(15, -1),
    isSubmitted: true,
    answers: { account: { text: 'The pipe behind the shelves froze and burst.' } },
  }),
  submission(40027, {
    formID: 524,
    userID: 32,
    title: 'Slipped on wet tiles',
    status: 0,
    began: atHour(10, -3),
    isSubmitted: true,
    answers: { account: { text: 'Nobody was hurt. The tiler had left no sign.' } },
  }),
  submission(40028, {
    formID: 530,
    title: 'Roots in the drain',
    status: ACCEPTED,
    began: atHour(10, -800),
    isSubmitted: true,
    answers: { run: oldSketch, length: { text: '42' } },
  }),
];
